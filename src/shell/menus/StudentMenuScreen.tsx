/*
 * Shows a student's menu: a card with the student's record, tiles for school features, account
 * rows and the sign-out. The record decides which of three views appears: a waiting view, an error
 * view with a retry, or the menu itself. A student without a record still gets the menu, with a
 * plainer card. The tiles are sorted by the services of the school, apart from the record.
 */
import BarChart from 'lucide-react-native/icons/bar-chart-2';
import BookOpen from 'lucide-react-native/icons/book-open';
import BookOpenCheck from 'lucide-react-native/icons/book-open-check';
import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import Coffee from 'lucide-react-native/icons/coffee';
import Key from 'lucide-react-native/icons/key';
import Shield from 'lucide-react-native/icons/shield';
import User from 'lucide-react-native/icons/user';
import Users from 'lucide-react-native/icons/users';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { GradientCard } from '@/common/people/identity';
import { useStudentRecord } from '@/common/people/records';
import { classLabel, fullName } from '@/common/words';
import { Waiting } from '@/data/ask';
import { ErrorScreen } from '@/ui/ErrorScreen';
import { IconWords } from '@/ui/IconWords';
import { Pill } from '@/ui/Pill';
import { Section } from '@/ui/Section';
import { firstText, initials, joinParts } from '@/ui/text';
import { Colors, Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { TAB_BAR_HEIGHT } from '../AppTabBar';
import { TileGrid } from '../home/HomeQuickAccessSection';
import { alwaysVisibleLast, tile, useVisibleTiles } from '../home/visibleTiles';
import { MenuScreen, menuRow, SignOut } from './MenuScreen';

/**
 * Keeps a tile on display even if the school's services don't name it; such tiles only move behind
 * the ones that are named.
 */
const always = { alwaysVisible: true };

/**
 * The fourth argument is matched with the names of the school's services. If these hold only the
 * library and 'VORTANIS-lunch_2', the order is Library, Lunch, then the other four as they stand
 * here.
 */
export const studentMenuTiles = [
  tile(BookOpen, 'Curriculum', '/(mainScreen)/curriculum', 'VORTANIS-curriculum', 'sky', always),
  tile(BarChart, 'Results', '/(mainScreen)/result', 'VORTANIS-results', 'indigo', always),
  tile(Users, 'Attendance', '/(mainScreen)/attendance', 'VORTANIS-attendance', 'emerald', always),
  tile(BookOpenCheck, 'Library', '/(mainScreen)/library', 'VORTANIS-library', 'violet', always),
  tile(Coffee, 'Lunch', '/(mainScreen)/lunch', 'VORTANIS-lunch', 'amber', always),
  tile(ClipboardList, 'Assignments', '/(mainScreen)/assignments', 'VORTANIS-classroom-assignments', 'indigo', always),
];

/**
 * A tone is either a name such as 'amber' or a pair of background and icon colour. The first row
 * has none, so MenuScreen gives it the colours of the screen.
 */
export const studentMenu = [
  menuRow(User, 'My Profile', 'Personal & academic details', '/(mainScreen)/profile'),
  menuRow(Key, 'Change Password', 'Update your account password', '/(mainScreen)/changePassword', 'amber'),
  menuRow(Shield, 'Privacy Policy', 'How we collect and use your data', '/(mainScreen)/privacyPolicy', [
    Colors.infoLight,
    Tones.blue.icon,
  ]),
];

export function StudentMenuScreen() {
  const { bottom } = useSafeAreaInsets();
  const { record, error, loading, refetch } = useStudentRecord();
  // This hook has to run before the early returns below, since React needs the same hooks in the
  // same order on every render.
  const tiles = useVisibleTiles(studentMenuTiles, alwaysVisibleLast);
  // Waiting comes before the error, so a retry that reports loading shows as waiting. Once there
  // is a record, neither check applies, and a reload leaves the menu in place.
  if (!record && loading) return <Waiting />;
  // This view isn't built on MenuScreen, so it leaves room for the tab bar and the bottom inset
  // itself.
  if (!record && error)
    return (
      <View
        style={{ flex: 1, paddingHorizontal: Spacing.base, paddingBottom: TAB_BAR_HEIGHT + bottom + Spacing['2xl'] }}
      >
        <ErrorScreen onRetry={refetch} />
        {/* People can sign out even if the record could not be loaded. */}
        <SignOut label="Sign Out" />
      </View>
    );

  // The school may not have the record of somebody who has just registered.
  const name = fullName(record ?? {});
  // Used twice: in the line of the card, where a missing number is left out, and in the strip,
  // where it becomes a dash. With only class '8' known, the line is "Class 8" and the strip reads
  // 8, —, —.
  const roll = record?.studentRollNumber;
  const card = (
    <GradientCard
      initials={initials(name, { fallback: 'S' })}
      name={firstText(name, 'Student')}
      line={joinParts([classLabel(record?.class), record?.sectionName, roll && `Roll ${roll}`], ' · ')}
    >
      {record?.studentGeneratedId ? (
        <Pill text={`ID · ${record.studentGeneratedId}`} colors={['rgba(15, 23, 42, 0.25)', Colors.textOnPrimary]} />
      ) : null}
      {record ? (
        <View style={strip}>
          <Value label="Class" value={record.class} />
          <Value label="Section" value={record.sectionName} />
          <Value label="Roll No." value={roll} />
        </View>
      ) : null}
    </GradientCard>
  );
  return (
    <MenuScreen
      card={card}
      title="Account"
      rows={studentMenu}
      footer={
        <>
          <View style={{ alignItems: 'center' }}>
            <IconWords icon={Shield} size="sm" quiet>
              Kelvra School · v2.3.2 · Student Portal
            </IconWords>
          </View>
          <SignOut label="Sign Out" />
        </>
      }
    >
      <Section small title="Quick Access">
        <TileGrid tiles={tiles} />
      </Section>
    </MenuScreen>
  );
}

/** A value with its label below. It is as wide as its text, since a section may have a long name beside a short class. */
const Value = ({ label, value }: { label: string; value: string | number | null | undefined }) => (
  <View style={{ flexGrow: 1, flexShrink: 1, alignItems: 'center' }}>
    <Words size="lg" bold centred lines={2} color={Colors.textOnPrimary}>
      {value || '—'}
    </Words>
    <Words size="xs" color={Colors.textOnPrimary}>
      {label}
    </Words>
  </View>
);

/**
 * Declared below the component that uses it, which works because the component reads it only when
 * it renders. `as const` keeps 'row' and 'stretch' as literal types, which the style of a View
 * demands.
 */
const strip = {
  alignSelf: 'stretch',
  flexDirection: 'row',
  gap: Spacing.sm,
  marginTop: Spacing.sm,
  paddingTop: Spacing.md,
  borderTopWidth: 1,
  borderColor: 'rgba(255, 255, 255, 0.3)',
} as const;
