/*
 * Shows the home that staff and administrators share. One label, derived from the role, selects
 * the colours, the gradient and the wording, so the two versions can't drift apart. The attendance
 * mode then picks the card for checking in and also holds back the rest: figures, tiles and
 * notices wait until the mode is ready, while the hero and an attendance card are there from the
 * start.
 */
import Zap from 'lucide-react-native/icons/zap';
import { GET_STUDENT_NOTIFICATION } from '@/api/shared';
import { ShiftAttendanceCard } from '@/common/day/ShiftAttendanceCard';
import { HomeStatCard, StatRow } from '@/common/HomeStatCard';
import { schoolName } from '@/common/schoolName';
import { WaitingCard } from '@/common/WaitingCard';
import { useAuth } from '@/core/auth';
import { isAdministrator } from '@/core/roles';
import { figure, useAsk } from '@/data/ask';
import { ScreenColors } from '@/ui/palette';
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

/**
 * The keys have to match the values of `label` below, which is used to look up the gradient. The
 * staff's gradient gets one more colour at its end.
 */
const GRADIENTS = {
  Staff: [...RoleColors.Staff.gradient, '#38BDF8'],
  Admin: RoleColors.Admin.gradient,
} as const;

/** The home of the staff. Administrators who use the staff's tabs see it in their own colours. */
export function StaffHomeScreen() {
  const { userDetails } = useAuth();
  // Asked for here and not inside the part that waits, so the notices load while the attendance
  // mode is still being found out.
  const notices = useAsk({ query: GET_STUDENT_NOTIFICATION, variables: { page: 1, limit: 3 } });
  // The first value picks the attendance card even before the second is true, so that card may
  // still be swapped. What lies below is held back meanwhile.
  const [isShiftWise, isReady] = useAttendanceMode('STAFF');
  const tiles = useVisibleTiles(STAFF_HOME_TILES);
  const [mode, setMode] = useHomeViewMode();

  // Both a text on the screen and a key into `RoleColors` and `GRADIENTS`: changing the word
  // changes the lookups too.
  const label = isAdministrator(userDetails?.role) ? 'Admin' : 'Staff';
  // Empty until there is an answer. The figure therefore gets the request along with the length,
  // and need not show 0 for a number that is unknown.
  const board = notices.data?.getStudentNotification.data ?? [];

  return (
    <ScreenColors value={RoleColors[label]}>
      <HomePage title={`${label} Dashboard 👋`}>
        <HomeHero
          gradient={GRADIENTS[label]}
          pill={{ icon: Zap, text: `${schoolName(userDetails)} · ${label}`.toUpperCase() }}
          title="Welcome back!"
          line={'Manage your responsibilities from here.\nCheck Quick Access below.'}
        />
        {isShiftWise ? <ShiftAttendanceCard personType="STAFF" /> : <RegularStaffAttendanceCard />}
        {isReady ? (
          <>
            <StatRow>
              <HomeStatCard label="Role" value={label} small sub="Account" border={RoleColors[label].primary} />
              <HomeStatCard
                label="Notices"
                value={figure(notices, board.length)}
                sub="Unread"
                border={Tones.amber.icon}
              />
              <HomeStatCard label="Today" value="Active" small sub="Status" border={Tones.emerald.icon} />
            </StatRow>
            {/* This section has the staff's colours for administrators too. */}
            <ScreenColors value={RoleColors.Staff}>
              <HomeQuickAccessSection tiles={tiles} mode={mode} onMode={setMode} />
            </ScreenColors>
            <HomeNoticeBoard asked={notices} notices={board} seeAllRoute="/(staffScreen)/notices" />
          </>
        ) : (
          <WaitingCard />
        )}
      </HomePage>
    </ScreenColors>
  );
}
