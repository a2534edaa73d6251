/*
 * Leads from the camera permission to the viewfinder and on to a look at the photo.
 * `GrammarCaptureScreen` shows `Capture` once the permission is granted, and `Capture` gives way
 * to `Preview` as long as a photo is open. The photos exist only as addresses in the state of
 * `Capture`, so leaving the screen forgets them.
 */
import { useCameraPermissions } from 'expo-camera';
import { StatusBar } from 'expo-status-bar';
import ChevronLeft from 'lucide-react-native/icons/chevron-left';
import Send from 'lucide-react-native/icons/send';
import SwitchCamera from 'lucide-react-native/icons/switch-camera';
import X from 'lucide-react-native/icons/x';
import Zap from 'lucide-react-native/icons/zap';
import { useState } from 'react';
import { Image, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useGoBack } from '@/common/headers/useGoBack';
import { Waiting } from '@/data/ask';
import { openSettings } from '@/platform/device';
import { usePageTitle } from '@/platform/usePageTitle';
import { Button, type Icon, IconButton } from '@/ui/Button';
import { overPicture, Viewfinder } from '@/ui/CameraPage';
import { tell } from '@/ui/dialogs';
import { Press } from '@/ui/Press';
import { Colors, Radius, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';

/** Photographs a written text for the grammar check, which is still to be built: nothing is sent or kept. */
export function GrammarCaptureScreen() {
  usePageTitle('Grammar Checker');
  const [permission, askPermission] = useCameraPermissions();
  // There is no answer yet while the permission is still being looked up. Asking at this point
  // would flash the request at people who have long agreed.
  if (!permission) return <Waiting />;
  // A component of its own, so that the camera and its state begin only with the permission.
  if (permission.granted) return <Capture />;
  // `permission` is still the answer from before this press. At the refusal after which the phone
  // stops asking, `canAskAgain` was still true, so the settings stay closed. They open at the next
  // press, when no question appears any more.
  async function grant() {
    const { granted } = await askPermission();
    // After two refusals the phone doesn't ask again. The camera can then only be allowed in the phone's settings.
    if (!granted && !permission?.canAskAgain) await openSettings();
  }
  return (
    <View style={{ flex: 1, alignItems: 'center', justifyContent: 'center', gap: Spacing.base, padding: Spacing.xl }}>
      <Words centred>Camera permission is required.</Words>
      <Button label="Grant Permission" onPress={grant} />
    </View>
  );
}

function Capture() {
  const { top, bottom } = useSafeAreaInsets();
  const goBack = useGoBack();
  const [facing, setFacing] = useState<'back' | 'front'>('back');
  const [torch, setTorch] = useState(false);
  // `last` feeds the small picture in the corner and stays for as long as the screen does.
  // `preview` is the photo now shown large, and is emptied when that is closed. The small picture
  // sets `preview` to `last` again.
  const [last, setLast] = useState<string>();
  const [preview, setPreview] = useState<string>();

  // Without an address the person is told so, and an earlier photo stays as it was.
  function take(uri: string | undefined) {
    if (!uri) return tell('Camera', 'Unable to take photo. Please try again.');
    setLast(uri);
    setPreview(uri);
  }
  // Has to come after all hooks, since React needs the same ones at every render. The viewfinder
  // goes away meanwhile, but the chosen side and the light are kept here and apply again when it
  // returns.
  if (preview) return <Preview uri={preview} onClose={() => setPreview(undefined)} />;

  // The distances are added to the safe area, so that the buttons stay clear of the notch and the
  // bar at the bottom edge.
  const upper = { top: top + Spacing.base };
  const lower = { bottom: bottom + Spacing['3xl'] };
  return (
    <Viewfinder facing={facing} enableTorch={torch} quality={0.8} onPicture={take}>
      {(busy) => {
        // Shared by the three icon buttons: white on the picture, and not to be pressed while
        // `busy`. The small picture sets its own `disabled`, because it also has to wait for a
        // first photo.
        const tool = { color: Colors.textOnPrimary, disabled: busy };
        return (
          <>
            <StatusBar style="light" />
            <IconButton
              {...tool}
              label="Back"
              icon={ChevronLeft}
              onPress={goBack}
              style={{ ...overPicture, ...upper, left: Spacing.base }}
            />
            <IconButton
              {...tool}
              label={torch ? 'Turn the light off' : 'Turn the light on'}
              icon={torch ? Flash : Zap}
              onPress={() => setTorch(!torch)}
              style={{ ...overPicture, ...upper, right: Spacing.base }}
            />
            <Press
              role="button"
              aria-label="Last photo"
              disabled={busy || !last}
              onPress={() => setPreview(last)}
              style={{ ...overPicture, ...lower, left: Spacing.xl, borderRadius: Radius.sm, overflow: 'hidden' }}
            >
              {last ? <Image source={{ uri: last }} style={{ width: 48, height: 48 }} /> : null}
            </Press>
            <IconButton
              {...tool}
              label="Switch camera"
              icon={SwitchCamera}
              onPress={() => setFacing(facing === 'back' ? 'front' : 'back')}
              style={{ ...overPicture, ...lower, right: Spacing.xl }}
            />
          </>
        );
      }}
    </Viewfinder>
  );
}

/** The icon of the light while it is on. */
const Flash: Icon = (look) => <Zap {...look} fill={look.color} />;

function Preview({ uri, onClose }: { uri: string; onClose: () => void }) {
  const { bottom } = useSafeAreaInsets();
  // Waits until the message is dismissed and only then returns to the camera, so the photo stays
  // visible behind it. `onClose` empties only `preview`, so the photo can still be opened from the
  // corner.
  async function check() {
    await tell(
      'Coming Soon',
      'AI-powered grammar checking is not available yet. This feature will be enabled in a future update.',
    );
    onClose();
  }
  // "contain" shows the whole photo without cutting its edges, and the black ground fills what
  // remains beside it.
  return (
    <View style={{ flex: 1, backgroundColor: '#000000' }}>
      <StatusBar style="light" />
      <Image source={{ uri }} alt="The photo" resizeMode="contain" style={{ flex: 1 }} />
      <View
        style={{
          flexDirection: 'row',
          justifyContent: 'space-between',
          padding: Spacing.xl,
          paddingBottom: Spacing.xl + bottom,
        }}
      >
        <IconButton
          label="Close photo"
          icon={X}
          color={Colors.textOnPrimary}
          onPress={onClose}
          style={{ minWidth: 48, minHeight: 48 }}
        />
        <Button label="Check Grammar" icon={Send} onPress={check} />
      </View>
    </View>
  );
}
