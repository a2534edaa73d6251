import { openUrl } from '@/core/links';
import { noteChange, renewed } from '@/data/changes';
import { useSend } from '@/data/send';
import { tell } from '@/ui/dialogs';
import { useAlone } from '@/ui/useAlone';
import { END_LIVE_CLASS_SESSION, JOIN_LIVE_CLASS_SESSION, START_LIVE_CLASS_SESSION } from './documents';

const NO_LINK = 'Meeting link is not available.';
const AGAIN = 'Please try again.';

/** Functions that join, start and end a session, one at a time. `refused` is the title of the message when joining fails. */
export function useSessionActions(refused: string) {
  const [alone, busy] = useAlone();
  const [sendJoin] = useSend(JOIN_LIVE_CLASS_SESSION, { refused: [refused, NO_LINK] });
  const [start] = useSend(START_LIVE_CLASS_SESSION, { refused: ['Unable to start', AGAIN] });
  const [end] = useSend(END_LIVE_CLASS_SESSION, { refused: ['Unable to end', AGAIN] });

  /** Opens the meeting. Its link comes from the answer and not from the list, since the server decides who may join, and as whom. */
  async function join(liveClassSessionId: string) {
    const input = { liveClassSessionId, deviceInfo: { platform: 'mobile' } };
    // `noteChange` below reloads the list after the meeting has opened. A reload before that would only delay the meeting.
    const answer = await sendJoin({ input }, { refresh: 'none' });
    if (!answer) return;
    if (!answer.meetingUrl) return tell(refused, answer.message || NO_LINK);
    await openUrl(answer.meetingUrl);
    noteChange();
  }
  return {
    busy,
    join: (id: string) => alone(() => join(id)),
    // `start` and `end` stay busy until the list is reloaded, so that nobody presses a button that is out of date.
    start: (liveClassSessionId: string) => alone(() => start({ liveClassSessionId }).then(renewed)),
    end: (liveClassSessionId: string) => alone(() => end({ liveClassSessionId }).then(renewed)),
  };
}
