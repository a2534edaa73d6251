// How long a BS date takes here and in published packages, and on which days their tables of months differ from ours.
import { createRequire } from 'node:module';
import { END, EPOCH, fromBs, toBs } from '../src/calendar/bs.ts';

const require = createRequire(import.meta.url);
const { default: NepaliDate } = require('nepali-date-converter');
const { toBik, toGreg } = require('bikram-sambat');
const { englishToNepali, nepaliToEnglish } = require('nepali-datetime/dateConverter');

type Bs = ReturnType<typeof toBs>;
type Library = { name: string; toBs: (date: Date) => Bs; fromBs: (year: number, month: number, day: number) => Date };

// Each library converts in the shortest way that its own documentation shows.
const libraries: Library[] = [
  { name: 'this app', toBs, fromBs },
  {
    name: 'nepali-date-converter',
    toBs: (date) => {
      const bs = new NepaliDate(date);
      return { year: bs.getYear(), month: bs.getMonth() + 1, day: bs.getDate() };
    },
    fromBs: (year, month, day) => new NepaliDate(year, month - 1, day).toJsDate(),
  },
  {
    name: 'bikram-sambat',
    // This library takes the day from the date in UTC.
    toBs: (date) => toBik(new Date(Date.UTC(date.getFullYear(), date.getMonth(), date.getDate()))),
    fromBs: (bsYear, bsMonth, bsDay) => {
      const { year, month, day } = toGreg(bsYear, bsMonth, bsDay);
      return new Date(year, month - 1, day);
    },
  },
  {
    name: 'nepali-datetime',
    toBs: (date) => {
      const [year, month, day] = englishToNepali(date.getFullYear(), date.getMonth(), date.getDate());
      return { year, month: month + 1, day };
    },
    fromBs: (bsYear, bsMonth, bsDay) => {
      const [year, month, day] = nepaliToEnglish(bsYear, bsMonth - 1, bsDay);
      return new Date(year, month, day);
    },
  },
];

const ROUNDS = 9;
const text = ({ year, month, day }: Bs) => `${year}-${month}-${day}`;

function attempt<T>(convert: () => T): T | undefined {
  try {
    return convert();
  } catch {
    return undefined;
  }
}

/** The median time of one conversion for each library, in nanoseconds. The libraries take turns, so a busy machine slows them all. */
function measure(runs: (() => number)[]): number[] {
  const times: number[][] = runs.map(() => []);
  for (let round = 0; round < ROUNDS; round++) {
    runs.forEach((run, i) => {
      const began = performance.now();
      const conversions = run();
      times[i].push(((performance.now() - began) * 1e6) / conversions);
    });
  }
  return times.map((row) => row.sort((a, b) => a - b)[ROUNDS >> 1]);
}

export async function bench(): Promise<{ name: string; fine: boolean; lines: string[] }[]> {
  const dates: Date[] = [];
  for (let date = new Date(EPOCH); date.getTime() < END; ) {
    dates.push(date);
    date = new Date(date.getFullYear(), date.getMonth(), date.getDate() + 1);
  }

  const differences: string[] = [];
  // Each library is measured only with days that it can convert, since a thrown error is slow and converts nothing.
  const known = libraries.map((library) => {
    const days = dates.flatMap((date) => {
      const bs = attempt(() => library.toBs(date));
      return bs && attempt(() => library.fromBs(bs.year, bs.month, bs.day)) ? [{ date, bs }] : [];
    });
    const other = days.filter(({ date, bs }) => text(bs) !== text(toBs(date)));
    const first =
      other[0] && `, first on ${other[0].date.toDateString()}: ${text(other[0].bs)}, here ${text(toBs(other[0].date))}`;
    if (library !== libraries[0]) {
      differences.push(`${library.name.padEnd(24)}${other.length} of ${days.length} days differ${first ?? ''}`);
    }
    return days;
  });

  let sum = 0; // keeps the conversions from being optimised away
  const table = (name: string, runs: (() => number)[]) => {
    const [ours, ...others] = measure(runs);
    return {
      name,
      fine: ours < Math.min(...others),
      lines: [ours, ...others].map((time, i) => `${libraries[i].name.padEnd(24)}${time.toFixed(0).padStart(6)} ns`),
    };
  };
  const results = [
    table(
      'AD to BS',
      libraries.map((library, i) => () => {
        for (const { date } of known[i]) sum += library.toBs(date).day;
        return known[i].length;
      }),
    ),
    table(
      'BS to AD',
      libraries.map((library, i) => () => {
        for (const { bs } of known[i]) sum += library.fromBs(bs.year, bs.month, bs.day).getTime();
        return known[i].length;
      }),
    ),
    { name: 'BS days that differ', fine: true, lines: differences },
  ];
  if (!Number.isFinite(sum)) throw new Error('A conversion gave no date');
  return results;
}

if (import.meta.main) {
  const results = await bench();
  for (const { name, fine, lines } of results) console.log(`${fine ? '✓' : '✗'} ${name}\n  ${lines.join('\n  ')}`);
  process.exitCode = results.every(({ fine }) => fine) ? 0 : 1;
}
