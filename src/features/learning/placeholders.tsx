// Screens that are still to be built. They only show their name.
import { View } from 'react-native';
import { Colors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';

const Sample = ({ text }: { text: string }) => (
  <View style={{ flex: 1, padding: Spacing.base, backgroundColor: Colors.background }}>
    <Words bold>{text}</Words>
  </View>
);

export const AIHomeworkScreenParent = () => <Sample text="AI HomeworkScreen Parent" />;
export const SavedContentScreen = () => <Sample text="SavedContentScreen" />;
