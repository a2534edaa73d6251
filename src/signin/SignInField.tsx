import type { ComponentProps } from 'react';
import { Field } from '@/ui/Field';
import { Colors, Spacing } from '@/ui/tokens';

const FRAME = { minHeight: 50, paddingRight: Spacing.xs, borderWidth: 1.5, backgroundColor: Colors.surfaceAlt };

/** A field for names and passwords, which the keyboard must not correct. */
export const SignInField = (props: ComponentProps<typeof Field>) => (
  <Field autoCorrect={false} frame={FRAME} {...props} />
);
