// Every file of tests begins in Nepal at the moment that `fakeTimers` has in jest.config.js, wherever and whenever it is run.
require('node:vm').runInThisContext("process.env.TZ = 'Asia/Kathmandu'");

jest.useFakeTimers();
const start = Date.now();
jest.useRealTimers();

const { now } = Date;
const ahead = start - now();
Date.now = () => now() + ahead;
globalThis.Date = new Proxy(Date, {
  construct: (date, given, made) => Reflect.construct(date, given.length ? given : [date.now()], made),
});

// How long a test waits for what must come only tells that it never does: a busy machine may be slow.
jest.mock('@testing-library/react-native', () => {
  const library = jest.requireActual('@testing-library/react-native');
  library.configure({ asyncUtilTimeout: 20_000 });
  return library;
});
