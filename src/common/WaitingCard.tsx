import { ActivityIndicator } from 'react-native';
import { Card } from '@/ui/Card';
import { useScreenColors } from '@/ui/palette';
import { Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';

/** Shown in a section until its answer comes. */
export const WaitingCard = ({ text }: { text?: string }) => (
  <Card style={{ alignItems: 'center', padding: Spacing.xl }}>
    <ActivityIndicator aria-label="Loading" size="small" color={useScreenColors().primary} />
    {text ? <Words quiet>{text}</Words> : null}
  </Card>
);
