import type { Icon } from './Button';
import { Words } from './Words';

/** Makes an icon out of an emoji or a few letters. */
export function textIcon(text: string): Icon {
  const isWord = /^\w/.test(text);
  return ({ size = 20, color }) => (
    <Words
      aria-hidden
      bold={isWord}
      color={color}
      style={{ fontSize: isWord ? Math.round(size * 0.8) : size, lineHeight: size * 1.3 }}
    >
      {text}
    </Words>
  );
}
