import type { ReactNode } from 'react';
import { Image, type ImageStyle, Text, View } from 'react-native';
import { useScreenColors } from './palette';
import { FontWeight } from './tokens';
import { useBroken } from './useBroken';

type PhotoProps = {
  uri?: string | null;
  /** Shown when there is no photo, or it can't be loaded. */
  initials: string;
  /** The colours of the initials and of the background behind them, if they aren't those of the screen. */
  color?: string;
  background?: string;
  size?: number;
  /** The style of a ring around the photo. Initials have none. */
  ring?: ImageStyle;
  /** Called when the photo can't be loaded, and when a later try has brought it. */
  onBroken?: (isBroken: boolean) => void;
  /** Shown instead of the initials. */
  children?: ReactNode;
};

/** A person's round photo, or their initials. Screen readers skip it, since the name stands beside it. */
export function Photo({ uri, initials, color, background, size = 44, ring, onBroken, children }: PhotoProps) {
  const { primary, light } = useScreenColors();
  const [isBroken, giveUp] = useBroken(uri, onBroken);
  const round = { width: size, height: size, borderRadius: size / 2, backgroundColor: background ?? light };
  // With `resize` Android keeps a small copy of the photo in its memory instead of the whole one.
  if (uri && !isBroken)
    return <Image aria-hidden resizeMethod="resize" source={{ uri }} onError={giveUp} style={[round, ring]} />;
  return (
    <View aria-hidden style={[round, { alignItems: 'center', justifyContent: 'center', overflow: 'hidden' }]}>
      {children ?? (
        <Text
          allowFontScaling={false}
          style={{ fontSize: size * 0.4, fontWeight: FontWeight.bold, color: color ?? primary }}
        >
          {initials}
        </Text>
      )}
    </View>
  );
}
