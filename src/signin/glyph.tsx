import Ionicons from '@expo/vector-icons/Ionicons';
import type { ComponentProps } from 'react';
import type { Icon } from '@/ui/Button';

/** A picture of the second icon set, for the parts of the kit that take one. */
export const glyph =
  (name: ComponentProps<typeof Ionicons>['name']): Icon =>
  ({ size, color }) => <Ionicons name={name} size={size} color={color} />;
