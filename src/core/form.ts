import { useEffect, useRef, useState } from 'react';
import { useBegin } from '@/data/begin';
import { createPersonal, signInNumber, stands } from '@/data/signIn';
import { makeQueue } from '@/platform/turns';
import { useIsHere } from '@/ui/useIsHere';
import { useAuth } from './auth';
import { kathmanduTodayKey } from './schoolTime';
import { drafts, parseStoredValue } from './storage';

/** What was changed in a form, and on which day: each value by its name, with the one that it stands over. */
type Text = { day: string; values: Record<string, { over: unknown; typed: unknown }> };
type Forms = Record<string, readonly Text[]>;
type Desk = {
  /** What has been typed and not sent yet, by the names of the forms. The last of each shows, the others wait for it to go. */
  forms: Forms;
  /** Those that have gone out, with the form that waits for the outcome: no other one shows them. */
  sending: ReadonlyMap<Text, symbol>;
  /** Where all of it is kept, once it is known what lay there. */
  place?: string;
};
const useDesk = createPersonal<Desk>(() => ({ forms: {}, sending: new Map() }));

const replace = (name: string, text: Text | undefined, next?: Text) =>
  useDesk.setState(({ forms }) => {
    const others = (forms[name] ?? []).filter((one) => one !== text);
    return { forms: { ...forms, [name]: next ? [...others, next] : others } };
  });

/** What was typed over a value that somebody else has corrected since gives way. */
function laidOver<Form extends object>(blank: Form, text: Text | undefined): Form {
  if (!text) return blank;
  const stands = ([name, { over }]: [string, Text['values'][string]]) =>
    JSON.stringify(over) === JSON.stringify(blank[name as keyof Form]);
  const typed = Object.entries(text.values).filter(stands);
  return { ...blank, ...Object.fromEntries(typed.map(([name, { typed }]) => [name, typed])) };
}

const queue = makeQueue();
const inTurn = (work: () => unknown) =>
  void queue(work).catch((error) => console.warn('Could not keep what was typed:', error));

/** What was typed stands there again after a restart. */
async function read(place: string, signIn: number) {
  if (useDesk.getState().place) return;
  const { forms: before = {} } = parseStoredValue<Partial<Pick<Desk, 'forms'>>>(await drafts.get(place)) ?? {};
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
  if (place) inTurn(() => isOld() || drafts.set(place, JSON.stringify({ forms }, withoutFiles)));
});

type TextsOf<Form> = { [Name in keyof Form]: Form[Name] extends string ? Name : never }[keyof Form];

/**
 * Holds what is typed. Whatever closes a form but its "Cancel" and a good send may be a mistake, a lost line, an ended sign-in or a phone
 * with little memory: what was typed stands there again when the same person opens the form of that name on the same day. The name says
 * whose it is, where one text must not stand in the form for another child, class or record. A correction begins with the record as it is.
 */
export function useForm<Form extends object>(
  name: string,
  empty: (sent?: Form) => Form,
  /** Whether a text belongs here, where the name can't tell. */
  isFor: (form: Form) => boolean = () => true,
) {
  const { id: user, schoolId } = useAuth().userDetails ?? {};
  const [signIn] = useState(signInNumber);
  const [self] = useState(() => Symbol(name));
  const [opened] = useState(kathmanduTodayKey);
  const [blank, renew] = useState(() => empty());
  const latest = ({ forms, sending }: Desk) =>
    forms[name]
      ?.filter((one) => one.day >= opened && (sending.get(one) ?? self) === self && isFor(laidOver(blank, one)))
      .at(-1);
  const form = laidOver(blank, useDesk(latest));
  const isHere = useIsHere();
  const [begin, isOut, end] = useBegin();
  /** What the last press sends, until its outcome is known. */
  const pressed = useRef<Text>(undefined);

  // In a page that is loaded anew its person comes a moment later.
  useEffect(() => {
    if (user) inTurn(() => read(`forms ${user} ${schoolId}`, signIn));
  }, [user, schoolId, signIn]);

  function change(changes: Partial<Form> | ((before: Form) => Partial<Form>)) {
    // Such as by a file that was still being stored.
    if (!isHere.current || !stands(signIn)) return;
    const text = latest(useDesk.getState());
    const next = typeof changes === 'function' ? changes(laidOver(blank, text)) : changes;
    const typed = Object.entries(next).map(([key, value]) => [key, { over: blank[key as keyof Form], typed: value }]);
    replace(name, text, { day: kathmanduTodayKey(), values: { ...text?.values, ...Object.fromEntries(typed) } });
  }
  return {
    form,
    change,
    /** For the `Field` of that name. */
    typed: <Name extends TextsOf<Form>>(name: Name) => ({
      value: form[name] as string,
      onChangeText: (text: string) => change({ [name]: text } as Partial<Form>),
    }),
    /** For "Cancel": drops what was typed, unless it has gone out and may still fail. */
    cancel(close?: () => unknown) {
      if (!isOut) {
        replace(name, latest(useDesk.getState()));
        renew(empty());
      }
      close?.();
    },
    /** For the options of the send: until then, leaving the form stops it, and what was typed stands in the next one. */
    begin() {
      begin();
      const text = pressed.current ?? latest(useDesk.getState());
      if (text) useDesk.setState(({ sending }) => ({ sending: new Map(sending).set(text, self) }));
    },
    /** "Cancel" could stop nothing any more. */
    isOut,
    /**
     * Waits for the outcome of a send and gives its answer. What has arrived leaves the form; whoever has gone on typing has begun
     * another one. What fails after its writer has left stands there again. `close` is called after a good send, unless the form was
     * left: by then another one may stand there.
     */
    async deliver<Answer>(outcome: Promise<Answer>, close?: () => unknown) {
      // A second press.
      if (pressed.current) return outcome;
      const text = latest(useDesk.getState()) ?? { day: opened, values: {} };
      pressed.current = text;
      const answer = await outcome;
      pressed.current = undefined;
      end();
      if (!stands(signIn)) return answer;
      useDesk.setState(({ sending }) => ({ sending: new Map([...sending].filter(([, by]) => by !== self)) }));
      if (answer) {
        replace(name, text);
        renew(empty(form));
        if (isHere.current) close?.();
      }
      return answer;
    },
  };
}
