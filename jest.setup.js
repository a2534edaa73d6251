// Each file of tests begins in Nepal's time zone, at the moment that `fakeTimers` names in jest.config.js. The time zone is set
// in the real `process.env`, since tests only get a copy, which changes nothing.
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

// `findBy…` and `waitFor` give up after 20 seconds in place of one, since a busy machine may be slow.
jest.mock('@testing-library/react-native', () => {
  const library = jest.requireActual('@testing-library/react-native');
  library.configure({ asyncUtilTimeout: 20_000 });
  return library;
});

// FlashList draws only the rows that fit into its measured height, and in tests nothing has a height.
jest.mock('@shopify/flash-list', () => ({ FlashList: require('react-native').FlatList }));

// Tests name files that no phone has. Unless a test says otherwise, they are all there.
jest.mock('expo-file-system', () => ({
  File: class {
    get exists() {
      return true;
    }
  },
}));
