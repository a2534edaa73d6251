import type { ComponentProps, Ref } from 'react';
import {
  FlatList as BareFlatList,
  ScrollView as BareScrollView,
  type FlatListProps,
  type ScrollViewInstance,
} from 'react-native';

// React Native's own scroll areas take the first touch after typing only to close the keyboard, and so does each area around them. These
// hand it on to the button under the finger.

export const ScrollView = (props: ComponentProps<typeof BareScrollView> & { ref?: Ref<ScrollViewInstance> }) => (
  <BareScrollView keyboardShouldPersistTaps="handled" {...props} />
);

export const FlatList = <Row,>(props: FlatListProps<Row> & { ref?: Ref<BareFlatList<Row>> }) => (
  <BareFlatList keyboardShouldPersistTaps="handled" {...props} />
);
