// A page is left so often that it can't ask each time: a reload that cuts off the answer would find the refresh token spent.
const KEY = 'accessToken';

export const keepAccessToken = (token: string | null | undefined) =>
  token ? sessionStorage.setItem(KEY, token) : sessionStorage.removeItem(KEY);
export const keptAccessToken = (): string | null => sessionStorage.getItem(KEY);
