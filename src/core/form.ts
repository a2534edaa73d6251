import { useEffect, useRef, useState } from 'react';
import { useBegin } from '@/data/begin';
import { createPersonal, signInNumber, stands } from '@/data/signIn';
import { makeQueue } from '@/platform/turns';
import { useIsHere } from '@/ui/useIsHere';
import { useAuth } from './auth';
import { kathmanduTodayKey } from './schoolTime';
import { drafts, parseStoredValue } from './storage';

/** What somebody has typed into a form, and on which day. Each changed field has its new value, and the one that was there before. */
type Draft = { day: string; values: Record<string, { over: unknown; typed: unknown }> };
type Forms = Record<string, readonly Draft[]>;
type Drafts = {
  /** The drafts by the names of their forms. A form shows its last one; when that is gone, the one before it shows. */
  forms: Forms;
  /** The drafts that are being sent, each with the form that waits for the outcome. No other form shows them. */
  sending: ReadonlyMap<Draft, symbol>;
  /** Where the drafts are stored. Undefined until the stored ones have been read. */
  storeKey?: string;
};
const useDrafts = createPersonal<Drafts>(() => ({ forms: {}, sending: new Map() }));

const replaceDraft = (name: string, draft: Draft | undefined, next?: Draft) =>
  useDrafts.setState(({ forms }) => {
    const others = (forms[name] ?? []).filter((one) => one !== draft);
    return { forms: { ...forms, [name]: next ? [...others, next] : others } };
  });

/** The form's first values with the draft's changes. Where somebody else has corrected a value since, the correction stays. */
function withDraft<Form extends object>(blank: Form, draft: Draft | undefined): Form {
  if (!draft) return blank;
  const changes = Object.entries(draft.values)
    .filter(([name, { over }]) => JSON.stringify(over) === JSON.stringify(blank[name as keyof Form]))
    .map(([name, { typed }]) => [name, typed]);
  return { ...blank, ...Object.fromEntries(changes) };
}

const queue = makeQueue();
const inTurn = (work: () => unknown) =>
  void queue(work).catch((error) => console.warn('Could not keep what was typed:', error));

/** Reads the drafts that were stored before the app was started. */
async function readDrafts(storeKey: string, signIn: number) {
  if (useDrafts.getState().storeKey) return;
  const { forms: before = {} } = parseStoredValue<Partial<Pick<Drafts, 'forms'>>>(await drafts.get(storeKey)) ?? {};
  if (!stands(signIn)) return;
  useDrafts.setState(({ forms }) => {
    // What somebody has typed meanwhile is newer, so it comes last.
    const both = Object.entries(before).map(([name, stored]) => [name, [...stored, ...(forms[name] ?? [])]]);
    return { storeKey, forms: { ...forms, ...Object.fromEntries(both) } };
  });
}
/** Leaves out files that were picked in a browser, whose "blob:" addresses are good only until the page is left. */
const withoutFiles = (_: string, value: unknown) =>
  Array.isArray(value) ? value.filter((one) => !String(one?.uri).startsWith('blob:')) : value;
useDrafts.subscribe((state) => {
  const { storeKey, forms } = state;
  // Drafts that have changed again meanwhile are not written: the newer ones wait in the same queue.
  const isOld = () => useDrafts.getState() !== state && useDrafts.getState().storeKey === storeKey;
  if (storeKey) inTurn(() => isOld() || drafts.set(storeKey, JSON.stringify({ forms }, withoutFiles)));
});

type TextsOf<Form> = { [Name in keyof Form]: Form[Name] extends string ? Name : never }[keyof Form];

/**
 * Holds what is typed into a form. Only "Cancel" and a successful send drop the text. After anything else, such as Back, an ended sign-in
 * or a restart of the app, the same person finds it again in the form of that name on the same day. If a text for one child or record must
 * not show in the form for another, put the id into the name.
 */
export function useForm<Form extends object>(
  name: string,
  /** Gives the first values, such as those of the record to correct. After a successful send it gets what was sent. */
  empty: (sent?: Form) => Form,
  /** Whether a stored draft fits this form. Only needed where several forms have the same name. */
  isFor: (form: Form) => boolean = () => true,
) {
  const { id: user, schoolId } = useAuth().userDetails ?? {};
  const [signIn] = useState(signInNumber);
  const [self] = useState(() => Symbol(name));
  const [opened] = useState(kathmanduTodayKey);
  const [blank, setBlank] = useState(() => empty());
  const shownDraft = ({ forms, sending }: Drafts) =>
    forms[name]
      ?.filter((one) => one.day >= opened && (sending.get(one) ?? self) === self && isFor(withDraft(blank, one)))
      .at(-1);
  const form = withDraft(blank, useDrafts(shownDraft));
  const isHere = useIsHere();
  const [begin, isOut, end] = useBegin();
  /** The draft that the last press sends, until its outcome is known. */
  const sent = useRef<Draft>(undefined);

  // After a reload of the page, the user is known a moment later.
  useEffect(() => {
    if (user) inTurn(() => readDrafts(`forms ${user} ${schoolId}`, signIn));
  }, [user, schoolId, signIn]);

  function change(changes: Partial<Form> | ((before: Form) => Partial<Form>)) {
    // A change may come after the form was left, such as by an upload that has ended.
    if (!isHere.current || !stands(signIn)) return;
    const draft = shownDraft(useDrafts.getState());
    const next = typeof changes === 'function' ? changes(withDraft(blank, draft)) : changes;
    const typed = Object.entries(next).map(([key, value]) => [key, { over: blank[key as keyof Form], typed: value }]);
    replaceDraft(name, draft, { day: kathmanduTodayKey(), values: { ...draft?.values, ...Object.fromEntries(typed) } });
  }
  return {
    form,
    change,
    /** The value and the change of a text, as a `Field` takes them: `<Field {...typed('title')} />`. */
    typed: <Name extends TextsOf<Form>>(name: Name) => ({
      value: form[name] as string,
      onChangeText: (text: string) => change({ [name]: text } as Partial<Form>),
    }),
    /** For "Cancel": drops what was typed, unless it has gone out and may still fail. */
    cancel(close?: () => unknown) {
      if (!isOut) {
        replaceDraft(name, shownDraft(useDrafts.getState()));
        setBlank(empty());
      }
      close?.();
    },
    /**
     * Give this function to the send, which calls it when the change goes out. If the person leaves the form before that, nothing is sent,
     * and the draft shows in the next form.
     */
    begin() {
      begin();
      const draft = sent.current ?? shownDraft(useDrafts.getState());
      if (draft) useDrafts.setState(({ sending }) => ({ sending: new Map(sending).set(draft, self) }));
    },
    /** True while the change is on its way, so that "Cancel" can't stop it any more. */
    isOut,
    /**
     * Waits for the outcome of a send and gives its answer. A successful send drops the draft, but not what was typed after the press. Then
     * `close` is called, unless the person has left the form, since another one may be open by now. After a failure the draft stays.
     */
    async deliver<Answer>(outcome: Promise<Answer>, close?: () => unknown) {
      // This is a second press: the first one waits for the outcome already.
      if (sent.current) return outcome;
      const draft = shownDraft(useDrafts.getState()) ?? { day: opened, values: {} };
      sent.current = draft;
      const answer = await outcome;
      sent.current = undefined;
      end();
      if (!stands(signIn)) return answer;
      useDrafts.setState(({ sending }) => ({ sending: new Map([...sending].filter(([, by]) => by !== self)) }));
      if (answer) {
        replaceDraft(name, draft);
        setBlank(empty(form));
        if (isHere.current) close?.();
      }
      return answer;
    },
  };
}
