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
  /** The quality of the picture, from 0 to 1. */
  quality?: number;
  /** Gets the address of the picture's file, or undefined when the camera failed. No other picture can be taken until this has ended. */
  onPicture: (uri: string | undefined) => unknown;
  /** Draws buttons or texts over the camera's view. `busy` is true while a picture is being taken. */
  children?: (busy: boolean) => ReactNode;
};

/** `title` tells what the picture is for, such as a student's name. The page is open while there is a title. */
type CameraPageProps = Pick<ViewfinderProps, 'onPicture'> & { title?: string; onClose: () => void };

/** Takes a picture with the back camera, on the whole screen. The caller must have asked for the permission to use the camera. */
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

/** Shows what the camera sees, and the button that takes a picture. */
export function Viewfinder({ facing = 'back', enableTorch, quality = 0.82, onPicture, children }: ViewfinderProps) {
  const { bottom } = useSafeAreaInsets();
  const camera = useRef<ComponentRef<typeof CameraView>>(null);
  const [ready, setReady] = useState(false);
  const isHere = useIsHere();
  const [shoot, busy] = usePress(async () => {
    const picture = await camera.current
      ?.takePictureAsync({ quality, skipProcessing: true })
      .catch((error) => void console.warn('The camera took no picture:', error));
    // Somebody who has closed the page meanwhile doesn't want the picture any more.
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

/** The style of a button over the camera's view. The caller adds where it stands. */
export const overPicture = {
  position: 'absolute',
  minWidth: 48,
  minHeight: 48,
  borderRadius: 24,
  backgroundColor: Colors.overlay,
} as const;
