import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Column } from '@/ui/Card';
import { Words } from '@/ui/Words';
import { type DayMark, dayMarks } from './dayMarks';
import { MarkRow } from './MarkRow';

type DayMarkRowProps = {
  name: string;
  /** Below the name; tells namesakes apart. */
  detail: string;
  mark: DayMark;
  /** Gives the person another mark, and says which. */
  onTap: () => DayMark;
  /** Before the name. */
  picture?: ReactNode;
};

/** A person in the register of a day, in the colours of their mark. */
export function DayMarkRow({ name, detail, mark, onTap, picture }: DayMarkRowProps) {
  const { label, icon: Picture, color, text, ground } = dayMarks[mark];
  return (
    <MarkRow name={name} label={label} roll={detail} edge={color} ground={ground} onTap={() => dayMarks[onTap()].label}>
      {picture}
      <Column gap={0}>
        <Words size="md" strong color={text}>
          {name}
        </Words>
        <Words size="sm" quiet>
          {detail}
        </Words>
      </Column>
      <View style={{ minWidth: 64, alignItems: 'center' }}>
        <Picture size={20} color={color} strokeWidth={2.5} />
        <Words size="sm" strong color={text}>
          {label}
        </Words>
      </View>
    </MarkRow>
  );
}
