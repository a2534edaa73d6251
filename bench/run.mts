// `npm run bench`: each part compares two things in the same run, so the speed of the machine makes no difference.
import { execSync } from 'node:child_process';

const env = { ...process.env, EXPO_OFFLINE: '1', API_URL: '/graphql', REST_API_URL: '/' };
console.log('Building the app and an empty one …');
execSync('node tests/browser.mts && expo export --platform web', { env, stdio: 'ignore' });
execSync('expo export --platform web --output-dir ../../dist-empty', { env, cwd: 'bench/empty', stdio: 'ignore' });

let fine = true;
for (const part of ['./start.mts', './register.mts', './marks.mts', './pages.mts']) {
  const { bench } = await import(part);
  for (const measure of await bench()) {
    fine &&= measure.fine;
    console.log(`${measure.fine ? '✓' : '✗'} ${measure.name}\n  ${measure.lines.join('\n  ')}`);
  }
}
process.exit(fine ? 0 : 1);
