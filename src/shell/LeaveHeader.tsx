/*
 * Passes a title and a button to `QuickAccessHeader`. Pressing the button doesn't navigate: it
 * sets `showAddForm` through the leave store, so the form has to be shown by a component that
 * reads that store.
 */
import Plus from 'lucide-react-native/icons/plus';
import { Pressable, Text } from 'react-native';
import { Colors, FontSize, FontWeight, Radius, type RoleKey } from '@/ui/tokens';
import { useLeaveDataStore } from './leaveData';
import { QuickAccessHeader } from './QuickAccessHeader';

type LeaveHeaderProps = { title: string; colors: RoleKey; action?: string };

/** Stands over a list of leave notes and opens the form for a new one. */
export function LeaveHeader({ title, colors, action = 'Add Leave' }: LeaveHeaderProps) {
  // Picks the setter alone, so that other changes in the store give the header no reason to render
  // again.
  const setShowAddForm = useLeaveDataStore((store) => store.setShowAddForm);
  const button = (
    <Pressable
      role="button"
      aria-label={action}
      onPress={() => setShowAddForm(true)}
      style={({ pressed }) => ({
        minHeight: 40,
        flexDirection: 'row',
        alignItems: 'center',
        gap: 4,
        paddingHorizontal: 10,
        borderRadius: Radius.md,
        backgroundColor: 'rgba(255, 255, 255, 0.2)',
        opacity: pressed ? 0.6 : 1,
      })}
    >
      <Plus size={16} color={Colors.textOnPrimary} />
      <Text
        numberOfLines={1}
        maxFontSizeMultiplier={1.3}
        style={{ fontSize: FontSize.base, fontWeight: FontWeight.semibold, color: Colors.textOnPrimary }}
      >
        {action}
      </Text>
    </Pressable>
  );
  // A `rightAction` makes `QuickAccessHeader` cap the growth of the title at 1.1, while the
  // button's own text may grow to 1.3.
  return <QuickAccessHeader title={title} role={colors} rightAction={button} />;
}
