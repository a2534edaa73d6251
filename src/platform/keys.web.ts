// Keys that browsers know for their own forms.
const radios = '[role=radio], [role=tab]';
const choices = `div:is(${radios}, [role=checkbox])`;
const steps: Record<string, number> = { ArrowRight: 1, ArrowDown: 1, ArrowLeft: -1, ArrowUp: -1 };

window.addEventListener('keydown', (event) => {
  const { target, key, repeat } = event;
  if (!(target instanceof HTMLElement)) return;
  // The space bar presses whatever can be chosen. Buttons hear it by themselves.
  if (key === ' ' && target.matches(choices)) {
    // It would scroll the page.
    event.preventDefault();
    if (!repeat) target.click();
  }
  // The arrows go through a group. They choose nothing: a choice may close a window, or mark a student.
  const step = steps[key];
  const group = step && target.matches(radios) && target.closest('[role=radiogroup], [role=tablist]');
  if (!group) return;
  event.preventDefault();
  const all = [...group.querySelectorAll<HTMLElement>(`:is(${radios}):not([aria-disabled=true])`)];
  all.at((all.indexOf(target) + step) % all.length)?.focus();
});

export const scrolledByKeys = (name = 'Content') => ({ tabIndex: 0, role: 'region', 'aria-label': name }) as const;
