/*
 * Shows the management's home: a header with sign-out, the school's contact details, three counts
 * and the tiles. Four requests run side by side. The school's details fill the header and the
 * contact card and can also settle the number of principals, while the other three fill the
 * counts. Failures are gathered into one note, whose retry repeats just the requests that failed,
 * so numbers that did arrive stay in place.
 */
import { StatusBar } from 'expo-status-bar';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import Crown from 'lucide-react-native/icons/crown';
import LogOut from 'lucide-react-native/icons/log-out';
import Mail from 'lucide-react-native/icons/mail';
import Phone from 'lucide-react-native/icons/phone';
import School from 'lucide-react-native/icons/school';
import UserCog from 'lucide-react-native/icons/user-cog';
import Users from 'lucide-react-native/icons/users';
import { ActivityIndicator, View } from 'react-native';
import {
  GET_MANAGEMENT_PRINCIPAL_DETAILS,
  GET_MANAGEMENT_SCHOOL_DETAILS,
  GET_MANAGEMENT_STAFF_LIST,
  GET_MANAGEMENT_TEACHER_LIST,
} from '@/common/documents';
import { GlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { openRoute } from '@/common/openRoute';
import { RoleGradient } from '@/common/RoleGradient';
import { useAuth } from '@/core/auth';
import { explain, useAsk } from '@/data/ask';
import { heardAs } from '@/platform/heard';
import { type Icon, IconButton } from '@/ui/Button';
import { Card, Line } from '@/ui/Card';
import { IconSquare } from '@/ui/IconRows';
import { Note } from '@/ui/Note';
import { Page } from '@/ui/Page';
import { Section } from '@/ui/Section';
import { Colors, Radius, RoleColors, Spacing, type Tone, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { UntilTilesKnown } from './HomeQuickAccessSection';
import { MANAGEMENT_HOME_TILES } from './tiles/management';
import { type HomeTile, useVisibleTiles } from './visibleTiles';

const { primary: COLOR, gradient: GRADIENT } = RoleColors.Management;
/** Variables for the smallest page: only the total count is needed, and every page has it. */
const SMALLEST_PAGE = { page: 1, limit: 1 };

export function ManagementHomeScreen() {
  const { userDetails, logout } = useAuth();
  // The header over the tabs asks for the school's details too, and keeps them fresh.
  const details = useAsk({ query: GET_MANAGEMENT_SCHOOL_DETAILS, fetchPolicy: 'cache-first' });
  const teachers = useAsk({ query: GET_MANAGEMENT_TEACHER_LIST, variables: SMALLEST_PAGE });
  const staff = useAsk({ query: GET_MANAGEMENT_STAFF_LIST, variables: SMALLEST_PAGE });
  const principals = useAsk({ query: GET_MANAGEMENT_PRINCIPAL_DETAILS });
  const tiles = useVisibleTiles(MANAGEMENT_HOME_TILES);

  // Null or undefined until the details have arrived, and possibly after that, so each use below
  // checks it first.
  const school = details.data?.getSchoolDetails.data;
  // True only for a first load. During a reload the details from before stay on the screen,
  // without a spinner.
  const waiting = details.loading && !details.data;
  // The order matters for the note, which explains only the first failure in this list.
  const asked = [details, teachers, staff, principals];
  // The three counts share one spinner state, so they appear together once none of them is on its
  // first load. The details are left out, because the header and the contact card show their own
  // spinners.
  const loading = asked.some((one) => one !== details && one.loading && !one.data);
  // Counts a failed reload too, though the numbers from before are still shown.
  const lost = asked.filter(({ failed, error, loading }) => failed || (error && !loading));
  // Stays undefined without an answer, and is 0 if the total is null or no number. A named
  // principal then turns either into 1. With a total of 0 and a name the card shows 1, with
  // neither an answer nor a name it shows a dash, and a total of 2 stays 2.
  let principalCount = principals.data && (Number(principals.data.getAllPrincipals.totalCount) || 0);
  // Some schools name a principal who has no account. That counts as one.
  if (!principalCount && school?.principalName) principalCount = 1;
  // A value is undefined without an answer and 0 when the answer holds no total, so "not known"
  // and "none" look different. The route serves as the key of the card as well, so it must differ
  // between entries.
  const counts = [
    {
      label: 'Teachers',
      value: teachers.data && Number(teachers.data.getAllTeachers.totalCount ?? 0),
      icon: Users,
      tone: 'indigo',
      route: '/(managementScreen)/teacherList',
    },
    {
      label: 'Staff',
      value: staff.data && Number(staff.data.getAllStaffs.totalStaffs ?? 0),
      icon: UserCog,
      tone: 'teal',
      route: '/(managementScreen)/staffList',
    },
    {
      label: 'Principal',
      value: principalCount,
      icon: Crown,
      tone: 'red',
      route: '/(managementScreen)/principalDetails',
    },
  ] as const;

  // The page has no padding of its own, so that the coloured header reaches the edges, and the
  // view below the header adds it instead. The waiting card is as high as three contact rows with
  // their padding, so a school with both email and phone doesn't move the counts when it arrives.
  // If staff and principals both fail, the note explains the staff's error, and its button loads
  // both again.
  return (
    <Page padded={false} reload={<GlobalRefreshControl color={COLOR} />}>
      <StatusBar style="dark" />
      <Header
        name={userDetails?.name || 'Management'}
        school={school?.schoolName}
        loading={waiting}
        onSignOut={logout}
      />
      <View style={{ gap: Spacing.xl, padding: Spacing.base }}>
        {waiting ? (
          <Card style={{ height: 3 * CONTACT + 2 * Spacing.sm, justifyContent: 'center' }}>
            <ActivityIndicator size="small" color={COLOR} />
          </Card>
        ) : school ? (
          <Card style={{ gap: 0, paddingVertical: Spacing.sm }}>
            <Contact icon={School} label="School" text={school.schoolName} />
            {school.schoolEmail ? <Contact icon={Mail} label="Email" text={school.schoolEmail} /> : null}
            {school.schoolPhone ? <Contact icon={Phone} label="Phone" text={school.schoolPhone} /> : null}
          </Card>
        ) : null}
        <View style={{ flexDirection: 'row', gap: Spacing.sm }}>
          {counts.map(({ route, ...count }) => (
            <CountCard key={route} {...count} loading={loading} onPress={() => openRoute(route)} />
          ))}
        </View>
        {lost[0] ? (
          <Note text={explain(lost[0].error)} onRetry={() => Promise.all(lost.map(({ refetch }) => refetch()))} />
        ) : null}
        <Section title="Quick Access">
          <UntilTilesKnown>
            <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: Spacing.sm }}>
              {tiles.map((tile) => (
                <TileCard key={tile.route} tile={tile} />
              ))}
            </View>
          </UntilTilesKnown>
        </Section>
      </View>
    </Page>
  );
}

