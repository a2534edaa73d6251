import { CameraView, type CameraViewProps } from 'expo-camera';
import Camera from 'lucide-react-native/icons/camera';
import X from 'lucide-react-native/icons/x';
import { type ComponentRef, type ReactNode, useRef, useState } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useBack } from '@/platform/useBack';
import { IconButton, usePress } from './Button';
import { Line } from './Card';
import { Colors, Spacing } from './tokens';
import { useIsHere } from './useIsHere';
import { Window } from './Window';
import { Words } from './Words';

type ViewfinderProps = Pick<CameraViewProps, 'facing' | 'enableTorch'> & {
  /** Of the picture, from 0 to 1. */
  quality?: number;
  /** Where the picture lies; nothing when the camera gave none. The next one can be taken when that is done. */
  onPicture: (uri: string | undefined) => unknown;
  /** What else stands over the picture, and whether one is being taken. */
  children?: (busy: boolean) => ReactNode;
};

/** `title` says what the picture is for. Without it the page is closed. */
type CameraPageProps = Pick<ViewfinderProps, 'onPicture'> & { title?: string; onClose: () => void };

/** The back camera over the whole screen. Whoever opens it has asked for the permission. */
export const CameraPage = ({ title, onPicture, onClose }: CameraPageProps) =>
  title ? (
    <Window aria-label={title} animationType="slide" onRequestClose={onClose}>
      <Viewfinder onPicture={onPicture}>{() => <CameraTop title={title} onClose={onClose} />}</Viewfinder>
    </Window>
  ) : null;

function CameraTop({ title, onClose }: Pick<CameraPageProps, 'title' | 'onClose'>) {
  const { top } = useSafeAreaInsets();
  useBack(onClose);
  return (
    <View style={{ position: 'absolute', top: top + Spacing.base, right: Spacing.base, left: Spacing.base }}>
      <Line apart>
        <View style={{ flexShrink: 1, padding: Spacing.md, borderRadius: 24, backgroundColor: Colors.overlay }}>
          <Words heading size="md" bold lines={2} color={Colors.textOnPrimary}>
            {title}
          </Words>
        </View>
        <IconButton
          label="Close camera"
          icon={X}
          color={Colors.textOnPrimary}
          onPress={onClose}
          style={{ ...overPicture, position: 'relative' }}
        />
      </Line>
    </View>
  );
}

/** What the camera sees, and the button that takes it. */
export function Viewfinder({ facing = 'back', enableTorch, quality = 0.82, onPicture, children }: ViewfinderProps) {
  const { bottom } = useSafeAreaInsets();
  const camera = useRef<ComponentRef<typeof CameraView>>(null);
  const [ready, setReady] = useState(false);
  const isHere = useIsHere();
  const [shoot, busy] = usePress(async () => {
    const picture = await camera.current
      ?.takePictureAsync({ quality, skipProcessing: true })
      .catch((error) => void console.warn('The camera took no picture:', error));
    // Who closes the page while the picture is being taken doesn't want it.
    if (isHere.current) await onPicture(picture?.uri);
  });
  return (
    <View style={{ flex: 1, backgroundColor: '#000000' }}>
      <CameraView
        ref={camera}
        facing={facing}
        enableTorch={enableTorch}
        onCameraReady={() => setReady(true)}
        style={{ flex: 1 }}
      />
      <View style={{ position: 'absolute', right: 0, bottom: bottom + Spacing['2xl'], left: 0, alignItems: 'center' }}>
        <IconButton
          label="Take photo"
          icon={Camera}
          size={32}
          color={Colors.text}
          disabled={!ready || busy}
          aria-busy={busy}
          onPress={shoot}
          style={{
            width: 76,
            height: 76,
            borderRadius: 38,
            backgroundColor: Colors.surface,
            opacity: ready && !busy ? 1 : 0.5,
          }}
        />
      </View>
      {children?.(busy)}
    </View>
  );
}

/** Of a button that lies on the picture; it only needs its place. */
export const overPicture = {
  position: 'absolute',
  minWidth: 48,
  minHeight: 48,
  borderRadius: 24,
  backgroundColor: Colors.overlay,
} as const;
