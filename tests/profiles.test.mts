// People's own accounts, and the people whom teachers, staff and the management look up.
import assert from 'node:assert/strict';
import { readFileSync } from 'node:fs';
import type { Route } from 'playwright-core';
import { asker, button, close, fillLogin, handOver, journey, openTab, press, signIn } from './app.mts';

journey('a student changes the password, and the old one no longer signs in', async (page) => {
  await signIn(page, 'student');
  await page.getByText('Welcome back').waitFor();
  await page.goto('/(mainScreen)/changePassword');
  const change = async (...entries: string[]) => {
    const names = ['Current Password', 'New Password', 'Confirm New Password'];
    // The entries belong to the names by position, and one that is left out empties its field.
    // Without `exact`, "New Password" would also find "Confirm New Password".
    for (const [at, name] of names.entries()) await page.getByLabel(name, { exact: true }).fill(entries[at] ?? '');
    await press(page, 'Change Password');
  };
  // This entry breaks two rules, with five characters and a confirmation that differs. The message
  // about the length is the one expected.
  await change('school123', 'abcde', 'abcdef');
  await close(page, 'Error', 'New password must be at least 6 characters long');
  await change('guessed', 'school123 ', 'school123 ');
  await close(page, 'Error', 'The current password is wrong.');
  // The answer gets lost, and then the old password is not the right one any more.
  const lose = async (route: Route) => {
    // Other operations go on to the next handler, so the rest of the app keeps working while the
    // answer to this one gets lost.
    if (route.request().postDataJSON().operationName !== 'ChangePassword') return route.fallback();
    await route.fetch();
    await route.abort();
  };
  const unsure = /It may have been made all the same/;
  await page.route('**/graphql', lose);
  await change('school123', 'himalaya', 'himalaya');
  await close(page, 'Not confirmed', unsure);
  await page.unroute('**/graphql', lose);
  // The form still holds the entries of the lost attempt. The password was in fact changed to the
  // new one, so the old one in the first field is now refused, and the person is told again that
  // the change may have been made.
  await press(page, 'Change Password');
  await close(page, 'Error', 'The current password is wrong.');
  await close(page, 'Not confirmed', unsure);
  // A space at the end belongs to the password.
  const left = Promise.withResolvers<void>();
  await page.route('**/graphql', async (route) => {
    // Just the password change is held here, until `left` is resolved. Everything else passes at
    // once, so the person can move about in the app meanwhile.
    if (route.request().postDataJSON().operationName === 'ChangePassword') await left.promise;
    await route.fallback();
  });
  await change('himalaya', 'school123 ', 'school123 ');
  // An answer that comes after the person has left must not change the page.
  await press(page, 'Back');
  await openTab(page, 'More');
  // The answer is let through only now, when the person is on another tab. The message may still
  // appear, but the tab "More" has to stay selected.
  left.resolve();
  await close(page, 'Success', 'Password changed successfully!');
  await page.getByRole('tab', { name: 'More', selected: true }).waitFor();

  await handOver(page, 'student');
  // The stored password now ends with a space, so the sign-in without it fails and the one with it
  // succeeds. If the space were trimmed on the way, the two would be the same and this step would
  // fail.
  await page.getByText('Invalid credentials').waitFor();
  await fillLogin(page, 'student', 'school123 ');
  await page.getByText('Welcome back').waitFor();
});

journey('a student who has moved sees the new place on the own profile', async (page) => {
  await signIn(page, 'classseven');
  await openTab(page, 'More');
  await press(page, /^My Profile/);
  await press(page, 'Update');
  await page.getByLabel('Latitude').fill('27.5');
  await press(page, 'Save home location');
  await press(page, 'Replace');
  await close(page, 'Location saved', /home location was updated/);
  // The typed 27.5 comes back with six decimals. The longitude wasn't touched, so its value is
  // left open.
  await page.getByText(/^27.500000, /).waitFor();
});

