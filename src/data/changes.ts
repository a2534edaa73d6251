import { ApolloLink } from '@apollo/client';
import { CombinedGraphQLErrors } from '@apollo/client/errors';
import { useContext, useEffect, useEffectEvent, useRef } from 'react';
import { Subject, startWith, switchMap, take, tap } from 'rxjs';
import { NavigationContext } from '@/platform/router';
import { within } from '@/platform/turns';
import { noteMoves } from '@/ui/Press';

const changeEnded = new Subject<void>();
/** Asks all questions again that are on their way. Call it after every change, even a failed one, since the school may have made it. */
export const outdate = () => changeEnded.next();

/**
 * A link in Apollo's chain. When a change has ended, it repeats the questions that are on their way, so that no older answer
 * reaches a screen or the cache.
 */
export const newestStep = new ApolloLink((operation, forward) =>
  operation.operationType === 'query' && !operation.getContext().steady
    ? changeEnded.pipe(
        startWith(undefined),
        switchMap(() => forward(operation)),
        take(1),
      )
    : forward(operation),
);

/** A link in Apollo's chain. It tells `Press` of every answer and failure, since these may move the buttons of a screen. */
export const shownStep = new ApolloLink((operation, forward) =>
  forward(operation).pipe(tap({ next: noteMoves, error: noteMoves })),
);

/** Fires when a reload of the whole app has failed. The screens then show their old rows again, and the error. */
export const lostReload = new Subject<void>();

/** For how many milliseconds the app may look at the server before or after a change. The person waits during this time. */
export const LOOK = 15_000;
/**
 * The context for questions that the app asks before or after a change. Each one is a request of its own, since an equal request of a
 * screen may hang, and it is sent a second time sooner.
 */
export const looking = { queryDeduplication: false, fetchOptions: { patience: LOOK / 2 } };

/** How many changes have been sent. Answers from before the last change may be old. */
let changes = 0;
/** The questions of all open screens. Each function asks again if its screen is in front. */
const questions = new Set<() => Promise<void>>();
let renewal: Promise<unknown> = Promise.resolve();

/** Makes the screen in front ask again, and those below when they come to the front. */
export function noteChange() {
  changes++;
  renewal = within(Promise.all([...questions].map((again) => again())), LOOK).catch(() => {});
}

/**
 * Resolves when the screen in front has asked again after the last change, also if that failed. A press on a row waits for this,
 * since the row shows its old state until then.
 */
export const renewed = () => renewal;

type Asked = { refetch: () => Promise<unknown>; loading: boolean; error: unknown };

/** For how many milliseconds an answer counts as new when somebody turns to its tab. */
const FRESH = 30_000;

/**
 * Asks a question again after a change: at once if its screen is in front, otherwise when the screen comes to the front. So a save
 * costs the requests of one screen only. A screen that comes to the front also repeats a question that got no answer, since the
 * connection may be better by now. A tab at the bottom of the screen stays open all day, so it also repeats a question with an old answer.
 */
export function useAfterChange({ refetch, loading, error }: Asked, on = true) {
  const navigation = useContext(NavigationContext);
  const seen = useRef<number>(undefined);
  const answered = useRef(0);
  useEffect(() => {
    if (!loading) answered.current = Date.now();
  }, [loading]);
  const catchUp = useEffectEvent(async (isTurnedTo = false) => {
    const isLost = !!error && !loading && !CombinedGraphQLErrors.is(error);
    const isOld = isTurnedTo && Date.now() - answered.current > FRESH && navigation?.getState().type === 'tab';
    if (!on || (seen.current === changes && !isLost && !isOld) || navigation?.isFocused() === false) return;
    seen.current = changes;
    await refetch().catch(() => {});
  });
  // A question that begins now will be answered with all changes so far.
  useEffect(() => {
    if (on) seen.current = changes;
  }, [on]);
  useEffect(() => {
    const again = () => catchUp();
    questions.add(again);
    const end = navigation?.addListener('focus', () => void catchUp(true));
    return () => {
      questions.delete(again);
      end?.();
    };
  }, [navigation]);
}

/** Runs `reload` whenever the screen comes to the front again. */
export function useOnFocus(reload: () => unknown) {
  const navigation = useContext(NavigationContext);
  const again = useEffectEvent(() => void reload());
  useEffect(() => {
    let first = navigation?.isFocused() !== true;
    return navigation?.addListener('focus', () => {
      if (!first) again();
      first = false;
    });
  }, [navigation]);
}
