import { LinearGradient } from 'expo-linear-gradient';
import FileText from 'lucide-react-native/icons/file-text';
import LogIn from 'lucide-react-native/icons/log-in';
import Mail from 'lucide-react-native/icons/mail';
import Phone from 'lucide-react-native/icons/phone';
import { StyleSheet, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Button } from '@/ui/Button';
import { Colors, FontSize, FontWeight, Radius, Spacing } from '@/ui/tokens';
import { SchoolLogo } from '../SchoolLogo';
import { PLACE, SCHOOL_NAME } from './content';

type CallToActionProps = {
  texts: Record<string, string>;
  onSignIn: () => void;
  onEnquire: (() => void) | undefined;
};

export function CallToAction({ texts, onSignIn, onEnquire }: CallToActionProps) {
  const action = onEnquire
    ? { label: 'Admission Enquiry', icon: FileText, onPress: onEnquire }
    : { label: texts.ctaButtonText || 'Sign In', icon: LogIn, onPress: onSignIn };
  return (
    <LinearGradient colors={['#1D4ED8', '#4338CA']} start={{ x: 0, y: 0 }} end={{ x: 1, y: 1 }} style={styles.card}>
      <SchoolLogo uri={texts.logoUrl} name={texts.schoolName || SCHOOL_NAME} size={44} />
      <Text role="heading" style={styles.title}>
        {texts.ctaTitle || 'Ready to Stay Connected?'}
      </Text>
      <Text style={styles.text}>
        {texts.ctaSubtitle ||
          'Sign in to track attendance, results, assignments, and everything happening at school in real time.'}
      </Text>
      <Button {...action} look="plain" style={styles.button} />
      <Text style={styles.note}>Staff, teachers & students can also sign in</Text>
    </LinearGradient>
  );
}

export function Footer({ texts }: { texts: Record<string, string> }) {
  const { bottom } = useSafeAreaInsets();
  const schoolName = texts.schoolName || SCHOOL_NAME;
  return (
    <View style={[styles.footer, { paddingBottom: bottom + Spacing.xl }]}>
      <SchoolLogo uri={texts.logoUrl} name={schoolName} size={40} />
      <Text style={styles.school}>{schoolName}</Text>
      <Text style={styles.quiet}>{texts.footerAddress || PLACE}</Text>
      <View style={styles.contact}>
        <Mail size={14} color={QUIET} />
        <Text style={styles.quiet}>{texts.footerEmail || 'info@kelvra-school.example'}</Text>
        <View style={styles.dot} />
        <Phone size={14} color={QUIET} />
        <Text style={styles.quiet}>{texts.footerPhone || '+977 1 4XXXXXX'}</Text>
      </View>
      <View style={styles.divider} />
      <Text style={styles.quiet}>© 2026 Kelvra School. All rights reserved.</Text>
    </View>
  );
}

const QUIET = '#CBD5E1';

const styles = StyleSheet.create({
  card: {
    alignItems: 'center',
    gap: Spacing.md,
    marginHorizontal: Spacing.base,
    padding: Spacing.xl,
    borderRadius: Radius['2xl'],
  },
  title: {
    fontSize: FontSize['2xl'],
    fontWeight: FontWeight.extraBold,
    textAlign: 'center',
    color: Colors.textOnPrimary,
  },
  text: { fontSize: FontSize.base, lineHeight: 21, textAlign: 'center', color: Colors.textOnPrimary },
  button: { alignSelf: 'stretch', backgroundColor: Colors.surface },
  note: { fontSize: FontSize.sm, textAlign: 'center', color: Colors.textOnPrimary },
  footer: {
    alignItems: 'center',
    gap: Spacing.sm,
    paddingTop: Spacing['2xl'],
    paddingHorizontal: Spacing.lg,
    backgroundColor: Colors.textPrimary,
  },
  school: { fontSize: FontSize.md, fontWeight: FontWeight.bold, textAlign: 'center', color: Colors.textOnPrimary },
  quiet: { fontSize: FontSize.sm, textAlign: 'center', color: QUIET },
  contact: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'center', gap: 6 },
  dot: { width: 4, height: 4, borderRadius: 2, backgroundColor: QUIET },
  divider: { width: 48, height: 1, marginVertical: Spacing.xs, backgroundColor: '#475569' },
});
