import Search from 'lucide-react-native/icons/search';
import { ActivityIndicator, View } from 'react-native';
import { Line } from '@/ui/Card';
import { Press } from '@/ui/Press';
import { useScreenColors } from '@/ui/palette';
import { SearchField } from '@/ui/SearchField';
import { Colors, Radius, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';

type SubmitSearchProps = {
  placeholder: string;
  value: string;
  onChange: (text: string) => void;
  /** Starts a search, even while the last one is still running. */
  onSubmit: () => void;
  busy: boolean;
  /** A word on the button, in place of its icon. */
  label?: string;
};

/** A search field that searches only on a press on its button or on the keyboard's search key. */
export function SubmitSearch({ busy, label, onSubmit, ...field }: SubmitSearchProps) {
  const { primary } = useScreenColors();
  return (
    <Line>
      <View style={{ flex: 1 }}>
        <SearchField {...field} onSubmit={onSubmit} />
      </View>
      <Press
        role="button"
        aria-label="Search"
        aria-busy={busy}
        onPress={onSubmit}
        style={({ pressed }) => ({
          minWidth: 48,
          minHeight: 48,
          alignItems: 'center',
          justifyContent: 'center',
          paddingHorizontal: label ? Spacing.base : 0,
          borderRadius: Radius.md,
          backgroundColor: primary,
          opacity: pressed ? 0.7 : 1,
        })}
      >
        {busy ? (
          <ActivityIndicator size="small" color={Colors.textOnPrimary} />
        ) : label ? (
          <Words strong color={Colors.textOnPrimary}>
            {label}
          </Words>
        ) : (
          <Search size={20} color={Colors.textOnPrimary} />
        )}
      </Press>
    </Line>
  );
}
