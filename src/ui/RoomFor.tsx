import type { ReactNode } from 'react';
import { View } from 'react-native';

type RoomForProps = {
  /** An example of the content that will come, drawn invisibly. It must hold nothing that can be pressed. */
  what: ReactNode;
  /** Shown in the free room until the content comes. */
  children?: ReactNode;
};

/** Keeps room for content that is still loading, so that nothing below moves when it comes. */
export const RoomFor = ({ what, children }: RoomForProps) => (
  <View>
    <View aria-hidden style={{ opacity: 0, pointerEvents: 'none' }}>
      {what}
    </View>
    <View style={{ position: 'absolute', top: 0, right: 0, bottom: 0, left: 0, justifyContent: 'center' }}>
      {children}
    </View>
  </View>
);
