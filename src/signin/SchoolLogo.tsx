import { Card } from '@/ui/Card';
import { Logo } from '@/ui/Logo';
import { Colors, Radius, Shadow, Spacing } from '@/ui/tokens';

/** The school's logo on a white card of its own. */
export const SchoolLogo = ({ uri, name, size = 56 }: { uri?: string; name: string; size?: number }) => (
  <Card
    style={{
      ...Shadow.lg,
      alignSelf: 'center',
      padding: Spacing.md,
      borderRadius: Radius['2xl'],
      backgroundColor: Colors.surface,
    }}
  >
    <Logo uri={uri} name={name} size={size} />
  </Card>
);
