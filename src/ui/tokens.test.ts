/*
 * Checks that `inkOf` gives text a contrast of at least 4.5 on a pale tint of the same colour,
 * using the exact sRGB curve where `inkOf` uses a plain exponent of 2.2.
 */
import { Colors, inkOf, RoleColors } from './tokens';

const channels = (color: string) => [1, 3, 5].map((at) => Number.parseInt(color.slice(at, at + 2), 16) / 255);

/** The contrast of two colours, from 1 to 21, as the accessibility guidelines calculate it. */
function contrast(first: number[], second: number[]) {
  // Sorted by luminance, darker first, so the order of the arguments doesn't matter.
  const [dark = 0, light = 0] = [first, second]
    .map((parts) => parts.map((part) => (part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4)))
    .map(([red = 0, green = 0, blue = 0]) => 0.2126 * red + 0.7152 * green + 0.0722 * blue)
    .sort((one, other) => one - other);
  return (light + 0.05) / (dark + 0.05);
}

test('inkOf makes a colour readable on a tint of itself, and leaves a dark one as it is', () => {
  const colors = [
    ...Object.values(RoleColors).map((role) => role.primary),
    Colors.success,
    Colors.warning,
    Colors.info,
  ];
  const page = channels(Colors.background);
  for (const color of colors) {
    // The tint is 8% colour over 92% page background.
    const ground = channels(color).map((part, at) => part * 0.08 + (page[at] ?? 0) * 0.92);
    // The colour is included so that a failure shows which one it was.
    expect([color, contrast(channels(inkOf(color)), ground) >= 4.5]).toEqual([color, true]);
  }
  expect(inkOf('#4338CA')).toBe('#4338CA');
});
