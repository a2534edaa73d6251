import Plus from 'lucide-react-native/icons/plus';
import type { ReactNode } from 'react';
import { QuickAccessHeader } from '@/common/headers/QuickAccessHeader';
import { useLeaveDataStore } from '@/common/leaveForm';
import { Press } from '@/ui/Press';
import { Colors, Radius, type RoleKey } from '@/ui/tokens';
import { Words } from '@/ui/Words';

type LeaveApplyHeaderProps = { colors: RoleKey; title?: string; action?: string; icon?: ReactNode };

/** The header above a list of leave notes, with a button that opens the form for a new one. */
export function LeaveApplyHeader({
  colors,
  title = 'Leave Apply',
  action = 'Add Leave',
  icon = <Plus size={16} color={Colors.textOnPrimary} />,
}: LeaveApplyHeaderProps) {
  const setShowAddForm = useLeaveDataStore((store) => store.setShowAddForm);
  const button = (
    <Press
      role="button"
      onPress={() => setShowAddForm(true)}
      style={({ pressed }) => ({
        minHeight: 40,
        flexDirection: 'row',
        alignItems: 'center',
        gap: 4,
        paddingHorizontal: 10,
        borderRadius: Radius.md,
        backgroundColor: 'rgba(0, 0, 0, 0.2)',
        opacity: pressed ? 0.6 : 1,
      })}
    >
      {icon}
      {/* Grows only a little on phones with large texts, to leave room for the title. */}
      <Words strong lines={1} maxFontSizeMultiplier={1.1} color={Colors.textOnPrimary}>
        {action}
      </Words>
    </Press>
  );
  return <QuickAccessHeader title={title} role={colors} rightAction={button} />;
}

export const PrincipalLeaveApplyHeader = () => (
  <LeaveApplyHeader colors="Principal" action="+ Add Leave Note" icon={null} />
);
