import ExternalLink from 'lucide-react-native/icons/external-link';
import { useState } from 'react';
import { openPage } from '@/core/links';
import { Button } from '@/ui/Button';
import { Card, Line } from '@/ui/Card';
import { Pill } from '@/ui/Pill';
import { Press } from '@/ui/Press';
import { Spacing, Vivid } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import type { NewsListEntry } from './useDayNews';

export const ACCENT = Vivid.blue;
const EXCERPT = 120;

export type NewsCardLook = {
  write: (day: NewsListEntry['updatedAt']) => string;
  /** Marks notices with the word "notice", their category and their priority. */
  marks?: boolean;
  /** Shows "View Source" below all news, even if they have no link. "pictured" adds an icon to these words. */
  source?: 'always' | 'pictured';
};

/** A piece of news or a notice, cut to a few lines. A tap shows the whole text. */
export function NewsCard({ entry, look }: { entry: NewsListEntry; look: NewsCardLook }) {
  const { kind, title, content, updatedAt, category, priority, sourceUrl } = entry;
  const { write, marks, source } = look;
  const [open, setOpen] = useState(false);
  const isLong = (content?.length ?? 0) > EXCERPT;
  const text = (
    <>
      <Line apart top>
        <Words size="md" bold style={{ flex: 1 }}>
          {title}
        </Words>
        {marks && kind === 'notice' ? <Pill small text="Notice" tone="sky" /> : null}
      </Line>
      {content ? (
        <Words quiet style={{ lineHeight: 20 }}>
          {isLong && !open ? `${content.slice(0, EXCERPT)}...` : content}
        </Words>
      ) : null}
    </>
  );
  return (
    <Card>
      {isLong ? (
        <Press role="button" aria-expanded={open} onPress={() => setOpen(!open)} style={{ gap: Spacing.sm }}>
          {text}
        </Press>
      ) : (
        text
      )}
      <Line wrap>
        <Words size="sm" quiet>
          {write(updatedAt)}
        </Words>
        {marks && category ? (
          <Words size="sm" quiet>
            {category}
          </Words>
        ) : null}
        {marks && priority ? (
          <Words size="sm" strong quiet capitals>
            {priority}
          </Words>
        ) : null}
      </Line>
      {sourceUrl || (source && kind === 'news') ? (
        <Button
          label="View Source"
          of={title}
          icon={source === 'pictured' ? ExternalLink : undefined}
          look="outlined"
          color={ACCENT}
          onPress={() => openPage(sourceUrl ?? '', { inside: true, refused: '' })}
        />
      ) : null}
    </Card>
  );
}
