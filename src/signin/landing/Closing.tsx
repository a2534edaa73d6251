/*
 * Draws the end of the landing page: a card that invites to one action, and the footer with the
 * school's contact details. Both read the same `texts` record and put a built-in wording in place
 * of whatever it lacks. They hold no state, and the card passes presses on to the callbacks it was
 * given.
 */
import { LinearGradient } from 'expo-linear-gradient';
import FileText from 'lucide-react-native/icons/file-text';
import LogIn from 'lucide-react-native/icons/log-in';
import Mail from 'lucide-react-native/icons/mail';
import Phone from 'lucide-react-native/icons/phone';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Button } from '@/ui/Button';
import { Line } from '@/ui/Card';
import { IconWords } from '@/ui/IconWords';
import { Palette, palettes } from '@/ui/palette';
import { Colors, Deep, Radius, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { SchoolLogo } from '../SchoolLogo';
import { PLACE, SCHOOL_NAME } from './content';

/**
 * `onEnquire` must be passed explicitly, and `undefined` means that there is no form to open. A
 * key may be absent from `texts` although its type promises a string.
 */
type CallToActionProps = {
  texts: Record<string, string>;
  onSignIn: () => void;
  onEnquire: (() => void) | undefined;
};

export function CallToAction({ texts, onSignIn, onEnquire }: CallToActionProps) {
  // An enquiry takes precedence over signing in, and its label is fixed. With `ctaButtonText` set
  // to "Join", the button reads "Join" and signs in if `onEnquire` is undefined; otherwise it
  // reads "Admission Enquiry" and the text goes unused.
  const action = onEnquire
    ? { label: 'Admission Enquiry', icon: FileText, onPress: onEnquire }
    : { label: texts.ctaButtonText || 'Sign In', icon: LogIn, onPress: onSignIn };
  return (
    <Palette value={palettes.dark}>
      <LinearGradient
        colors={[Deep.blue, Colors.primary]}
        start={{ x: 0, y: 0 }}
        end={{ x: 1, y: 1 }}
        style={{
          alignItems: 'center',
          gap: Spacing.md,
          marginHorizontal: Spacing.base,
          padding: Spacing.xl,
          borderRadius: Radius['2xl'],
        }}
      >
        <SchoolLogo uri={texts.logoUrl} name={texts.schoolName || SCHOOL_NAME} size={44} />
        <Words centred heading size="2xl" bold>
          {texts.ctaTitle || 'Ready to Stay Connected?'}
        </Words>
        <Words centred style={{ lineHeight: 21 }}>
          {texts.ctaSubtitle ||
            'Sign in to track attendance, results, assignments, and everything happening at school in real time.'}
        </Words>
        <Button {...action} look="plain" style={{ alignSelf: 'stretch', backgroundColor: Colors.surface }} />
        <Words centred size="sm">
          Staff, teachers & students can also sign in
        </Words>
      </LinearGradient>
    </Palette>
  );
}

/**
 * The fallbacks use `||` rather than `??`, so an empty text counts as missing too: a
 * `footerAddress` of "" shows `PLACE`.
 */
export function Footer({ texts }: { texts: Record<string, string> }) {
  // The inset is added to the padding and not to a margin, so the dark ground reaches the bottom
  // edge while the words stay above the system's bar. An inset of 34 gives 34 + `Spacing.xl`.
  const { bottom } = useSafeAreaInsets();
  // Kept in one place because the logo and the line below it must show the same name.
  const schoolName = texts.schoolName || SCHOOL_NAME;
  return (
    <Palette value={palettes.dark}>
      <View
        style={{
          alignItems: 'center',
          gap: Spacing.sm,
          paddingTop: Spacing['2xl'],
          paddingHorizontal: Spacing.lg,
          paddingBottom: bottom + Spacing.xl,
          backgroundColor: Colors.textPrimary,
        }}
      >
        <SchoolLogo uri={texts.logoUrl} name={schoolName} size={40} />
        <Words centred size="md" bold>
          {schoolName}
        </Words>
        <Words centred quiet size="sm">
          {texts.footerAddress || PLACE}
        </Words>
        <Line wrap style={{ justifyContent: 'center', gap: 6 }}>
          <IconWords icon={Mail} quiet size="sm">
            {texts.footerEmail || 'info@kelvra-school.example'}
          </IconWords>
          <View style={{ width: 4, height: 4, borderRadius: 2, backgroundColor: palettes.dark.secondaryText }} />
          <IconWords icon={Phone} quiet size="sm">
            {texts.footerPhone || '+977 1 4XXXXXX'}
          </IconWords>
        </Line>
        <View style={{ width: 48, height: 1, marginVertical: Spacing.xs, backgroundColor: Colors.textSecondary }} />
        <Words centred quiet size="sm">
          © 2026 Kelvra School. All rights reserved.
        </Words>
      </View>
    </Palette>
  );
}