/**
 * The result of onSignOut is ignored, so an asynchronous function fits too.
 */
type HeaderProps = { name: string; school: string | null | undefined; loading: boolean; onSignOut: () => unknown };

/**
 * The two circles come before the texts, so they are drawn behind them, and their negative offsets
 * push them partly over the edges. The line below the name is a spinner, the school or nothing, as
 * a failed request leaves no school to name.
 */
const Header = ({ name, school, loading, onSignOut }: HeaderProps) => (
  <RoleGradient
    colors={GRADIENT}
    style={{ gap: Spacing.xs, borderBottomLeftRadius: Radius['2xl'], borderBottomRightRadius: Radius['2xl'] }}
  >
    <View style={{ ...circle, top: -70, right: -40 }} />
    <View style={{ ...circle, bottom: -90, left: -50 }} />
    <Line apart>
      <Words color={Colors.textOnPrimary}>Welcome back,</Words>
      <IconButton
        label="Sign Out"
        icon={LogOut}
        size={20}
        color={Colors.textOnPrimary}
        onPress={onSignOut}
        style={{ minWidth: 40, minHeight: 40, borderRadius: Radius.md, backgroundColor: 'rgba(255, 255, 255, 0.2)' }}
      />
    </Line>
    <Words heading size="2xl" bold lines={2} color={Colors.textOnPrimary}>
      {name}
    </Words>
    {loading ? (
      <ActivityIndicator
        aria-label="Loading the school"
        size="small"
        color={Colors.textOnPrimary}
        style={{ alignSelf: 'flex-start' }}
      />
    ) : school ? (
      <Words color={Colors.textOnPrimary} style={{ lineHeight: 20 }}>
        {school}
      </Words>
    ) : null}
  </RoleGradient>
);

