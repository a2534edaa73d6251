import { useEffect, useRef } from 'react';
import { useToday } from '@/core/clock';
import { kathmanduTodayKey } from '@/core/schoolTime';
import type { Draft } from '@/data/register';
import { tell } from '@/ui/dialogs';

type Open = { today: string; name: string; registers: readonly Draft[] };

function tellLeft({ name, registers }: Open) {
  if (registers.some((one) => one.isSaving())) return;
  // The marks are hidden only if the app was in front at midnight.
  const count = registers.reduce((sum, one) => sum + one.left() + one.unsaved(), 0);
  const text = `${count} ${count === 1 ? 'change was' : 'changes were'} left unsaved`;
  if (count) void tell('A new school day has begun', `${text}\n${name}`);
}

/**
 * At midnight an open register closes or turns to the new day. If marks are unsaved, this tells the person for which register, since the
 * new one doesn't show them. `name` says what the register is for, with its day.
 */
export function useLeftOvernight(name: string, ...registers: Draft[]) {
  const today = useToday();
  const last = useRef<Open>({ today, name, registers });
  useEffect(() => {
    const before = last.current;
    last.current = { today, name, registers };
    if (before.today !== today && before.name !== name) tellLeft(before);
  });
  useEffect(
    () => () => {
      if (last.current.today !== kathmanduTodayKey()) tellLeft(last.current);
    },
    [],
  );
}
