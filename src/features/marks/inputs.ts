import { type ComponentRef, createContext, useState } from 'react';
import type { TextInput } from 'react-native';

type Input = ComponentRef<typeof TextInput>;
type Inputs = {
  /** Stores the input of a cell; null when the cell is gone or can't be typed in any more. */
  keepInput: (cell: string, input: Input | null) => void;
  /** Moves the focus to the next cell that can be typed in, and gives false if there is none. */
  focusNext: (cell: string) => boolean;
  /** Runs when a cell has got the focus. */
  onFocus: (cell: string) => void;
};

/** Connects the cells of a grid, so that the focus can move from one to the next. */
export const GridInputs = createContext<Inputs>({ keepInput() {}, focusNext: () => false, onFocus() {} });

/** Makes the value of `GridInputs`. `cells` has the ids of all cells in the order in which the focus moves through them. */
export function useGridInputs(cells: readonly string[], onFocus: Inputs['onFocus']): Inputs {
  const [inputs] = useState(() => new Map<string, Input>());
  return {
    keepInput: (cell, input) => void (input ? inputs.set(cell, input) : inputs.delete(cell)),
    focusNext(cell) {
      const next = cells.slice(cells.indexOf(cell) + 1).find((one) => inputs.has(one));
      if (next) inputs.get(next)?.focus();
      else inputs.get(cell)?.blur();
      return next !== undefined;
    },
    onFocus,
  };
}
