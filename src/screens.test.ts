import { globSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

const text = (file: string) => readFileSync(join(__dirname, file), 'utf8');
const files = (pattern: string) => globSync(pattern, { cwd: __dirname });

test('browsers begin without the areas in src/features', () => {
  const first = new RegExp(/require\.context\([^)]*?\/(\S+)\/,\n/.exec(text('screens.tsx'))?.[1] ?? '');
  /** Every module that comes along, with the one that imports it. */
  const taken = new Map(
    files('routes/**/*.tsx')
      .filter((file) => first.test(file))
      .map((file) => [file, '']),
  );
  const isArea = (file: string) => file.startsWith('features/') && !/\/layouts.tsx?$/.test(file);
  for (const [file] of taken) {
    if (isArea(file)) continue;
    for (const [, from, path = ''] of text(file).matchAll(/^(?:import|export|\}) [^']*'(@|\.\.?)\/([^']+)'/gm)) {
      const name = join(from === '@' ? '' : join(file, '..', from ?? ''), path);
      for (const found of files(`${name}{,.web}.{ts,tsx}`)) if (!taken.has(found)) taken.set(found, file);
    }
  }
  expect(taken.size).toBeGreaterThan(150);

  const areas = [...taken].filter(([file]) => isArea(file));
  expect(
    areas.map(([file, by]) => `${by} imports ${file}, so browsers load that area before they show anything.`),
  ).toEqual([]);
});
