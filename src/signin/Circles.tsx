/*
 * Turns a list of places into absolutely positioned views that let touches through.
 */
import { StyleSheet, View, type ViewStyle } from 'react-native';
import { Radius } from '@/ui/tokens';

/** Faint circles that decorate a coloured background. */
export const Circles = ({
  places,
}: {
  /**
   * The size is also the React key, so circles in one list need different sizes.
   */
  places: readonly (Pick<ViewStyle, 'top' | 'right' | 'bottom' | 'left'> & { size: number })[];
}) =>
  places.map(({ size, ...place }) => <View key={size} style={[styles.circle, { width: size, height: size }, place]} />);

const styles = StyleSheet.create({
  circle: {
    position: 'absolute',
    borderRadius: Radius.full,
    backgroundColor: 'rgba(255, 255, 255, 0.06)',
    pointerEvents: 'none',
  },
});
