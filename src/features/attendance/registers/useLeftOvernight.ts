import { useEffect, useRef } from 'react';
import { useToday } from '@/core/clock';
import type { Draft } from '@/data/register';
import { tell } from '@/ui/dialogs';

/**
 * At midnight an open register turns to the new day. If marks are unsaved, this tells the person for which register, since the new one
 * doesn't show them. `name` says what the register is for, with its day.
 */
export function useLeftOvernight(register: Draft, name: string) {
  const today = useToday();
  const last = useRef({ today, register, name });
  useEffect(() => {
    const before = last.current;
    last.current = { today, register, name };
    if (before.today === today || before.name === name) return;
    // The marks are hidden only if the app was in front at midnight.
    const count = before.register.left() + before.register.unsaved();
    const text = `${count} ${count === 1 ? 'change was' : 'changes were'} left unsaved`;
    if (count) void tell('A new school day has begun', `${text}\n${before.name}`);
  });
}
