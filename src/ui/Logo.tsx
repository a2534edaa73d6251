import { useState } from 'react';
import { Image } from 'react-native';

/** A school's logo, or the app's own where there is none or it can't be loaded. */
export function Logo({ uri, name, size }: { uri?: string | null; name: string; size: number }) {
  const [broken, setBroken] = useState('');
  return (
    <Image
      resizeMethod="resize"
      source={uri && uri !== broken ? { uri } : require('../../assets/logo.png')}
      alt={name}
      onError={() => setBroken(uri ?? '')}
      resizeMode="contain"
      style={{ width: size, height: size }}
    />
  );
}
