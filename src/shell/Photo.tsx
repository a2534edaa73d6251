import { type ReactNode, useState } from 'react';
import { Image, type ImageStyle, Text, View } from 'react-native';
import { FontWeight } from '@/ui/tokens';

type PhotoProps = {
  uri?: string | null;
  /** Stand there without a photo, or when it can't be loaded. */
  initials: string;
  color: string;
  background: string;
  size?: number;
  /** Around the photo alone. */
  ring?: ImageStyle;
  /** Takes the place of the initials. */
  children?: ReactNode;
};

/** A person's round photo, or their initials. The name stands beside it, so screen readers pass over it. */
export function Photo({ uri, initials, color, background, size = 44, ring, children }: PhotoProps) {
  const [broken, setBroken] = useState('');
  const round = { width: size, height: size, borderRadius: size / 2, backgroundColor: background };
  if (uri && uri !== broken)
    return <Image aria-hidden source={{ uri }} onError={() => setBroken(uri)} style={[round, ring]} />;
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

/** The school's logo, or the app's own in its place. */
export function Logo({ uri, name, size }: { uri?: string | null; name: string; size: number }) {
  const [broken, setBroken] = useState('');
  return (
    <Image
      source={uri && uri !== broken ? { uri } : require('../../assets/logo.png')}
      alt={name}
      onError={() => setBroken(uri ?? '')}
      resizeMode="contain"
      style={{ width: size, height: size }}
    />
  );
}
