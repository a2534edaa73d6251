import Zap from 'lucide-react-native/icons/zap';
import { GET_STUDENT_NOTIFICATION } from '@/api/shared';
import { ShiftAttendanceCard } from '@/common/day/ShiftAttendanceCard';
import { HomeStatCard, StatRow } from '@/common/HomeStatCard';
import { schoolName } from '@/common/schoolName';
import { WaitingCard } from '@/common/WaitingCard';
import { useAuth } from '@/core/auth';
import { isAdministrator } from '@/core/roles';
import { figure, useAsk } from '@/data/ask';
import { RoleColors, Tones } from '@/ui/tokens';
import { RegularStaffAttendanceCard } from './CheckInCard';
import { HomeHero } from './HomeHero';
import { HomeNoticeBoard } from './HomeNoticeBoard';
import { HomePage } from './HomePage';
import { HomeQuickAccessSection } from './HomeQuickAccessSection';
import { STAFF_HOME_TILES } from './tiles/staff';
import { useAttendanceMode } from './useAttendanceMode';
import { useHomeViewMode } from './viewMode';
import { useVisibleTiles } from './visibleTiles';

const LOOKS = {
  Staff: { color: RoleColors.Staff.primary, gradient: [...RoleColors.Staff.gradient, '#38BDF8'] },
  Admin: { color: RoleColors.Admin.primary, gradient: RoleColors.Admin.gradient },
} as const;

/** The home of the staff. Administrators who use the staff's tabs see it in their own colours. */
export function StaffHomeScreen() {
  const { userDetails } = useAuth();
  const notices = useAsk({ query: GET_STUDENT_NOTIFICATION, variables: { page: 1, limit: 3 } });
  const [isShiftWise, isReady] = useAttendanceMode('STAFF');
  const tiles = useVisibleTiles(STAFF_HOME_TILES);
  const [mode, setMode] = useHomeViewMode();

  const label = isAdministrator(userDetails?.role) ? 'Admin' : 'Staff';
  const { color, gradient } = LOOKS[label];
  const board = notices.data?.getStudentNotification.data ?? [];

  return (
    <HomePage title={`${label} Dashboard 👋`} color={color}>
      <HomeHero
        gradient={gradient}
        pill={{ icon: Zap, text: `${schoolName(userDetails)} · ${label}`.toUpperCase() }}
        title="Welcome back!"
        line={'Manage your responsibilities from here.\nCheck Quick Access below.'}
      />
      {isShiftWise ? (
        <ShiftAttendanceCard personType="STAFF" roleColor={color} />
      ) : (
        <RegularStaffAttendanceCard roleColor={color} />
      )}
      {isReady ? (
        <>
          <StatRow>
            <HomeStatCard label="Role" value={label} small sub="Account" border={color} />
            <HomeStatCard
              label="Notices"
              value={figure(notices, board.length)}
              sub="Unread"
              border={Tones.amber.icon}
            />
            <HomeStatCard label="Today" value="Active" small sub="Status" border={Tones.emerald.icon} />
          </StatRow>
          <HomeQuickAccessSection tiles={tiles} accent={RoleColors.Staff.primary} mode={mode} onMode={setMode} />
          <HomeNoticeBoard asked={notices} notices={board} color={color} seeAllRoute="(staffScreen)/notices" />
        </>
      ) : (
        <WaitingCard color={color} />
      )}
    </HomePage>
  );
}
