import { StatusBar } from 'expo-status-bar';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import Crown from 'lucide-react-native/icons/crown';
import LogOut from 'lucide-react-native/icons/log-out';
import Mail from 'lucide-react-native/icons/mail';
import Phone from 'lucide-react-native/icons/phone';
import School from 'lucide-react-native/icons/school';
import UserCog from 'lucide-react-native/icons/user-cog';
import Users from 'lucide-react-native/icons/users';
import { ActivityIndicator, Pressable, ScrollView, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useAuth } from '@/core/auth';
import { type Icon, IconButton } from '@/ui/Button';
import { useAsk } from '@/ui/data';
import { IconSquare } from '@/ui/rows';
import { Colors, FontSize, FontWeight, Radius, RoleColors, Spacing } from '@/ui/tokens';
import {
  GET_MANAGEMENT_PRINCIPAL_DETAILS,
  GET_MANAGEMENT_SCHOOL_DETAILS,
  GET_MANAGEMENT_STAFF_LIST,
  GET_MANAGEMENT_TEACHER_LIST,
} from '../documents';
import { GlobalRefreshControl } from '../GlobalRefreshControl';
import { openRoute } from '../openRoute';
import { RoleGradient } from './HomeHero';
import { HOME_TONES, type HomeTile, useVisibleTiles } from './homeTile';
import { card, Section, ToneIcon } from './sections';
import { MANAGEMENT_HOME_TILES } from './tiles/management';

const { primary: COLOR, gradient: GRADIENT } = RoleColors.Management;
/** The counts come with any page, so the smallest will do. */
const ONE = { page: 1, limit: 1 };

export function ManagementHomeScreen() {
  const { userDetails, logout } = useAuth();
  const { bottom } = useSafeAreaInsets();
  // The header over the tabs asks for the school's details too, and keeps them fresh.
  const details = useAsk({ query: GET_MANAGEMENT_SCHOOL_DETAILS, fetchPolicy: 'cache-first' });
  const teachers = useAsk({ query: GET_MANAGEMENT_TEACHER_LIST, variables: ONE });
  const staff = useAsk({ query: GET_MANAGEMENT_STAFF_LIST, variables: ONE });
  const principals = useAsk({ query: GET_MANAGEMENT_PRINCIPAL_DETAILS });
  const tiles = useVisibleTiles(MANAGEMENT_HOME_TILES);

  const school = details.data?.getSchoolDetails?.data;
  const loading = [teachers, staff, principals].some((asked) => asked.loading && !asked.data);
  const counts = [
    {
      label: 'Teachers',
      value: teachers.data && Number(teachers.data.getAllTeachers?.totalCount ?? 0),
      icon: Users,
      tone: HOME_TONES.indigo,
      route: '(managementScreen)/teacherList',
    },
    {
      label: 'Staff',
      value: staff.data && Number(staff.data.getAllStaffs?.totalStaffs ?? 0),
      icon: UserCog,
      tone: HOME_TONES.teal,
      route: '(managementScreen)/staffList',
    },
    {
      label: 'Principal',
      // Some schools name their principal without giving an account.
      value:
        Number(principals.data?.getAllPrincipals?.totalCount ?? 0) ||
        (school?.principalName ? 1 : principals.data && 0),
      icon: Crown,
      tone: HOME_TONES.red,
      route: '(managementScreen)/principalDetails',
    },
  ] as const;

  return (
    <ScrollView
      refreshControl={<GlobalRefreshControl color={COLOR} />}
      style={{ flex: 1, backgroundColor: Colors.background }}
      contentContainerStyle={{ paddingBottom: 100 + bottom }}
    >
      <StatusBar style="dark" />
      <Header
        name={userDetails?.name || 'Management'}
        school={school?.schoolName}
        loading={details.loading && !details.data}
        onSignOut={logout}
      />
      <View style={{ gap: Spacing.xl, padding: Spacing.base }}>
        {school ? (
          <View style={{ ...card, paddingHorizontal: Spacing.base, paddingVertical: Spacing.sm }}>
            <Contact icon={School} label="School" text={school.schoolName} />
            {school.schoolEmail ? <Contact icon={Mail} label="Email" text={school.schoolEmail} /> : null}
            {school.schoolPhone ? <Contact icon={Phone} label="Phone" text={school.schoolPhone} /> : null}
          </View>
        ) : null}
        <View style={{ flexDirection: 'row', gap: Spacing.sm }}>
          {counts.map(({ route, ...count }) => (
            <CountCard key={route} {...count} loading={loading} onPress={() => openRoute(route)} />
          ))}
        </View>
        <Section title="Quick Access">
          <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: Spacing.sm }}>
            {tiles.map((tile) => (
              <TileCard key={tile.route} tile={tile} />
            ))}
          </View>
        </Section>
      </View>
    </ScrollView>
  );
}

