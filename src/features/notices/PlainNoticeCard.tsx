import { useState } from 'react';
import { View } from 'react-native';
import { Card, Column, Line } from '@/ui/Card';
import { Pill } from '@/ui/Pill';
import { RoleColors } from '@/ui/tokens';
import { Words } from '@/ui/Words';

const { primary, light } = RoleColors.Management;

type PlainNoticeCardProps = {
  title: string | null;
  content: string | null;
  /** How many lines of the content are shown before a tap shows the rest. Without a number the whole text is shown. */
  lines?: number;
  /** Shown below the content, in small letters. */
  note: string;
  dot?: boolean;
  /** A word beside the title, such as "Notice" in a list that also has news. */
  kind?: string;
};

/** A notice or a piece of news, for the management. */
export function PlainNoticeCard({ title, content, lines, note, dot, kind }: PlainNoticeCardProps) {
  const [open, setOpen] = useState(false);
  const unfolds = lines ? { 'aria-expanded': open, onPress: () => setOpen(!open) } : {};
  return (
    <Card {...unfolds} style={{ padding: 14, borderRadius: 14 }}>
      <Line top gap="md">
        {dot ? <View style={{ width: 8, height: 8, marginTop: 6, borderRadius: 4, backgroundColor: primary }} /> : null}
        <Column gap={4}>
          <Line apart top>
            <Words bold lines={open ? undefined : 2}>
              {title}
            </Words>
            {kind ? <Pill small text={kind} colors={[light, primary]} /> : null}
          </Line>
          {content ? (
            <Words quiet lines={open ? undefined : lines} style={{ fontSize: 13, lineHeight: 18 }}>
              {content}
            </Words>
          ) : null}
          {note ? (
            <Words size="xs" quiet>
              {note}
            </Words>
          ) : null}
        </Column>
      </Line>
    </Card>
  );
}
