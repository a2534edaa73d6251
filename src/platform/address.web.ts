/** The role of the person who is signed in. It is read from the tab's storage, since the router starts before the sign-in is restored. */
export const roleHere = (): string | undefined => JSON.parse(sessionStorage.getItem('userDetails') ?? '{}').role;

const { pathname, search } = location;
const isReload = !!history.state?.id;
/** Whether the address belongs to a screen behind the sign-in. An address that begins with "//" would lead to another site. */
const isInside = /^\/(?!auth|landing)[\w(]/.test(pathname);
let link = isInside && !isReload && !roleHere() ? pathname + search : undefined;

/**
 * The address of a link that somebody opened without being signed in. They go on there after the sign-in. It is given only once, so
 * that the next person who signs in begins at their home.
 */
export function takeLink() {
  const taken = link;
  link = undefined;
  return taken;
}

// "/" is the address of every role's home and of the first screen. Whoever reloads their home stays there; any other start at "/" begins
// with the first screen.
if (pathname === '/' && !(isReload && roleHere())) history.replaceState(history.state, '', `/(splash)${search}`);

// The router remembers the screens of each entry in the browser's history, also after somebody else has signed in. So each entry notes the
// role that it was written for. Under another role it gets an id that the router doesn't know: the router then reads the address instead.
for (const way of ['pushState', 'replaceState'] as const) {
  const write = history[way].bind(history);
  history[way] = (state, ...address) => write({ ...state, role: roleHere() }, ...address);
}
window.addEventListener('popstate', () => {
  const { id, role } = history.state ?? {};
  // Somebody who is signed in and goes back to the login or the public page gets their home instead.
  const isOutside = roleHere() && /^\/(auth|landing)\b/.test(location.pathname);
  if (isOutside || (id && role !== roleHere())) history.replaceState({ id: `${id}+` }, '', isOutside ? '/' : undefined);
});
