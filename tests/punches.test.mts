// The days of those who work at the school, each journey in a school of its own on a day on which it is open.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { addDays, dayKey, isSchoolDay } from '../school/data.mts';
import { serve } from '../school/server.mts';
import { button, close, fillLogin, journey, press, signOut } from './app.mts';

// Two school days, one after the other.
let day = dayKey(new Date());
while (!isSchoolDay(day) || !isSchoolDay(addDays(day, 1))) day = addDays(day, 1);
const HERE = { latitude: 27.7172, longitude: 85.324, accuracy: 10 };

type Walk = (page: Page, at: (moment: string) => Promise<void>) => Promise<unknown>;

const shift = (name: string, login: string, options: object, walk: Walk) =>
  journey(name, async (page) => {
    let ahead = 0;
    const school = await serve('dist', { ...options, now: () => new Date(Date.now() + ahead) });
    /** Turns the clocks of the school and of the phone. */
    const at = async (moment: string) => {
      ahead = Date.parse(`${moment}:00+05:45`) - Date.now();
      await page.clock.setSystemTime(Date.now() + ahead);
    };
    try {
      await page.context().grantPermissions(['geolocation']);
      await page.context().setGeolocation(HERE);
      await page.clock.install({ time: Date.parse(`${day}T06:05:00+05:45`) });
      await at(`${day}T06:05`);
      await page.goto(`${school.url}/auth/login`);
      await fillLogin(page, login);
      await walk(page, at);
    } finally {
      school.stop();
    }
  });

shift(
  'a member of staff punches in for a shift, and again the next morning',
  'staff',
  { shifts: true },
  async (page, at) => {
    const [into, out] = [button(page, 'Punch In: Morning shift'), button(page, 'Punch Out: Morning shift')];
    await into.waitFor();
    assert(await out.isDisabled());
    await page.context().setGeolocation({ ...HERE, latitude: 27.8 });
    await into.click();
    await close(page, 'Attendance', 'm away from the school.');

    await page.context().setGeolocation(HERE);
    await into.dblclick();
    await close(page, 'Success', 'Morning shift: arrived.');
    await page.getByText(/^In: 06:\d\d AM - Out: --:--$/).waitFor();
    assert.deepEqual([await into.isDisabled(), await out.isDisabled()], [true, false]);

    await page.context().setOffline(true);
    await at(`${addDays(day, 1)}T06:05`);
    await page.clock.runFor(61_000);
    await button(page, 'Try Again: Attendance').waitFor();
    assert.equal((await page.getByText(/^In: /).count()) + (await into.count()), 0);
    await page.context().setOffline(false);
    await into.waitFor();
    await into.click();
    await close(page, 'Success', 'Morning shift: arrived.');
    await press(page, /^Shift\s+Attendance$/);
    await page
      .getByText(/^In: .* - Out: -$/)
      .nth(1)
      .waitFor();
  },
);

shift('two teachers punch in with one phone, and it keeps them apart', 'teacher', {}, async (page) => {
  const home = new URL(page.url()).origin;
  const [into, out] = [button(page, 'Punch In'), button(page, 'Punch Out')];
  const open = async () => {
    await page.getByText('Teacher Dashboard 👋').waitFor();
    await page.goto(`${home}/(teacherScreen)/makeAttendance`);
    await page.getByText('✓ Location verified (0m from office)').waitFor();
  };
  const next = async (login: string) => {
    await page.goto(home);
    await signOut(page);
    await press(page, 'Sign in with a different account');
    await fillLogin(page, login);
    await open();
  };
  await open();
  await into.click();
  await close(page, 'Success', 'Punch In marked successfully!');
  assert(await into.isDisabled());
  await next('noclass');
  await into.click();
  await close(page, 'Success', 'Punch In marked successfully!');
  await out.click();
  await close(page, 'Success', 'Punch Out marked successfully!');
  await page.getByText('✓ Both Punch In and Punch Out marked for today').waitFor();
  await next('teacher');
  assert.deepEqual([await into.isDisabled(), await out.isDisabled()], [true, false]);
  await page.goto(home);
  await page.getByText(/^In: /).waitFor();
  assert(await button(page, 'Check In').isDisabled());
});
