import { openUrl } from '@/core/links';
import { type Outcome, useSend } from '@/ui/data';
import { tell } from '@/ui/dialogs';
import { useServer } from '@/ui/sendOnce';
import {
  END_LIVE_CLASS_SESSION,
  GET_MY_LIVE_CLASSES,
  JOIN_LIVE_CLASS_SESSION,
  START_LIVE_CLASS_SESSION,
} from './documents';
import { type LiveClassStatus, statusOf } from './sessions';

const NO_LINK = 'Meeting link is not available.';
const AGAIN = 'Please try again.';
/** The screen asks for its list itself, at the right moment. */
const QUIET = { refresh: 'none' } as const;
/** What students and teachers ask for. */
export const MINE = { filters: { limit: 100 } };

/** What can be done with a session, one thing at a time. `refused` is said when there is no way in. */
export function useSessionActions(refused: string, refetch: () => Promise<unknown>) {
  const reload = () => refetch().catch(() => {});
  const [sendJoin, joining] = useSend(JOIN_LIVE_CLASS_SESSION, { refused: [refused, NO_LINK] });
  const start: Outcome = { refused: ['Unable to start', AGAIN], onRefused: reload };
  const end: Outcome = { refused: ['Unable to end', AGAIN], onRefused: reload };
  const [sendStart, starting] = useSend(START_LIVE_CLASS_SESSION, start);
  const [sendEnd, ending] = useSend(END_LIVE_CLASS_SESSION, end);

  const askServer = useServer();
  /** After a lost answer: whether the session has got there all the same. */
  const reached = (liveClassSessionId: string, status: LiveClassStatus) => async () => {
    const data = await askServer(GET_MY_LIVE_CLASSES, MINE).catch(() => undefined);
    const session = data?.myLiveClasses?.sessions?.find((one) => one.liveClassSessionId === liveClassSessionId);
    return session !== undefined && statusOf(session) === status;
  };

  return {
    busy: joining || starting || ending,
    /** The link always comes from the answer: the server decides who may enter, and as whom. */
    async join(liveClassSessionId: string) {
      const input = { liveClassSessionId, deviceInfo: { platform: 'mobile' } };
      const answer = await sendJoin({ input }, QUIET);
      if (!answer) return;
      if (!answer.meetingUrl) return tell(refused, answer.message || NO_LINK);
      await openUrl(answer.meetingUrl);
      void reload();
    },
    // Both end with the new list, so that nobody presses a button that is already out of date.
    async start(liveClassSessionId: string) {
      const words = { ...start, arrived: reached(liveClassSessionId, 'live') };
      if (await sendStart({ liveClassSessionId }, { ...QUIET, words })) await reload();
    },
    async end(liveClassSessionId: string) {
      const words = { ...end, arrived: reached(liveClassSessionId, 'completed') };
      if (await sendEnd({ liveClassSessionId }, { ...QUIET, words })) await reload();
    },
  };
}
