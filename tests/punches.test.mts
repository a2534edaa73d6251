// Staff and teachers punch in and out.
import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { button, close, handOver, journey, press, signIn, turnClock } from './app.mts';

/**
 * The position counts as the school itself: the teachers' screen reports 0 m from the office when
 * the phone is placed here.
 */
const HERE = { latitude: 27.7172, longitude: 85.324, accuracy: 10 };

/** Places the phone at the school. */
async function arrive(page: Page) {
  await page.context().grantPermissions(['geolocation']);
  await page.context().setGeolocation(HERE);
}

journey(
  'a member of staff punches in for a shift, and again the next morning',
  async (page) => {
    await arrive(page);
    await turnClock(page, '2027-01-05T06:05');
    await signIn(page, 'staff');
    // These are locators and not found elements. They are looked up anew at each use, so they stay
    // valid after the day has changed.
    const [into, out] = [button(page, 'Punch In: Morning shift'), button(page, 'Punch Out: Morning shift')];
    await into.waitFor();
    assert(await out.isDisabled());
    // The step from 27.7172 to 27.8 is about 0.083 degrees, or some 9 kilometres to the north, so
    // the punch has to be refused.
    await page.context().setGeolocation({ ...HERE, latitude: 27.8 });
    await into.click();
    await close(page, 'Attendance', 'm away from the school.');

    await page.context().setGeolocation(HERE);
    await into.dblclick();
    await close(page, 'Success', 'Morning shift: arrived.');
    // The clock was set to 06:05 and runs on, so the minutes are left open.
    await page.getByText(/^In: 06:\d\d AM - Out: --:--$/).waitFor();
    assert.deepEqual([await into.isDisabled(), await out.isDisabled()], [true, false]);

    await page.context().setOffline(true);
    await turnClock(page, '2027-01-06T06:05');
    await button(page, 'Try Again: Attendance').waitFor();
    // The day changes while the phone is offline. It can't know the new day's state, so neither
    // yesterday's time nor a button to punch in may show, and both counts must add up to 0.
    assert.equal((await page.getByText(/^In: /).count()) + (await into.count()), 0);
    await page.context().setOffline(false);
    await into.waitFor();
    await into.click();
    await close(page, 'Success', 'Morning shift: arrived.');
    await press(page, /^Shift\s+Attendance$/);
    // The second match is awaited, as there has to be one entry for each of the two mornings.
    await page
      .getByText(/^In: .* - Out: -$/)
      .nth(1)
      .waitFor();
  },
  { shifts: true },
);

journey('two teachers punch in with one phone, and it keeps them apart', async (page) => {
  const [into, out] = [button(page, 'Punch In'), button(page, 'Punch Out')];
  // The home has to show before another address is opened, and the position has to be verified
  // before the callers press a button.
  const open = async () => {
    await page.getByText('Teacher Dashboard 👋').waitFor();
    await page.goto('/(teacherScreen)/makeAttendance');
    await page.getByText('✓ Location verified (0m from office)').waitFor();
  };
  const next = async (login: string) => {
    await handOver(page, login);
    await open();
  };
  await arrive(page);
  await signIn(page, 'teacher');
  await open();
  await into.click();
  await close(page, 'Success', 'Punch In marked successfully!');
  assert(await into.isDisabled());
  await next('noclass');
  await into.click();
  await close(page, 'Success', 'Punch In marked successfully!');
  // The second teacher punches in and out, while the first has only punched in. This difference is
  // what tells the two apart later on.
  await out.click();
  await close(page, 'Success', 'Punch Out marked successfully!');
  await page.getByText('✓ Both Punch In and Punch Out marked for today').waitFor();
  await next('teacher');
  // Back with the first teacher, punching out must still be possible. If the phone mixed the two
  // up, the second one's finished day would have disabled both buttons.
  assert.deepEqual([await into.isDisabled(), await out.isDisabled()], [true, false]);
  await page.goto('/');
  await page.getByText(/^In: /).waitFor();
  // The home screen has its own button for the same punch, and it must know of the arrival as
  // well.
  assert(await button(page, 'Check In').isDisabled());
});
