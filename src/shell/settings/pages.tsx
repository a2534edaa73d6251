/*
 * Holds the bodies of the settings sections other than the password form. Most of them turn data
 * into rows and leave the drawing to `Section`. The pages for notifications, appearance and
 * language read the shared preferences and hand each change back to them, so they keep no state of
 * their own and show a choice once the preferences hold it. The remaining pages give information
 * and lead to other screens, the device's settings or support.
 */
import Bell from 'lucide-react-native/icons/bell';
import BellRing from 'lucide-react-native/icons/bell-ring';
import BookOpen from 'lucide-react-native/icons/book-open';
import HelpCircle from 'lucide-react-native/icons/circle-question-mark';
import Eye from 'lucide-react-native/icons/eye';
import FileText from 'lucide-react-native/icons/file-text';
import Globe from 'lucide-react-native/icons/globe';
import Info from 'lucide-react-native/icons/info';
import Laptop from 'lucide-react-native/icons/laptop';
import Lock from 'lucide-react-native/icons/lock';
import Mail from 'lucide-react-native/icons/mail';
import Moon from 'lucide-react-native/icons/moon';
import Phone from 'lucide-react-native/icons/phone';
import Smartphone from 'lucide-react-native/icons/smartphone';
import Sun from 'lucide-react-native/icons/sun';
import Volume2 from 'lucide-react-native/icons/volume-2';
import { openRoute } from '@/common/openRoute';
import { SUPPORT_EMAIL, SUPPORT_PHONE } from '@/common/support';
import { dial, mail } from '@/core/links';
import { type AppPreferences, useAppPreferences, usePushSwitch, useSoundSwitch } from '@/core/preferences';
import { useTexts } from '@/core/translations';
import { inBrowser } from '@/platform/browser';
import { appVersion, openSettings } from '@/platform/device';
import { runtimeVersion } from '@/platform/updates';
import type { Icon } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { IconSquare, type RowData } from '@/ui/IconRows';
import { Section } from '@/ui/Section';
import { toast } from '@/ui/toast';
import { Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { SETTINGS_SECTIONS } from './sections';

export function Notifications() {
  const texts = useTexts();
  const { preferences, updatePreferences } = useAppPreferences();
  // Push and sound have handlers of their own, while the three topics are written straight to the
  // preferences.
  const requestNotifications = usePushSwitch();
  const setSound = useSoundSwitch();
  // Builds a switch row for one preference. The same `name` reads the value and writes it, so a
  // row can't show one preference and change another.
  const toggle = (
    name: 'sound' | 'announcements' | 'academic' | 'fees',
    icon: Icon,
    title: string,
    description: string,
  ) => ({
    icon,
    title,
    description,
    value: preferences[name],
    // Passes on just the one field, as `{ fees: false }` when the fees row is turned off.
    // TypeScript checks a computed key like this only loosely, so the list of allowed names above
    // is what keeps a wrong one out.
    onChange: (on: boolean) => updatePreferences({ [name]: on }),
  });
  return (
    <>
      <Section
        small
        title={texts.delivery}
        rows={[
          {
            icon: BellRing,
            title: texts.pushNotifications,
            description: texts.pushDescription,
            value: preferences.push,
            onChange: requestNotifications,
          },
          { ...toggle('sound', Volume2, texts.sound, texts.soundDescription), onChange: setSound },
        ]}
      />
      <Section
        small
        title={texts.notifyAbout}
        rows={[
          toggle('announcements', Bell, texts.announcements, 'Notices and school updates'),
          toggle('academic', BookOpen, texts.academicActivity, 'Homework, exams, and results'),
          toggle('fees', FileText, texts.feesPayments, 'Due dates and receipts'),
        ]}
      />
    </>
  );
}

export function Appearance() {
  const texts = useTexts();
  const { preferences, updatePreferences } = useAppPreferences();
  // Builds one of the three theme rows. Exactly the row whose value equals the stored preference
  // is selected, so 'system' stays selected whether the device is light or dark at the time.
  const choice = (appearance: AppPreferences['appearance'], icon: Icon, title: string) => ({
    icon,
    title,
    selected: preferences.appearance === appearance,
    // Stores the choice itself, including 'system', and not the scheme that it leads to.
    onPress: () => updatePreferences({ appearance }),
  });
  return (
    <Section
      small
      title={texts.theme}
      rows={[
        choice('system', Laptop, texts.systemTheme),
        choice('light', Sun, texts.light),
        choice('dark', Moon, texts.dark),
      ]}
    />
  );
}

export function Language() {
  const texts = useTexts();
  const { preferences, updatePreferences } = useAppPreferences();
  // Works like the choice of a theme: the code, 'en' or 'ne', is compared with the preference and
  // stored on a press. The titles come from the texts, so they can change along with the language.
  const choice = (language: AppPreferences['language'], title: string) => ({
    icon: Globe,
    title,
    selected: preferences.language === language,
    onPress: () => updatePreferences({ language }),
  });
  return <Section small title={texts.appLanguage} rows={[choice('en', texts.english), choice('ne', texts.nepali)]} />;
}

/**
 * Shared by the privacy and about pages, so both lead to the same screen. The title is passed in
 * because the texts come from a hook, which can't be called out here.
 */
const privacyPolicy = (title: string): RowData => ({
  icon: FileText,
  title,
  onPress: () => openRoute('/(mainScreen)/privacyPolicy'),
});

/**
 * Stands in for `openSettings` in a browser, where the row can only tell the person where to look.
 */
const pointAtAddress = () => toast('success', 'Your browser keeps the permissions beside the address of this page.');

/**
 * Rows without an `onPress` are there to be read; the two under 'Your data' can be pressed.
 * `inBrowser` picks the handler for the permissions at each render.
 */
export function Privacy() {
  const texts = useTexts();
  return (
    <>
      <Section
        small
        title="Account protection"
        rows={[
          {
            icon: Lock,
            title: 'Password protected',
            description: 'Your password is encrypted and never displayed.',
          },
          { icon: Smartphone, title: 'Device sessions', description: 'Sign out when using a shared device.' },
        ]}
      />
      <Section
        small
        title="Your data"
        rows={[
          { icon: Eye, title: texts.devicePermissions, onPress: inBrowser ? pointAtAddress : openSettings },
          privacyPolicy(texts.privacyPolicy),
        ]}
      />
    </>
  );
}

/**
 * The questions are plain rows whose answer is the description. In the contact rows the constant
 * that is shown is also the one that is dialled or written to, so the two can't drift apart.
 */
export function Help() {
  const texts = useTexts();
  return (
    <>
      <Section
        small
        title={texts.commonQuestions}
        rows={[
          {
            icon: HelpCircle,
            title: 'I cannot sign in',
            description: 'Check your school ID and password, then ask the school administrator to verify your account.',
          },
          {
            icon: Bell,
            title: 'Notifications are missing',
            description: 'Open device permissions and make sure notifications are allowed.',
          },
          {
            icon: BookOpen,
            title: 'Data looks outdated',
            description: 'Pull down to refresh the page and confirm you selected the correct academic year.',
          },
        ]}
      />
      <Section
        small
        title={texts.contact}
        rows={[
          { icon: Phone, title: `${texts.callSupport} · ${SUPPORT_PHONE}`, onPress: () => dial(SUPPORT_PHONE) },
          {
            icon: Mail,
            title: SUPPORT_EMAIL,
            onPress: () => mail(SUPPORT_EMAIL, 'Kelvra School Support'),
          },
        ]}
      />
    </>
  );
}

/**
 * The two fallbacks differ: `??` puts '1.0.0' only in place of a null or undefined app version,
 * while `||` shows 'Production' for an empty runtime version too.
 */
export function About() {
  const texts = useTexts();
  // Taken from the section table, so the large picture here matches the one at the top of the
  // page.
  const { icon, tone } = SETTINGS_SECTIONS.about;
  return (
    <>
      <Card framed style={{ alignItems: 'center', padding: Spacing.xl }}>
        <IconSquare icon={icon} tone={tone} size={64} />
        <Words size="xl" bold>
          Kelvra School
        </Words>
        <Words quiet>{`Version ${appVersion ?? '1.0.0'}`}</Words>
        <Words quiet centred style={{ lineHeight: 22, maxWidth: 300 }}>
          {texts.aboutCopy}
        </Words>
      </Card>
      <Section
        small
        title={texts.information}
        rows={[
          privacyPolicy(texts.privacyPolicy),
          { icon: Info, title: 'Build', description: runtimeVersion || 'Production' },
        ]}
      />
    </>
  );
}
