/*
 * Offers the password form to three roles, with the same wording and a padlock introduction above
 * it. PasswordForm receives all its texts from here and does the input and submitting itself, so
 * these screens keep no state. They differ in their header, their accent colour and a few details
 * of layout and wording.
 */
import CircleCheck from 'lucide-react-native/icons/circle-check';
import Lock from 'lucide-react-native/icons/lock';
import ShieldCheck from 'lucide-react-native/icons/shield-check';
import { View } from 'react-native';
import { ParentHeader, TeacherHeader } from '@/common/headers/roleHeaders';
import { PasswordForm, type PasswordTexts } from '@/common/PasswordForm';
import { IconSquare } from '@/ui/IconRows';
import { Page } from '@/ui/Page';
import { Colors, RoleColors, Spacing, Tones, tint } from '@/ui/tokens';
import { Words } from '@/ui/Words';

/**
 * `satisfies` makes the compiler check these texts against PasswordTexts while the object keeps
 * its own narrower type. The minimum of 6 characters is written out in the placeholder, in the
 * rule and in the error, so the three have to change together.
 */
const texts = {
  currentPassword: 'Current Password',
  newPassword: 'New Password',
  confirmPassword: 'Confirm New Password',
  placeholders: ['Enter current password', 'Enter new password (min. 6 characters)', 'Confirm new password'],
  passwordRequirements: 'Password Requirements:',
  passwordRuleLength: 'At least 6 characters long',
  passwordRuleDifferent: 'Different from your current password',
  savePassword: 'Change Password',
  success: 'Success',
  passwordChanged: 'Password changed successfully!',
  error: 'Error',
  fillAllFields: 'Please fill in all fields',
  passwordTooShort: 'New password must be at least 6 characters long',
  passwordMismatch: 'New password and confirm password do not match',
  passwordSame: 'New password must be different from old password',
  refused: 'Failed to change password',
} satisfies PasswordTexts;

/**
 * Has no full stop because two screens show it as it is, through the default of `text`, and the
 * student screen appends one.
 */
const INTRODUCTION = 'Enter your current password and choose a new secure password';

/**
 * One colour yields the whole icon tone: a tinted form of it first, then the colour itself.
 */
const Introduction = ({ color, text = INTRODUCTION }: { color: string; text?: string }) => (
  <View style={{ alignItems: 'center', gap: Spacing.sm }}>
    <IconSquare icon={Lock} tone={[tint(color, '1A'), color]} size={56} />
    <Words heading size="lg" bold centred>
      Update Your Password
    </Words>
    <Words quiet centred>
      {text}
    </Words>
  </View>
);

/** The password screen for students, whose stack has a header for it. */
export const StudentChangePassword = () => (
  <Page>
    <PasswordForm
      texts={{ ...texts, passwordRequirements: 'Requirements' }}
      introduction={<Introduction color={Colors.primary} text={`${INTRODUCTION}.`} />}
      mark={<CircleCheck size={16} color={Colors.success} />}
    />
  </Page>
);

/**
 * Goes to both the introduction and the form, so that the padlock and the form's controls match.
 */
const BLUE = Tones.blue.icon;
export const ParentChangePassword = () => (
  <Page header={<ParentHeader title="Change Password" />}>
    <PasswordForm texts={texts} introduction={<Introduction color={BLUE} />} together color={BLUE} />
  </Page>
);

/**
 * Taken from the role's palette, so a change of the teacher colour there reaches this screen too.
 */
const GREEN = RoleColors.Teacher.primary;
export const TeacherChangePassword = () => (
  <Page
    header={
      <TeacherHeader
        title="Change Password"
        subtitle="Update your credentials"
        rightAction={<ShieldCheck color={Colors.textOnPrimary} />}
      />
    }
  >
    <PasswordForm texts={texts} introduction={<Introduction color={GREEN} />} together color={GREEN} />
  </Page>
);
