import { type ReactNode, useState } from 'react';
import { Image, type ImageStyle, Text, View } from 'react-native';
import { FontWeight } from './tokens';

type PhotoProps = {
  uri?: string | null;
  /** Stand there without a photo, or when it can't be loaded. */
  initials: string;
  color: string;
  background: string;
  size?: number;
  /** Around the photo alone. */
  ring?: ImageStyle;
  onBroken?: () => void;
  /** Takes the place of the initials. */
  children?: ReactNode;
};

/** A person's round photo, or their initials. The name stands beside it, so screen readers pass over it. */
export function Photo({ uri, initials, color, background, size = 44, ring, onBroken, children }: PhotoProps) {
  const [broken, setBroken] = useState('');
  const round = { width: size, height: size, borderRadius: size / 2, backgroundColor: background };
  function giveUp() {
    setBroken(uri ?? '');
    onBroken?.();
  }
  // Android would draw the whole photo small each time. This way it keeps a small one.
  if (uri && uri !== broken)
    return <Image aria-hidden resizeMethod="resize" source={{ uri }} onError={giveUp} style={[round, ring]} />;
  return (
    <View aria-hidden style={[round, { alignItems: 'center', justifyContent: 'center', overflow: 'hidden' }]}>
      {children ?? (
        <Text allowFontScaling={false} style={{ fontSize: size * 0.4, fontWeight: FontWeight.bold, color }}>
          {initials}
        </Text>
      )}
    </View>
  );
}
