import type { ReactNode } from 'react';
import { View } from 'react-native';
import { Column } from '@/ui/Card';
import { Words } from '@/ui/Words';
import { type DayMark, dayMarks } from './dayMarks';
import { MarkRow } from './MarkRow';

type DayMarkRowProps = {
  name: string;
  /** The line below the name, which tells people of the same name apart. */
  detail: string;
  mark: DayMark;
  /** Gives the person the next mark, and returns it. */
  onTap: () => DayMark;
  /** Shown before the name. */
  picture?: ReactNode;
};

/** A person's row in the register of a day, in the colours of the mark. */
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
