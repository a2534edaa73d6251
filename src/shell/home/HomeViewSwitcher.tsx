/*
 * Draws the two views as a radio group in the shape of a pill. It keeps no state: the value marks
 * the active segment, and a press only reports the wanted mode. The caller must pass the new mode
 * back as the value, or the switch stays where it was.
 */
import FolderOpen from 'lucide-react-native/icons/folder-open';
import LayoutGrid from 'lucide-react-native/icons/layout-grid';
import { View } from 'react-native';
import { Press } from '@/ui/Press';
import { useScreenColors } from '@/ui/palette';
import { Colors, Radius } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import type { HomeViewMode } from './viewMode';

/**
 * The order here is the order on the screen. The constant assertion keeps each mode a literal, so
 * that it fits HomeViewMode when it is passed to onChange.
 */
const SEGMENTS = [
  { mode: 'current', label: 'Current', icon: LayoutGrid },
  { mode: 'category', label: 'Category', icon: FolderOpen },
] as const;

type HomeViewSwitcherProps = {
  value: HomeViewMode;
  onChange: (mode: HomeViewMode) => void;
};

export function HomeViewSwitcher({ value, onChange }: HomeViewSwitcherProps) {
  const { primary } = useScreenColors();
  return (
    <View
      role="radiogroup"
      aria-label="View"
      style={{ flexDirection: 'row', padding: 3, borderRadius: Radius.full, backgroundColor: Colors.primaryLight }}
    >
      {SEGMENTS.map(({ mode, label, icon: Icon }) => {
        // Exactly one segment is active, since the modes differ. Pressing the active one calls
        // onChange again with the same mode.
        const active = mode === value;
        return (
          <Press
            key={mode}
            role="radio"
            aria-label={label}
            aria-checked={active}
            hitSlop={{ top: 10, bottom: 10 }}
            onPress={() => onChange(mode)}
            style={({ pressed }) => ({
              flexDirection: 'row',
              alignItems: 'center',
              gap: 4,
              minHeight: 28,
              paddingHorizontal: 10,
              borderRadius: Radius.full,
              backgroundColor: active ? Colors.primary : 'transparent',
              opacity: pressed ? 0.7 : 1,
            })}
          >
            <Icon size={12} color={active ? Colors.textOnPrimary : primary} />
            <Words size="xs" bold color={active ? Colors.textOnPrimary : Colors.primary}>
              {label}
            </Words>
          </Press>
        );
      })}
    </View>
  );
}