type HeaderProps = { name: string; school: string | null | undefined; loading: boolean; onSignOut: () => unknown };

const Header = ({ name, school, loading, onSignOut }: HeaderProps) => (
  <RoleGradient
    colors={GRADIENT}
    style={{ gap: Spacing.xs, borderBottomLeftRadius: Radius['2xl'], borderBottomRightRadius: Radius['2xl'] }}
  >
    <View style={{ ...circle, top: -70, right: -40 }} />
    <View style={{ ...circle, bottom: -90, left: -50 }} />
    <View style={{ flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' }}>
      <Text style={{ fontSize: FontSize.base, color: Colors.textOnPrimary }}>Welcome back,</Text>
      <IconButton
        label="Sign Out"
        icon={LogOut}
        size={20}
        color={Colors.textOnPrimary}
        onPress={onSignOut}
        style={{ minWidth: 40, minHeight: 40, borderRadius: Radius.md, backgroundColor: 'rgba(255, 255, 255, 0.2)' }}
      />
    </View>
    <Text
      role="heading"
      numberOfLines={1}
      style={{ fontSize: FontSize['2xl'], fontWeight: FontWeight.extraBold, color: Colors.textOnPrimary }}
    >
      {name}
    </Text>
    {loading ? (
      <ActivityIndicator
        aria-label="Loading the school"
        size="small"
        color={Colors.textOnPrimary}
        style={{ alignSelf: 'flex-start' }}
      />
    ) : school ? (
      <Text style={{ fontSize: FontSize.base, color: Colors.textOnPrimary }}>{school}</Text>
    ) : null}
  </RoleGradient>
);

const circle = {
  position: 'absolute',
  width: 160,
  height: 160,
  borderRadius: 80,
  backgroundColor: 'rgba(255, 255, 255, 0.08)',
} as const;

const Contact = ({ icon: Picture, label, text }: { icon: Icon; label: string; text: string | null }) => (
  <View accessible style={{ flexDirection: 'row', alignItems: 'center', gap: Spacing.md, minHeight: 40 }}>
    <Picture size={18} color={COLOR} />
    <Text style={{ minWidth: 52, fontSize: FontSize.sm, color: Colors.textSecondary }}>{label}</Text>
    <Text
      numberOfLines={1}
      style={{ flex: 1, fontSize: FontSize.base, fontWeight: FontWeight.semibold, color: Colors.text }}
    >
      {text}
    </Text>
  </View>
);

type CountCardProps = {
  icon: Icon;
  label: string;
  /** Nothing when it could not be loaded. */
  value: number | undefined;
  loading: boolean;
  tone: { bg: string; icon: string };
  onPress: () => void;
};

export const CountCard = ({ icon, label, value, loading, tone, onPress }: CountCardProps) => (
  <Pressable
    role="button"
    aria-label={loading ? label : `${label}: ${value ?? 'unknown'}`}
    onPress={onPress}
    style={({ pressed }) => ({
      ...card,
      flex: 1,
      alignItems: 'center',
      gap: Spacing.xs,
      padding: Spacing.md,
      opacity: pressed ? 0.7 : 1,
    })}
  >
    <IconSquare icon={icon} tone={[tone.bg, tone.icon]} size={36} />
    {loading ? (
      <ActivityIndicator size="small" color={tone.icon} style={{ height: 32 }} />
    ) : (
      <Text
        style={{
          fontSize: FontSize['2xl'],
          lineHeight: 32,
          fontWeight: FontWeight.extraBold,
          color: tone.icon,
        }}
      >
        {value ?? '—'}
      </Text>
    )}
    <Text numberOfLines={1} style={{ fontSize: FontSize.sm, color: Colors.textSecondary }}>
      {label}
    </Text>
  </Pressable>
);

/** Three to a row; those of a shorter last row stretch. */
const TileCard = ({ tile: { icon, label, tone, route } }: { tile: HomeTile }) => (
  <Pressable
    role="button"
    aria-label={label.replace('\n', ' ')}
    onPress={() => openRoute(route)}
    style={({ pressed }) => ({
      ...card,
      flexGrow: 1,
      flexBasis: '30%',
      alignItems: 'center',
      gap: Spacing.sm,
      padding: Spacing.md,
      opacity: pressed ? 0.7 : 1,
    })}
  >
    <ToneIcon icon={icon} tone={tone} size={48} />
    <Text
      numberOfLines={2}
      style={{ fontSize: FontSize.sm, fontWeight: FontWeight.semibold, textAlign: 'center', color: Colors.text }}
    >
      {label}
    </Text>
    <ChevronRight size={14} color={Colors.textTertiary} />
  </Pressable>
);
