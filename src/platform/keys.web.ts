// Keys that browsers know for their own forms.
const radios = '[role=radio], [role=tab]';
const choices = `div:is(${radios}, [role=checkbox])`;
const steps: Record<string, number> = { ArrowRight: 1, ArrowDown: 1, ArrowLeft: -1, ArrowUp: -1 };

window.addEventListener('keydown', (event) => {
  const { target, key, repeat } = event;
  // With the others an arrow is the browser's own, such as for the page before.
  if (!(target instanceof HTMLElement) || event.altKey || event.ctrlKey || event.metaKey) return;
  // The space bar presses whatever can be chosen. Buttons hear it by themselves.
  if (key === ' ' && target.matches(choices)) {
    // It would scroll the page.
    event.preventDefault();
    if (!repeat) target.click();
  }
  const step = steps[key];
  const group = step && target.matches(radios) && target.closest('[role=radiogroup], [role=tablist], [role=group]');
  if (!group) return;
  event.preventDefault();
  const all = [...group.querySelectorAll<HTMLElement>(`:is(${radios}):not([aria-disabled=true])`)];
  const next = all.at((all.indexOf(target) + step) % all.length);
  next?.focus();
  // As among a browser's own radio buttons. Tabs, and a mere "group", wait for a press: a choice there opens or closes something.
  if (group.matches('[role=radiogroup]')) next?.click();
});

export const scrolledByKeys = (name = 'Content') => ({ tabIndex: 0, role: 'region', 'aria-label': name }) as const;
