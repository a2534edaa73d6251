import type { Icon } from './Button';
import { Words } from './Words';

/** A picture for places that want an icon. */
export const emoji =
  (picture: string): Icon =>
  ({ size = 20 }) => (
    <Words aria-hidden style={{ fontSize: size, lineHeight: size * 1.3 }}>
      {picture}
    </Words>
  );
