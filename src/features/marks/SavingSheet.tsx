import { ActivityIndicator, View } from 'react-native';
import { Sheet } from '@/ui/Sheet';
import { Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { TEACHER_GREEN } from './colors';

const stay = () => {};

/** Covers a grid while its marks are being saved, so that nobody leaves it or changes a mark before the server has answered. */
export const SavingSheet = ({ open, title, text }: { open: boolean; title: string; text?: string }) => (
  <Sheet title={title} titled={false} open={open} onClose={stay} centred closeOnBackdrop={false}>
    <View role="status" aria-live="polite" style={{ alignItems: 'center', gap: Spacing.md, padding: Spacing.xl }}>
      <ActivityIndicator size="large" color={TEACHER_GREEN} />
      <Words size="lg" bold centred>
        {title}
      </Words>
      {text ? (
        <Words quiet centred>
          {text}
        </Words>
      ) : null}
    </View>
  </Sheet>
);
