import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { AppState } from 'react-native';
import { useBegin } from '@/data/begin';
import { makeQueue } from '@/platform/turns';
import { useIsHere } from '@/ui/useIsHere';
import { useAuth } from './auth';
import { kathmanduTodayKey } from './schoolTime';
import { createPersonal, signInNumber, stands } from './signIn';
import { drafts, parseStoredValue } from './storage';

type Forms = Record<PropertyKey, readonly object[]>;
type Desk = {
  /** What has been typed and not sent yet, by the names of the forms. The last of each shows, the others wait for it to go. */
  forms: Forms;
  /** Those whose writer left while they were on their way. They show only when they could not be sent. */
  away: readonly object[];
  /** Where all of it is kept, once it is known what lay there. */
  place?: string;
};
const useDesk = createPersonal<Desk>(() => ({ forms: {}, away: [] }));

const put = (name: PropertyKey, next: object | undefined, ...old: (object | undefined)[]) =>
  useDesk.setState(({ forms, away }) => {
    const others = (forms[name] ?? []).filter((one) => !old.includes(one));
    return {
      forms: { ...forms, [name]: next ? [...others, next] : others },
      away: away.filter((one) => !old.includes(one)),
    };
  });

const queue = makeQueue();
const inTurn = (work: () => unknown) =>
  void queue(work).catch((error) => console.warn('Could not keep what was typed:', error));

/** What was typed today stands there again after a restart. */
async function read(place: string, signIn: number) {
  if (useDesk.getState().place) return;
  const kept = parseStoredValue<{ day: string; forms: Forms }>(await drafts.get(place));
  const before = kept?.day === kathmanduTodayKey() ? kept.forms : {};
  if (!stands(signIn)) return;
  useDesk.setState(({ forms }) => {
    // What somebody types already lies on top.
    const both = Object.entries(before).map(([name, texts]) => [name, [...texts, ...(forms[name] ?? [])]]);
    return { place, forms: { ...forms, ...Object.fromEntries(both) } };
  });
}
/** A browser's own files end with their page. */
const withoutFiles = (_: string, value: unknown) =>
  Array.isArray(value) ? value.filter((one) => !String(one?.uri).startsWith('blob:')) : value;
useDesk.subscribe((desk) => {
  const { place, forms } = desk;
  const isOld = () => useDesk.getState() !== desk && useDesk.getState().place === place;
  if (place)
    inTurn(() => isOld() || drafts.set(place, JSON.stringify({ day: kathmanduTodayKey(), forms }, withoutFiles)));
});

type TextsOf<Form> = { [Name in keyof Form]: Form[Name] extends string ? Name : never }[keyof Form];
type Options<Form> = {
  /** Outlives the form that it was typed into. */
  stays?: boolean;
  /** Whether a text belongs here, such as to the child that the screen is about. */
  isFor?: (form: Form) => boolean;
};

/**
 * Holds what is typed at length. Phones with little memory end an app while its person is in another one, if only to choose a file, and
 * lines die after the writer has left: what was not sent stands there again when the form of that name is opened on the same day. The
 * name says whose it is, where one text must not stand in the form for another child or class. Whoever closes the form drops what was
 * typed, unless it `stays`. A correction has no name and is kept nowhere, since its record may have changed by then.
 */
export function useForm<Form extends object>(
  name: string | undefined,
  empty: (sent?: Form) => Form,
  { stays = false, isFor = () => true }: Options<Form> = {},
) {
  const { id: user, schoolId } = useAuth().userDetails ?? {};
  const [signIn] = useState(signInNumber);
  // What has a symbol for its name is not written down.
  const [id] = useState<PropertyKey>(() => name ?? Symbol());
  const [blank, renew] = useState(() => empty());
  const latest = ({ forms, away }: Desk) =>
    (forms[id] as Form[] | undefined)?.filter((one) => !away.includes(one) && isFor(one)).at(-1);
  const form = useDesk(latest) ?? blank;

  const isHere = useIsHere();
  /** A form that was sent closes by itself: what was typed into it meanwhile stays. */
  const endsHere = useRef(true);
  const onItsWay = useRef<{ left?: object }>(undefined);
  const [begin, isOut, end] = useBegin();

  function drop() {
    const text = latest(useDesk.getState());
    if (!text) return;
    const sending = onItsWay.current;
    if (!sending || sending.left) return put(id, undefined, text);
    sending.left = text;
    useDesk.setState(({ away }) => ({ away: [...away, text] }));
  }
  const leave = useEffectEvent(() => {
    // The system closing the app and a sign-in that ran out are no decision to drop anything.
    if (endsHere.current && !stays && AppState.currentState !== 'background' && stands(signIn)) drop();
  });
  // In a page that is loaded anew its person comes a moment later.
  useEffect(() => {
    if (user) inTurn(() => read(`forms ${user} ${schoolId}`, signIn));
  }, [user, schoolId, signIn]);
  useEffect(() => () => leave(), []);

  function change(changes: Partial<Form> | ((before: Form) => Partial<Form>)) {
    // Such as by a file that was still being stored.
    if (!isHere.current || !stands(signIn)) return;
    endsHere.current = true;
    const text = latest(useDesk.getState());
    const before = text ?? blank;
    put(id, { ...before, ...(typeof changes === 'function' ? changes(before) : changes) }, text);
  }
  return {
    form,
    change,
    /** For the `Field` of that name. */
    typed: <Name extends TextsOf<Form>>(name: Name) => ({
      value: form[name] as string,
      onChangeText: (text: string) => change({ [name]: text } as Partial<Form>),
    }),
    clear() {
      drop();
      renew(empty());
    },
    /** For the options of the send: until then, leaving the form stops it. */
    begin,
    /** "Cancel" could stop nothing any more. */
    isOut,
    /**
     * Waits for the outcome of a send and gives its answer. What has arrived leaves the form; whoever has gone on typing has begun
     * another one. What fails after its writer has left stands there again. `close` is called after a good send, unless the form was
     * left: by then another one may stand there.
     */
    async deliver<Answer>(outcome: Promise<Answer>, close?: () => unknown) {
      // A second press.
      if (onItsWay.current) return outcome;
      const sending: { left?: object } = {};
      onItsWay.current = sending;
      const answer = await outcome;
      onItsWay.current = undefined;
      end();
      if (!stands(signIn)) return answer;
      if (answer) {
        endsHere.current = false;
        put(id, undefined, form, sending.left);
        renew(empty(form));
        if (isHere.current) close?.();
      } else useDesk.setState(({ away }) => ({ away: away.filter((one) => one !== sending.left) }));
      return answer;
    },
  };
}
