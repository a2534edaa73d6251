// Lets the space bar and the arrows work on the app's check boxes, radio buttons and tabs, as they do in a browser's own forms.
const radios = '[role=radio], [role=tab]';
const choices = `div:is(${radios}, [role=checkbox])`;
const steps: Record<string, number> = { ArrowRight: 1, ArrowDown: 1, ArrowLeft: -1, ArrowUp: -1 };

window.addEventListener('keydown', (event) => {
  const { target, key, repeat } = event;
  // With Alt, Ctrl or Cmd an arrow is for the browser, such as Alt with the left arrow for the page before.
  if (!(target instanceof HTMLElement) || event.altKey || event.ctrlKey || event.metaKey) return;
  // Browsers let the space bar press only real buttons, so check boxes, radio buttons and tabs are pressed here.
  if (key === ' ' && target.matches(choices)) {
    // Otherwise the space bar would scroll the page.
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
  // An arrow chooses a radio button at once. Tabs and the choices of a "group" wait for a press, since that opens or closes something.
  if (group.matches('[role=radiogroup]')) next?.click();
});

export const scrolledByKeys = (name = 'Content') => ({ tabIndex: 0, role: 'region', 'aria-label': name }) as const;
