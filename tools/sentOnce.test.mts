/*
 * Generates a real Android project in a temporary folder and checks the two files that the plugin
 * writes or changes there.
 */
import assert from 'node:assert/strict';
import { execFileSync } from 'node:child_process';
import { cpSync, mkdtempSync, readFileSync, rmSync, symlinkSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join, resolve } from 'node:path';
import { test } from 'node:test';

/**
 * On CI this is `false` and the test runs; elsewhere the text is the reason that the test runner
 * shows.
 */
const skip = !process.env.CI && 'Only CI makes an Android project.';

test('an Android project has the class that sends each change once, and uses it from the start', { skip }, () => {
  const folder = mkdtempSync(join(tmpdir(), 'android-'));
  try {
    for (const name of ['app.json', 'package.json', 'assets', 'tools'])
      cpSync(name, join(folder, name), { recursive: true });
    // A link spares copying or installing the packages, which the config and its plugins need to
    // load.
    symlinkSync(resolve('node_modules'), join(folder, 'node_modules'));
    execFileSync('expo', ['prebuild', '--platform', 'android', '--no-install'], { cwd: folder });
    const read = (name: string) =>
      readFileSync(join(folder, 'android/app/src/main/java/com/kelvra/school', name), 'utf8');
    assert.match(read('SentOnce.java'), /boolean isOneShot\(\) \{\s*return true;/);
    // The call must stand on the line directly before `loadReactNative`.
    assert.match(read('MainApplication.kt'), /\n\s*SentOnce\.install\(\)\n\s*loadReactNative\(this\)\n/);
  } finally {
    rmSync(folder, { recursive: true });
  }
});
