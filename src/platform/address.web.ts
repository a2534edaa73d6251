/** Known before the sign-in is restored, since the router reads the address as soon as it starts. */
export const roleHere = (): string | undefined => JSON.parse(sessionStorage.getItem('userDetails') ?? '{}').role;

const { pathname, search } = location;
const isReload = !!history.state?.id;
// "//" begins the address of another site.
let link = !isReload && !roleHere() && /^\/(?!auth|landing)[\w(]/.test(pathname) ? pathname + search : undefined;

/** Where a link has led somebody who had to sign in first, since it opened in a tab of its own. Only the first to sign in goes on there. */
export function takeLink() {
  const taken = link;
  link = undefined;
  return taken;
}

// "/" is also every role's home, where a reload stays. Any other start there begins with the first screen.
if (pathname === '/' && !(isReload && roleHere())) history.replaceState(history.state, '', `/(splash)${search}`);

// The router keeps the screens of each entry of the history, also after the next person has signed in. So an entry notes for which role
// it was written. For another one it gets a name that the router doesn't know, which then reads the address, as after a reload.
for (const way of ['pushState', 'replaceState'] as const) {
  const write = history[way].bind(history);
  history[way] = (state, ...address) => write({ ...state, role: roleHere() }, ...address);
}
window.addEventListener('popstate', () => {
  const { id, role } = history.state ?? {};
  // Nobody finds the login or the public page behind their own sign-in, but their home.
  const isOutside = roleHere() && /^\/(auth|landing)\b/.test(location.pathname);
  if (isOutside || (id && role !== roleHere())) history.replaceState({ id: `${id}+` }, '', isOutside ? '/' : undefined);
});
