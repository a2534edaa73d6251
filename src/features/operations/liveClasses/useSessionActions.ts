import { openUrl } from '@/core/links';
import { useSend } from '@/ui/data';
import { tell } from '@/ui/dialogs';
import { END_LIVE_CLASS_SESSION, JOIN_LIVE_CLASS_SESSION, START_LIVE_CLASS_SESSION } from './documents';

const NO_LINK = 'Meeting link is not available.';
const AGAIN = 'Please try again.';
/** The screen asks for its list itself, at the right moment. */
const QUIET = { refresh: 'none' } as const;

/** What can be done with a session, one thing at a time. `refused` is said when there is no way in. */
export function useSessionActions(refused: string, refetch: () => Promise<unknown>) {
  const reload = () => refetch().catch(() => {});
  const [sendJoin, joining] = useSend(JOIN_LIVE_CLASS_SESSION, { refused: [refused, NO_LINK] });
  const [sendStart, starting] = useSend(START_LIVE_CLASS_SESSION, {
    refused: ['Unable to start', AGAIN],
    onRefused: reload,
  });
  const [sendEnd, ending] = useSend(END_LIVE_CLASS_SESSION, { refused: ['Unable to end', AGAIN], onRefused: reload });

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
      if (await sendStart({ liveClassSessionId }, QUIET)) await reload();
    },
    async end(liveClassSessionId: string) {
      if (await sendEnd({ liveClassSessionId }, QUIET)) await reload();
    },
  };
}
