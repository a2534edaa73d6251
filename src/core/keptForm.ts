import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { AppState } from 'react-native';
import { makeQueue } from '@/platform/turns';
import { useAuth } from './auth';
import { drafts, parseStoredValue } from './storage';

const queue = makeQueue();
const inTurn = (work: () => unknown) =>
  void queue(work).catch((error) => console.warn('Could not keep what was typed:', error));

/**
 * Phones with little memory end an app while its person chooses a file in another one. What stands in an open form is there again when
 * the form of that name is opened after the restart; whoever closes the form drops it. Without a name nothing is kept, as for a
 * correction: its record may have changed by then.
 */
export function useKeptForm<Form>(name: string | undefined, form: Form, restore: (form: Form) => void) {
  const id = useAuth().userDetails?.id;
  const address = name && `${name} ${id}`;
  const text = JSON.stringify(form);
  const [first] = useState(text);
  const latest = useRef(text);

  const find = useEffectEvent(async (place: string) => {
    const before = parseStoredValue<Form>(await drafts.get(place));
    if (before && latest.current === first) restore(before);
  });
  useEffect(() => {
    if (!address) return;
    inTurn(() => find(address));
    return () => {
      // The system closing the app is no decision to drop anything.
      if (AppState.currentState !== 'background') inTurn(() => drafts.remove(address));
    };
  }, [address]);
  useEffect(() => {
    latest.current = text;
    if (address && text !== first) inTurn(() => latest.current === text && drafts.set(address, text));
  }, [address, first, text]);
}
