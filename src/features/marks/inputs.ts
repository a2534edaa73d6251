import { type ComponentRef, createContext, useState } from 'react';
import type { TextInput } from 'react-native';

type Input = ComponentRef<typeof TextInput>;
type Inputs = {
  /** Each cell that takes a text says so, and when it no longer does. */
  hold: (cell: string, input: Input | null) => void;
  /** Goes on to the next one that takes a text, and says whether there is one. */
  leave: (cell: string) => boolean;
  enter: (cell: string) => void;
};

/** The typed cells of the grid around. */
export const GridInputs = createContext<Inputs>({ hold() {}, leave: () => false, enter() {} });

/** Leads from cell to cell in this order. */
export function useGridInputs(cells: readonly string[], enter: Inputs['enter']): Inputs {
  const [inputs] = useState(() => new Map<string, Input>());
  return {
    hold: (cell, input) => void (input ? inputs.set(cell, input) : inputs.delete(cell)),
    leave(cell) {
      const next = cells.slice(cells.indexOf(cell) + 1).find((one) => inputs.has(one));
      if (next) inputs.get(next)?.focus();
      else inputs.get(cell)?.blur();
      return next !== undefined;
    },
    enter,
  };
}
