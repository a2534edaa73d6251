// Screens that say no more than their name yet.
import { View } from 'react-native';
import { Colors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';

const Line = ({ text }: { text: string }) => (
  <View style={{ flex: 1, padding: Spacing.base, backgroundColor: Colors.background }}>
    <Words bold>{text}</Words>
  </View>
);

export const AIHomeworkScreenParent = () => <Line text="AI HomeworkScreen Parent" />;
export const SavedContentScreen = () => <Line text="SavedContentScreen" />;
