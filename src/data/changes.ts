import { ApolloLink } from '@apollo/client';
import { CombinedGraphQLErrors } from '@apollo/client/errors';
import { useContext, useEffect, useEffectEvent, useRef } from 'react';
import { Subject, startWith, switchMap, take, tap } from 'rxjs';
import { NavigationContext } from '@/platform/router';
import { within } from '@/platform/turns';
import { noteMoves } from '@/ui/Press';

const answered = new Subject<void>();
/** Whatever came of a change, the school may have made it: questions that are still on their way go out anew. */
export const outdate = () => answered.next();

/** No answer from before a change arrives after it: neither at a screen, nor in the cache, nor at whoever asks the same by then. */
export const newestStep = new ApolloLink((operation, forward) =>
  operation.operationType === 'query' && !operation.getContext().steady
    ? answered.pipe(
        startWith(undefined),
        switchMap(() => forward(operation)),
        take(1),
      )
    : forward(operation),
);

/** Whatever comes of a request may move the buttons of a screen. */
export const shownStep = new ApolloLink((operation, forward) =>
  forward(operation).pipe(tap({ next: noteMoves, error: noteMoves })),
);

/** Everything was to be loaded anew, and could not: the rows from before come back. */
export const lostReload = new Subject<void>();

/** How long a look at the server may take: somebody waits for it with a finished message, perhaps since a lost answer. */
export const LOOK = 15_000;
/** The context of a look: by itself, since the same question of a screen may hang, and once more sooner than for a screen. */
export const looking = { queryDeduplication: false, fetchOptions: { patience: LOOK / 2 } };

/** How many changes have been sent. What was asked before the last one may be old. */
let changes = 0;
/** Each asks again if its screen is in front. */
const questions = new Set<() => Promise<void>>();
let renewal: Promise<unknown> = Promise.resolve();

export function noteChange() {
  changes++;
  renewal = within(Promise.all([...questions].map((again) => again())), LOOK).catch(() => {});
}

/**
 * Ends when the screen in front has been asked for again after the last change, whatever came of that. The press on a row waits for it,
 * since the row shows the state before until then.
 */
export const renewed = () => renewal;

type Asked = { refetch: () => Promise<unknown>; loading: boolean; error: unknown };

/** How long an answer counts as new, in a tab that somebody turns to. */
const FRESH = 30_000;

/**
 * Asks again after a change: at once in the screen in front, and in those below when they come to the front. So a save costs the
 * requests of one screen. What got no answer goes out then, too: the line may be better by now. So does what a tab holds, since that
 * is never opened anew.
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
  // What begins to ask now gets everything up to here.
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
