import MapPin from 'lucide-react-native/icons/map-pin';
import Phone from 'lucide-react-native/icons/phone';
import { useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { GET_MANAGEMENT_SCHOOL_DETAILS } from '@/common/documents';
import { type UserRecord, useAuth } from '@/core/auth';
import { dial, findOnMap } from '@/core/links';
import { colorsNamed } from '@/core/roles';
import { useAsk } from '@/data/ask';
import { GET_PUBLIC_LANDING_DATA } from '@/signin/documents';
import { textsOf } from '@/signin/landingData';
import { type Icon, IconButton } from '@/ui/Button';
import { Line } from '@/ui/Card';
import { Logo } from '@/ui/Logo';
import { ScreenColors } from '@/ui/palette';
import { firstText, joinParts } from '@/ui/text';
import { Colors, RoleColors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { FeatureSearch } from './FeatureSearch';
import { getFeatureCatalog } from './featureCatalog';

type Name = string | null;
/** The signed-in user, with fields that only some schools' servers send. */
export type SchoolUser = UserRecord & {
  schoolLogo?: Name;
  school?: { name?: Name; schoolLogo?: Name; schoolPhone?: Name; schoolAddress?: Name } | null;
};

/** The name, logo and contacts of the signed-in user's school. Any of three answers may have them. */
function useSchool() {
  const user = useAuth().userDetails as SchoolUser | null;
  const schoolId = user?.schoolId ?? '';
  const { data: known } = useAsk({ query: GET_MANAGEMENT_SCHOOL_DETAILS, skip: !schoolId, steady: true });
  const { data: open } = useAsk({
    query: GET_PUBLIC_LANDING_DATA,
    variables: { schoolId },
    skip: !schoolId,
    fetchPolicy: 'cache-first',
    steady: true,
  });
  const details = known?.getSchoolDetails.data;
  const texts = textsOf(open?.getPublicLandingData.appDetails);
  return {
    role: user?.role,
    name: firstText(details?.schoolName, user?.schoolName, user?.school?.name, texts.schoolName, 'Kelvra School'),
    logo: firstText(details?.schoolLogo, user?.schoolLogo, user?.school?.schoolLogo, texts.logoUrl),
    phone: firstText(details?.schoolPhone, user?.school?.schoolPhone, texts.footerPhone),
    address: firstText(
      details?.schoolCompleteAddress,
      joinParts([details?.schoolCity, details?.schoolState], ', '),
      user?.school?.schoolAddress,
      texts.footerAddress,
    ),
  };
}

/** The first row above every role's tabs: the school, a search for features, and buttons to call and to find the school. */
export function SchoolIdentityHeader() {
  const { role, name, logo, phone, address } = useSchool();
  const { top } = useSafeAreaInsets();
  const { fontScale } = useWindowDimensions();
  const colors = RoleColors[colorsNamed(role)];
  const link = (label: string, icon: Icon, open: () => unknown) => (
    <IconButton
      label={label}
      icon={icon}
      size={16}
      color={colors.primary}
      onPress={open}
      style={{ minWidth: ROUND, minHeight: ROUND, borderRadius: ROUND / 2, backgroundColor: colors.light }}
    />
  );
  return (
    <View
      style={{
        minHeight: 38,
        flexDirection: 'row',
        alignItems: 'center',
        gap: Spacing.sm,
        paddingTop: top + 5,
        paddingBottom: 5,
        paddingHorizontal: Spacing.base,
        borderBottomWidth: 1,
        borderColor: Colors.border,
        backgroundColor: Colors.surface,
      }}
    >
      <Logo uri={logo} name={`${name} logo`} size={28} />
      {/* Keeps room for two lines of the name, so that nothing moves when the school's name comes late. */}
      <View style={{ flex: 1, minHeight: 2 * LINE * fontScale, justifyContent: 'center' }}>
        <Words heading="page" bold lines={2} style={{ lineHeight: LINE }}>
          {name}
        </Words>
      </View>
      <ScreenColors value={colors}>
        <FeatureSearch compact items={getFeatureCatalog(role)} />
      </ScreenColors>
      <Line style={{ minWidth: 2 * ROUND + Spacing.sm, justifyContent: 'flex-end' }}>
        {/* The server hides a number from some users by writing x in place of digits. Nobody can call that. */}
        {phone && !/x/i.test(phone) ? link(`Call ${name}`, Phone, () => dial(phone)) : null}
        {address ? link(`Open ${name} in maps`, MapPin, () => findOnMap(address)) : null}
      </Line>
    </View>
  );
}

const ROUND = 30;
const LINE = 17;
