/*
 * Draws one notice as a card with its priority, category, start date and age. A look given by the
 * screen sets the colours, the case of the priority's letters and how the start date is written,
 * with defaults for what it leaves out. Whether the card is unfolded is kept in the card itself,
 * so a list has to key its cards by notice.
 */
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import { useState } from 'react';
import { View } from 'react-native';
import { englishDate } from '@/calendar/written';
import { priorityTone } from '@/common/priority';
import { noticeAge } from '@/common/words';
import { useNow } from '@/core/clock';
import { Card, Edge, Line } from '@/ui/Card';
import { IconWords } from '@/ui/IconWords';
import { Pill } from '@/ui/Pill';
import { pairOf, type Tone, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import type { Notice } from './useNotices';

export type NoticeLook = {
  /** The colour of notices that have no priority. */
  normal: Tone;
  /** The background, text and border colour of the category. */
  badge?: readonly [ground: string, ink: string, edge?: string];
  /**
   * Goes to the pill of the priority only; the pill of the category isn't given it.
   */
  letters?: 'uppercase' | 'capitalize';
  write?: (day: Notice['startDate']) => string;
};

/** A notice, cut to a few lines. A tap shows the whole text. */
export function NoticeCard({ notice, look }: { notice: Notice; look: NoticeLook }) {
  const { title, content, category, priority, startDate, createdAt } = notice;
  // Without a badge the category takes the colours of the normal tone, even when the priority
  // gives the card another tone.
  const { normal, badge = pairOf(normal), letters = 'capitalize', write = englishDate } = look;
  // A badge may have two colours or three. Without the third, `edge` is undefined and the category
  // is drawn with a border of width 0.
  const [ground, ink, edge]: NonNullable<NoticeLook['badge']> = badge;
  const [open, setOpen] = useState(false);
  const tone = priorityTone(priority, normal);
  return (
    <Card aria-expanded={open} onPress={() => setOpen(!open)} style={{ overflow: 'hidden' }}>
      <Edge color={Tones[tone].icon} width={4} />
      <Line apart top>
        <Words size="md" bold lines={open ? undefined : 2} style={{ flex: 1 }}>
          {title}
        </Words>
        <Pill small letters={letters} colors={pairOf(tone)} text={priority || 'Normal'} style={{ maxWidth: '40%' }} />
      </Line>
      {category ? (
        <Pill
          small
          text={category}
          colors={[ground, ink]}
          style={{ alignSelf: 'flex-start', borderWidth: edge ? 1 : 0, borderColor: edge }}
        />
      ) : null}
      <Words quiet lines={open ? undefined : 3} style={{ lineHeight: 20 }}>
        {content}
      </Words>
      <Line apart>
        {startDate ? (
          <IconWords icon={CalendarDays} gap="xs" size="sm" quiet>
            {write(startDate)}
          </IconWords>
        ) : (
          <View />
        )}
        <Words size="sm" quiet>
          {noticeAge(createdAt, useNow())}
        </Words>
      </Line>
    </Card>
  );
}
