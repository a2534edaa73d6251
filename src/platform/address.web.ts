// The address bar drops route groups, so "/(TeacherTabs)/menu" and "/(StaffTabs)/menu" both read "/menu". The full address of
// every entry of this tab's history is kept here and put back before the router reads it, after a reload and on the way back.
const KEY = 'addresses';
const bare = (address: string) => address.replace(/\/\([^/]*\)/g, '').replace(/^(?!\/)/, '/');
const shown = () => bare(location.pathname + location.search);
function all(): Record<string, string> {
  try {
    return JSON.parse(sessionStorage.getItem(KEY) ?? '') ?? {};
  } catch {
    return {};
  }
}

/** The entries of which the router holds the screens as they were left, which it gives up for an address that it didn't write. */
let held = new Set<string>();

function putBack() {
  // Whoever goes back to the login or the public page behind their own sign-in stays where they are.
  if (current && roleHere() && /^\/(auth|landing)\b/.test(location.pathname)) {
    history.replaceState(history.state, '', current);
    return rememberAddress(current);
  }
  const entry = history.state?.id;
  if (held.has(entry)) return;
  const kept = entry && all()[entry];
  // From one of before a reload the router begins anew.
  if (entry) held = new Set([entry]);
  // Every role's home reads "/" too: without an entry of its own it means the first screen.
  const full = kept ?? (location.pathname === '/' ? `/(splash)${location.search}` : undefined);
  if (full && bare(full) === shown()) history.replaceState(history.state, '', full);
}

function keep(full: string) {
  const entry = history.state?.id;
  if (!entry || !full || bare(full) !== shown()) return;
  held.add(entry);
  sessionStorage.setItem(KEY, JSON.stringify({ ...all(), [entry]: full }));
}

let link: string | undefined;
let current = '';
/** The router writes the address bar just after the screen has changed, or a moment later when it steps back before. */
export function rememberAddress(full: string) {
  current = full;
  if (full.startsWith('/+not-found')) link = undefined;
  for (const wait of [0, 200]) setTimeout(() => current === full && keep(full), wait);
}

/** They name whom somebody has looked at. */
export function forgetAddresses() {
  current = '';
  held.clear();
  sessionStorage.removeItem(KEY);
}

/** Known before the sign-in is restored, since the router reads the address as soon as it starts. */
export const roleHere = (): string | undefined => JSON.parse(sessionStorage.getItem('userDetails') ?? '{}').role;

/** Where a link has led somebody who had to sign in first, since it opened in a tab of its own. Only the first to sign in goes on there. */
export function takeLink() {
  const taken = link;
  link = undefined;
  return taken;
}

if (typeof window !== 'undefined') {
  const { pathname, search } = location;
  // What the router has written is from before a reload, and "//" begins the address of another site.
  if (!history.state?.id && !roleHere() && /^\/(?!auth|landing)[\w(]/.test(pathname)) link = pathname + search;
  putBack();
  window.addEventListener('popstate', putBack);
  window.addEventListener('pagehide', () => keep(current));
}
