// A school server in memory for the tests of the sign-in: real tokens, refresh tokens that are spent on use, answers that take time.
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
  const server = {
    requests: [] as Request[],
    sentTokens,
    reused: [] as string[],
    accessSeconds,
    delay,
    /** Takes the place of the usual answer of one operation. */
    answers: {} as Record<string, (request: Request) => Answer | Error | string>,
  };
  const tokens = (user: string) => ({
    access_token: token(user, server.accessSeconds),
    refresh_token: token(user, 86_400),
  });

  function answer(request: Request): Answer | Error | string {
    const { operation, variables, user } = request;
    const own = server.answers[operation];
    if (own) return own(request);
    if (operation === 'RefreshTokens') {
      const sent = variables.refreshToken ?? '';
      if (sentTokens.has(sent)) {
        server.reused.push(sent);
        return { errors: [{ message: 'refresh token reuse detected' }] };
      }
      sentTokens.add(sent);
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
    return new Response(text, { status: 200, headers: { 'content-type': 'application/json' } });
  };
  /** Takes the place of the network. To be called after the app's modules are loaded, since Expo brings a network of its own. */
  const install = () => {
    global.fetch = fetch as typeof global.fetch;
  };
  install();
  return Object.assign(server, { install });
}
