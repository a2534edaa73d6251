/*
 * Checks which differences `isAlike` overlooks between a sent text and a stored one.
 */
import { isAlike } from './server';

// Inner lists of texts are sorted before comparing, while the outer list keeps its order.
test.each<[unknown, unknown, boolean]>([
  ['Bring water.\nAnd a hat.', ' BRING  water.<br>And a hat.', true],
  ['Bring water.\n\nAnd a hat.', 'Bring water. <br /> <BR/>And a hat.\r\n', true],
  [['Trip', ['6 A', '6 B'], null], ['trip', ['6 b', '6 A'], ''], true],
  [['Trip', 'Tour'], ['Tour', 'Trip'], false],
  [['Trip', 500], ['Trip', 5000], false],
  ['Trip', 'Trips', false],
])('a school may write %j as %j: %s', (sent, kept, isIt) => {
  expect(isAlike(kept, sent)).toBe(isIt);
});
