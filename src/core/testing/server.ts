// A school server in memory for the tests of the sign-in. It gives real tokens, accepts each refresh token only once, and can be slow.
type Body = {
  operationName?: string;
  variables: { input?: { uniqueId?: string; password?: string }; refreshToken?: string; userId?: string };
};
export type Request = {
  operation: string;
  variables: Body['variables'];
  headers: Record<string, string>;
  user: string | null;
};

const encode = (claims: object) => btoa(JSON.stringify(claims)).replace(/=+$/, '');
let made = 0;
export const token = (user: string, seconds: number | null) =>
  `head.${encode({ user, made: made++, ...(seconds !== null && { exp: Math.floor(Date.now() / 1000) + seconds }) })}.sign`;
export const userOf = (text: string | undefined) =>
  text ? (JSON.parse(atob(text.split('.')[1] ?? '')).user as string) : null;

type Answer = { data?: unknown; errors?: { message: string }[] };

export function fakeServer({ accessSeconds = 900, delay = (): number => 0 } = {}) {
  const sentTokens = new Set<string>();
  /** For each refresh token: when the access token expires that was given together with it. */
  const ends = new Map<string, number>();
  const server = {
    requests: [] as Request[],
    sentTokens,
    /** The refresh tokens that were sent a second time. */
    reused: [] as string[],
    /** The refresh tokens that were sent a second time although the access token was still valid. */
    early: [] as string[],
    accessSeconds,
    delay,
    /** Replaces the usual answer of an operation, by its name. A number is an HTTP status. */
    answers: {} as Record<string, (request: Request) => Answer | Error | string | number>,
    /**
     * What happens to a refresh: a "dead" one never reaches the server, a proxy answers one that is "turned away", and a "lost" one arrives,
     * but its answer doesn't come back.
     */
    fate: (): 'dead' | 'turned away' | 'lost' | undefined => undefined,
  };
  function tokens(user: string) {
    const refresh = token(user, 86_400);
    ends.set(refresh, Date.now() + server.accessSeconds * 1000);
    return { access_token: token(user, server.accessSeconds), refresh_token: refresh };
  }

  function answer(request: Request): Answer | Error | string | number {
    const { operation, variables, user } = request;
    const own = server.answers[operation];
    if (own) return own(request);
    if (operation === 'RefreshTokens') {
      const sent = variables.refreshToken ?? '';
      const fate = server.fate();
      if (fate === 'dead') return new TypeError('Network request failed');
      if (fate === 'turned away') return 401;
      if (sentTokens.has(sent)) {
        server.reused.push(sent);
        if (Date.now() < (ends.get(sent) ?? 0)) server.early.push(sent);
        return { errors: [{ message: 'refresh token reuse detected' }] };
      }
      sentTokens.add(sent);
      if (fate) return new TypeError('Network request failed');
      return { data: { refreshTokens: tokens(userOf(sent) ?? '') } };
    }
    if (operation === 'MobileLogin') {
      const id = variables.input?.uniqueId ?? '';
      if (variables.input?.password !== 'right')
        return { data: { mobileLogin: null }, errors: [{ message: 'Invalid credentials' }] };
      return {
        data: {
          mobileLogin: {
            requiresSchoolSelection: false,
            schools: null,
            user: { id, name: id, role: 'Teacher' },
            ...tokens(id),
          },
        },
      };
    }
    if (!user) return { errors: [{ message: 'Unauthenticated' }] };
    if (operation === 'SavePushSubscription') return { data: { savePushSubscription: true } };
    return { data: { getMyFeedAvatar: user } };
  }

  const fetch = async (_address: unknown, init: RequestInit) => {
    const body = JSON.parse(String(init.body)) as Body;
    const headers = init.headers as Record<string, string>;
    const bearer = headers.authorization?.replace('Bearer ', '');
    const request = { operation: body.operationName ?? '', variables: body.variables, headers, user: userOf(bearer) };
    server.requests.push(request);
    const result = answer(request);
    const time = server.delay();
    if (time)
      await new Promise((done, failed) => {
        setTimeout(done, time);
        init.signal?.addEventListener('abort', () => failed(new Error('aborted')));
      });
    if (result instanceof Error) throw result;
    const text = typeof result === 'string' ? result : JSON.stringify(result);
    const status = typeof result === 'number' ? result : 200;
    return new Response(text, { status, headers: { 'content-type': 'application/json' } });
  };
  /** Replaces `fetch` by this server. Call it after the app's modules are loaded, since Expo then sets a `fetch` of its own. */
  const install = () => {
    global.fetch = fetch as typeof global.fetch;
  };
  install();
  return Object.assign(server, { install });
}
