import { useState } from 'react';
import { Image, type ImageStyle, Text, View } from 'react-native';
import { FontSize, FontWeight, RoleColors, type RoleKey } from '@/ui/tokens';

type PhotoProps = {
  uri?: string | null;
  /** What stands there without a photo, or when it can't be loaded. */
  initials: string;
  colors: RoleKey;
  size?: number;
  /** The ring around the photo. */
  ring?: ImageStyle;
};

/** A person's round photo, or their initials. The name stands beside it, so that screen readers pass over it. */
export function Photo({ uri, initials, colors, size = 44, ring }: PhotoProps) {
  const [broken, setBroken] = useState('');
  const { primary, light } = RoleColors[colors];
  const round = { width: size, height: size, borderRadius: size / 2, backgroundColor: light };
  if (uri && uri !== broken)
    return <Image aria-hidden source={{ uri }} onError={() => setBroken(uri)} style={[round, ring]} />;
  return (
    <View aria-hidden style={[round, { alignItems: 'center', justifyContent: 'center' }]}>
      <Text
        allowFontScaling={false}
        style={{ fontSize: size > 50 ? FontSize['2xl'] : FontSize.lg, fontWeight: FontWeight.bold, color: primary }}
      >
        {initials}
      </Text>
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
