import { View } from 'react-native';
import { Logo } from '@/ui/Logo';
import { Colors, Radius, Shadow } from '@/ui/tokens';

/** The school's logo on a white card of its own. */
export const SchoolLogo = ({ uri, name, size = 56 }: { uri?: string; name: string; size?: number }) => (
  <View style={card}>
    <Logo uri={uri} name={name} size={size} />
  </View>
);

const card = {
  ...Shadow.lg,
  alignSelf: 'center',
  padding: 12,
  borderRadius: Radius['2xl'],
  backgroundColor: Colors.surface,
} as const;