journey("a student's photo is stored at the second try after the line has dropped", async (page) => {
  // A photo as large as those of a phone's camera.
  const drawn = await page.evaluate(() => {
    const canvas = Object.assign(document.createElement('canvas'), { width: 4000, height: 3000 });
    // The data URL has a header, a comma and then the base64 text, so the part after the comma is
    // the picture itself. Blank as it is, it has 12 million pixels.
    return canvas.toDataURL('image/jpeg').split(',')[1] ?? '';
  });
  const picture = { name: 'me.jpg', mimeType: 'image/jpeg', buffer: Buffer.from(drawn, 'base64') };
  const whose = 'Binita Chaudhary';
  const photo = () => page.getByRole('button', { name: `Choose photo file for ${whose}` });
  const choose = async (file = picture) => {
    const [chooser] = await Promise.all([page.waitForEvent('filechooser'), photo().click()]);
    await chooser.setFiles(file);
  };
  await signIn(page, 'staff');
  await openTab(page, 'More');
  await press(page, /^Student Photos/);
  await page.getByPlaceholder('Search students').fill(whose);
  // Another student's row has to vanish first. That shows that the search has taken effect and the
  // list has stopped changing before a row is clicked.
  await button(page, 'Take photo for Aarav Adhikari').waitFor({ state: 'detached' });
  // Only the name and the type are altered, while the bytes are still a JPEG. The refusal
  // therefore comes from the declared type.
  await choose({ ...picture, name: 'me.pdf', mimeType: 'application/pdf' });
  await close(page, 'Could not select photo', 'Please select an image file.');
  // Here the type is right but the file is cut off after 100 bytes, so it gets past the first
  // check and fails when it is read as a picture.
  await choose({ ...picture, buffer: picture.buffer.subarray(0, 100) });
  await close(page, 'Could not select photo', 'The selected photo could not be read.');

  await page.context().setOffline(true);
  await choose();
  await close(page, 'Could not save photo', 'No connection. Please check the internet and try again.');
  await page.context().setOffline(false);
  await choose();
  await page.getByRole('alertdialog', { name: 'Saved' }).getByText('Student photo uploaded.').waitFor();
  await press(page, 'OK');
  const stored = 'img[src*="student-photos"]';
  await page
    .getByRole('button', { name: `Change photo for ${whose}` })
    .locator(stored)
    .waitFor({ state: 'attached' });
  // One stored photo in the whole list means that the failed try left nothing behind and that no
  // other student got the picture.
  assert.equal(await page.locator(stored).count(), 1);
  // `decode` waits until the image can be drawn; before that, its natural size could still be 0.
  // The size expected below is 4000 by 3000 times 0.256, which gives 1024 by 768 and keeps the
  // proportions.
  const size = page.locator(stored).evaluate(async (image: HTMLImageElement) => {
    await image.decode();
    return [image.naturalWidth, image.naturalHeight];
  });
  assert.deepEqual(await size, [1024, 768]);
});

journey('a parent moves the pin of the second child, and the teacher finds it there and nowhere else', async (page) => {
  const tile = readFileSync('assets/icon.png');
  // The map's tiles are answered with a local picture, so the test doesn't depend on the network
  // or on the map service.
  await page.route(/tile\.openstreetmap/, (route) => route.fulfill({ body: tile, contentType: 'image/png' }));
  await signIn(page, 'parent');
  await openTab(page, 'More');
  await press(page, /^My Profile/);
  await page
    .getByRole('button', { name: /^Set or update home location of/ })
    .nth(1)
    .click();
  const pin = page.locator('.leaflet-marker-icon');
  // `hover` waits until the pin stands still, which it does when the sheet has risen.
  await pin.hover();
  const { x, y, width } = (await pin.boundingBox()) ?? { x: 0, y: 0, width: 0 };
  // The pin is grabbed at the middle of its width, 15 pixels below its upper edge. The move then
  // goes in five steps, because a drag is made of several movements and not of one jump.
  await page.mouse.move(x + width / 2, y + 15);
  await page.mouse.down();
  await page.mouse.move(x - 60, y + 70, { steps: 5 });
  await page.mouse.up();
  // A latitude with six decimals has nine characters, as in 27.717200. Reaching that length shows
  // that the dragged position has arrived in the field, so the values can be read.
  await page.waitForFunction(
    () => document.querySelector<HTMLInputElement>('[aria-label="Latitude"]')?.value.length === 9,
  );
  const place = await Promise.all(['Latitude', 'Longitude'].map((name) => page.getByLabel(name).inputValue()));
  await press(page, 'Save home location');
  await press(page, 'Replace');
  await close(page, 'Location saved', "Aayush Thapa's home location was updated.");

  await handOver(page, 'teacher');
  await openTab(page, 'More');
  await press(page, /^Students View/);
  await page.getByPlaceholder('Search my students...').fill('Thapa');
  await press(page, /^View Aayush Thapa profile/);
  await page.getByText(place.join(', ')).waitFor();

  const ask = await asker('teacher');
  const everybody = await ask(
    `{ getMyAssignedStudentsDirectory(page: 1, limit: 999, searchQuery: "") { students { latitude longitude } } }`,
  );
  // The fields hold text and the school gives numbers, so the text is converted before it is
  // compared. Exactly one match means that the pin of no other student of this teacher was moved
  // along.
  const there = everybody.getMyAssignedStudentsDirectory.students.filter(
    (one: { latitude: number; longitude: number }) => one.latitude === Number(place[0]),
  );
  assert.equal(there.length, 1);
});

// The size set at the end of this call, the number shown above the list and the two searched IDs
// belong together: KS-150 is the last that exists, and KS-151 must find nobody.
journey(
  'the management finds the last of 150 members of the staff',
  async (page) => {
    await signIn(page, 'management');
    await press(page, /^Staff List/);
    await page.getByText('150 staffs').waitFor();
    await page.getByPlaceholder('Search by name, ID, department…').fill('KS-150');
    await page.getByText('KS-150').waitFor();
    await page.getByPlaceholder('Search by name, ID, department…').fill('KS-151');
    await page.getByText('No staff found').waitFor();
  },
  { staffSize: 150 },
);
