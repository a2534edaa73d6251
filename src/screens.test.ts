import { globSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

const text = (file: string) => readFileSync(join(__dirname, file), 'utf8');
const files = (pattern: string) => globSync(pattern, { cwd: __dirname });

/** All modules that browsers load with the routes in a file, each with the module that imports it. */
function modulesOf(file: string) {
  const routes = new RegExp(/require\.context\([^)]*?\/((?:\\\/|[^/\s])+\$)\/[,)]/.exec(text(file))?.[1] ?? '');
  const taken = new Map(
    files('routes/**/*.tsx')
      .filter((route) => routes.test(route.replace('routes', '.')))
      .map((route) => [route, '']),
  );
  for (const [file] of taken) {
    if (isArea(file)) continue;
    for (const [, from, path = ''] of text(file).matchAll(/^(?:import|export|\}) [^']*'(@|\.\.?)\/([^']+)'/gm)) {
      const name = join(from === '@' ? '' : join(file, '..', from ?? ''), path);
      for (const found of files(`${name}{,.web}.{ts,tsx}`)) if (!taken.has(found)) taken.set(found, file);
    }
  }
  return taken;
}
const isArea = (file: string) => file.startsWith('features/') && !/\/layouts.tsx?$/.test(file);

test.each([
  [
    'screens.tsx',
    'what stands before the sign-in',
    'core/RootLayout.tsx',
    /^(features|shell|api\/(parent|principal|staff|teacher))\b/,
  ],
  ['homeScreens.ts', 'the homes', 'shell/home/HomeScreen.tsx', /^features\/(?!\w+\/layouts)/],
])('%s brings %s and nothing more', (file, _, needed, more) => {
  const taken = modulesOf(file);
  expect([...taken.keys()]).toContain(needed);
  const late = [...taken].filter(([one]) => more.test(one));
  expect(late.map(([one, by]) => `${by} imports ${one}, so browsers load it too early.`)).toEqual([]);
});