/**
 * The radius is half the side, which makes the square round. The constant assertion keeps the
 * position a literal, as the style type demands.
 */
const circle = {
  position: 'absolute',
  width: 160,
  height: 160,
  borderRadius: 80,
  backgroundColor: 'rgba(255, 255, 255, 0.08)',
} as const;

/**
 * The least height of a contact row. The waiting card is measured with it too, so both change
 * together.
 */
const CONTACT = 40;

/**
 * The row is a single element for screen readers, which read the label and the text together. The
 * least width of the label lets the texts of all rows start at the same place.
 */
const Contact = ({ icon: Picture, label, text }: { icon: Icon; label: string; text: string | null }) => (
  <View accessible>
    <Line gap="md" style={{ minHeight: CONTACT }}>
      <Picture size={18} color={COLOR} />
      <Words size="sm" quiet style={{ minWidth: 52 }}>
        {label}
      </Words>
      <Words strong lines={1} style={{ flex: 1 }}>
        {text}
      </Words>
    </Line>
  </View>
);

type CountCardProps = {
  icon: Icon;
  label: string;
  /** Undefined when the number could not be loaded. */
  value: number | undefined;
  /**
   * Takes precedence over the value: while it is true the number is neither shown nor spoken, even
   * if it is known.
   */
  loading: boolean;
  tone: Tone;
  onPress: () => void;
};

/**
 * A screen reader hears "Teachers: 12", only "Teachers" while loading, and "Teachers: unknown"
 * without a number. A count of 0 is shown as 0, since only a missing value becomes a dash. The
 * spinner is as high as the line of the number, 32, so the card keeps its height when the number
 * comes.
 */
export const CountCard = ({ icon, label, value, loading, tone, onPress }: CountCardProps) => (
  <Card
    {...heardAs(loading ? label : `${label}: ${value ?? 'unknown'}`)}
    onPress={onPress}
    style={{ flex: 1, alignItems: 'center', gap: Spacing.xs, padding: Spacing.md }}
  >
    <IconSquare icon={icon} tone={tone} />
    {loading ? (
      <ActivityIndicator size="small" color={Tones[tone].icon} style={{ height: 32 }} />
    ) : (
      <Words size="2xl" bold color={Tones[tone].icon} style={{ lineHeight: 32 }}>
        {value ?? '—'}
      </Words>
    )}
    <Words size="sm" quiet lines={1}>
      {label}
    </Words>
  </Card>
);

/** A tile that takes a third of the row. In a shorter last row the tiles are wider. */
const TileCard = ({ tile: { icon, label, tone, route } }: { tile: HomeTile }) => (
  <Card
    aria-label={label.replace('\n', ' ')}
    onPress={() => openRoute(route)}
    style={{ flexGrow: 1, flexBasis: '30%', alignItems: 'center', padding: Spacing.md }}
  >
    <IconSquare icon={icon} tone={tone} size={48} />
    <Words size="sm" strong centred lines={2}>
      {label}
    </Words>
    <ChevronRight size={14} color={Colors.textTertiary} />
  </Card>
);
