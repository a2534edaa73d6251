/*
 * Draws the sheet that offers an update, with one button to take it and one to put it off. It
 * keeps no state: the caller decides whether it is open and hears of the choice through two
 * callbacks. The heading is drawn in the body, so the sheet gets its title with `titled` off.
 */
import Download from 'lucide-react-native/icons/download';
import RefreshCw from 'lucide-react-native/icons/refresh-cw';
import { View } from 'react-native';
import { Button } from '@/ui/Button';
import { Sheet } from '@/ui/Sheet';
import { Colors, Radius, Spacing, tint, Vivid } from '@/ui/tokens';
import { Words } from '@/ui/Words';

/**
 * One colour for the icon, the pale circle behind it and the Update button, so that they change
 * together.
 */
const ACCENT = Vivid.indigo;

/** Offers a new version of the app. */
export function UpdateNotification({
  visible,
  onUpdate,
  onLater,
}: {
  /**
   * Pressing a button doesn't change this, so the caller has to set it to false in both callbacks,
   * or the sheet stays open.
   */
  visible: boolean;
  onUpdate: () => void;
  /**
   * Called for the Later button and also when the sheet itself is closed, so closing it counts as
   * putting the update off.
   */
  onLater: () => void;
}) {
  return (
    <Sheet
      title="Update Available"
      titled={false}
      open={visible}
      onClose={onLater}
      height={0.5}
      backdrop="rgba(0, 0, 0, 0.5)"
    >
      <View style={{ alignItems: 'center', gap: Spacing.md, padding: Spacing.xl }}>
        <View
          style={{
            width: 80,
            height: 80,
            borderRadius: Radius.full,
            alignItems: 'center',
            justifyContent: 'center',
            backgroundColor: tint(ACCENT, '1A'),
          }}
        >
          <RefreshCw size={32} color={ACCENT} />
        </View>
        <Words heading size="xl" bold>
          Update Available
        </Words>
        <Words quiet centred style={{ lineHeight: 20 }}>
          A new version of the app is available. Please update for the best experience.
        </Words>
        <View style={{ alignSelf: 'stretch', flexDirection: 'row', gap: 12, marginTop: Spacing.sm }}>
          <Button
            label="Later"
            look="outlined"
            color={Colors.textSecondary}
            onPress={onLater}
            style={{ flex: 1, minHeight: 52, backgroundColor: Colors.background }}
          />
          <Button label="Update" icon={Download} color={ACCENT} onPress={onUpdate} style={{ flex: 1, minHeight: 52 }} />
        </View>
      </View>
    </Sheet>
  );
}
