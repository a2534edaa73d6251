/*
 * Draws one live class as a card whose words and buttons depend on who is looking. A Viewer
 * describes a role as data, with functions for the lines of text and a table of acts by status, so
 * the card needs no checks for roles. It works out the session's status, looks up the acts for it,
 * and lets each of their buttons call the matching function from useSessionActions with the
 * session's id. The recording button depends on recordingUrl alone, and busy doesn't disable it.
 */
import Clock from 'lucide-react-native/icons/clock';
import Video from 'lucide-react-native/icons/video';
import { openUrl } from '@/core/links';
import { Button, type Icon } from '@/ui/Button';
import { Card, Column, Line } from '@/ui/Card';
import { IconWords } from '@/ui/IconWords';
import { Pill } from '@/ui/Pill';
import { joinParts } from '@/ui/text';
import { type RoleKey, type Tone, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { type LiveClassSessionDto, type LiveClassStatus, pillOf, statusOf, timeLine } from './sessions';
import type { useSessionActions } from './useSessionActions';

/**
 * The word in does is also the name of the function from useSessionActions that the button calls,
 * so both have to use the same words. The label serves as the key of the button and has to be
 * unique within a status.
 */
export type Act = { does: 'join' | 'start' | 'end'; label: string; icon: Icon; color?: string; look?: 'outlined' };

/** How a role sees the live classes, and what it can do with them. */
export type Viewer = {
  role: RoleKey;
  title: string;
  subtitle: string;
  /** Numbers above the list, such as how many sessions are live. The filter doesn't change them. */
  summary?: readonly (readonly [label: string, status: LiveClassStatus, tone: Tone])[];
  /** The line below the session's title. */
  about: (session: LiveClassSessionDto) => string;
  /** The line below the session's time. */
  note: (session: LiveClassSessionDto) => string;
  /**
   * Without an icon, the note is drawn as plain words.
   */
  noteIcon?: Icon;
  /**
   * A status that is left out here has no act buttons for this role.
   */
  acts: Partial<Record<LiveClassStatus, readonly Act[]>>;
  upcoming: Tone;
  /** The title of the message when the meeting can't be opened. */
  refused: string;
};

type LiveClassCardProps = { session: LiveClassSessionDto; viewer: Viewer } & ReturnType<typeof useSessionActions>;

/**
 * What remains of the props after busy is taken out is the set of functions that the buttons pick
 * from by name.
 */
export function LiveClassCard({ session, viewer, busy, ...actions }: LiveClassCardProps) {
  const { liveClassSessionId, title, recordingUrl } = session;
  const status = statusOf(session);
  // A session without a status gets no acts either. The row of buttons then appears only when
  // there is a recording.
  const acts = (status && viewer.acts[status]) ?? [];
  const [word, tone] = pillOf(status, viewer.upcoming);
  return (
    <Card>
      <Line apart top>
        <Column>
          <Words size="md" bold lines={2}>
            {title}
          </Words>
        </Column>
        <Pill small text={word} tone={tone} style={{ flexShrink: 0 }} />
      </Line>
      <Words quiet lines={2}>
        {viewer.about(session)}
      </Words>
      <IconWords icon={Clock} gap="xs" size="sm" quiet>
        {timeLine(session)}
      </IconWords>
      {viewer.noteIcon ? (
        <IconWords icon={viewer.noteIcon} gap="xs" size="sm" quiet>
          {viewer.note(session)}
        </IconWords>
      ) : (
        <Words size="sm" quiet>
          {viewer.note(session)}
        </Words>
      )}
      {acts.length || recordingUrl ? (
        <Line wrap>
          {acts.map(({ does, label, icon, color, look }) => (
            <Button
              key={label}
              label={label}
              spoken={joinParts([label, title], ': ')}
              icon={icon}
              color={color}
              look={look}
              disabled={busy}
              onPress={() => actions[does](liveClassSessionId ?? '')}
              style={{ flexGrow: 1 }}
            />
          ))}
          {recordingUrl ? (
            <Button
              label="Recording"
              spoken={joinParts(['Recording', title], ': ')}
              icon={Video}
              color={Tones.violet.icon}
              onPress={() => openUrl(recordingUrl)}
              style={{ flexGrow: 1 }}
            />
          ) : null}
        </Line>
      ) : null}
    </Card>
  );
}
