import type { ReactNode } from 'react';
import { View } from 'react-native';

type RoomForProps = {
  /** One of what will come, without anything to press. */
  what: ReactNode;
  /** What stands there until then. */
  children?: ReactNode;
};

/** Keeps the room of what is still on its way, so that nothing below moves when it comes. */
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
