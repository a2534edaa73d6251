// The space bar presses whatever can be chosen, as it does in a browser's own forms. Buttons hear it by themselves.
const choices = 'div:is([role=radio], [role=checkbox], [role=tab])';

window.addEventListener('keydown', (event) => {
  const { target, key, repeat } = event;
  if (key !== ' ' || !(target instanceof HTMLElement) || !target.matches(choices)) return;
  // It would scroll the page.
  event.preventDefault();
  if (!repeat) target.click();
});
