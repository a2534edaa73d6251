import { useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { Colors, Radius, Shadow } from '@/ui/tokens';

/** The school's own logo, or the app's where the school has none or it can't be loaded. */
export function SchoolLogo({ uri, name, size = 56 }: { uri?: string; name: string; size?: number }) {
  const [broken, setBroken] = useState('');
  return (
    <View style={styles.card}>
      <Image
        source={uri && uri !== broken ? { uri } : require('../../assets/logo.png')}
        alt={name}
        onError={() => setBroken(uri ?? '')}
        resizeMode="contain"
        style={{ width: size, height: size }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    ...Shadow.lg,
    alignSelf: 'center',
    padding: 12,
    borderRadius: Radius['2xl'],
    backgroundColor: Colors.surface,
  },
});
