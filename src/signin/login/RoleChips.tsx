/*
 * Draws a sideways scrolling row of chips from which a person picks one role, and presents it to
 * screen readers as a radio group. It keeps no state: the parent passes the roles and the selected
 * one, and a press hands the pressed role back through onSelect. The mark moves only when the
 * parent renders again with the new selection.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { StyleSheet, View } from 'react-native';
import { Press } from '@/ui/Press';
import { ScrollView } from '@/ui/scrolling';
import { Colors, Radius, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import type { RoleDefinition } from './roles';

type RoleChipsProps = { roles: RoleDefinition[]; selected: RoleDefinition; onSelect: (role: RoleDefinition) => void };

export function RoleChips({ roles, selected, onSelect }: RoleChipsProps) {
  return (
    <View role="radiogroup" aria-label="I am a">
      <Words size="xs" bold quiet capitals>
        I am a
      </Words>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        style={styles.row}
        contentContainerStyle={styles.chips}
      >
        {roles.map((role) => {
          // Compares objects, not their values, so selected must be the very object that is in
          // roles. The definitions in ./roles are created once and shared, which makes this hold.
          // With a copy, no chip would be marked.
          const on = role === selected;
          return (
            <Press
              key={role.value}
              role="radio"
              aria-checked={on}
              aria-label={role.label}
              onPress={() => onSelect(role)}
              style={styles.chip}
            >
              <LinearGradient colors={on ? role.gradient : [role.light, role.light]} style={styles.picture}>
                <role.icon size={22} color={on ? Colors.textOnPrimary : role.color} />
              </LinearGradient>
              <Words size="sm" quiet bold={on} color={on ? role.color : undefined}>
                {role.label}
              </Words>
              <View style={[styles.dot, on && { backgroundColor: role.color }]} />
            </Press>
          );
        })}
      </ScrollView>
    </View>
  );
}

/**
 * The dot takes up its space in each chip and merely gets its colour on the selected one, so a
 * selection adds no line to a chip.
 */
const styles = StyleSheet.create({
  // The row runs under the card's own edge, so that a cut chip shows that there are more.
  row: { marginHorizontal: -Spacing.lg },
  chips: { paddingHorizontal: Spacing.lg - Spacing.xs, paddingTop: Spacing.sm },
  chip: { alignItems: 'center', gap: Spacing.xs, minWidth: 68, paddingHorizontal: Spacing.xs },
  picture: { width: 48, height: 48, borderRadius: Radius.lg, alignItems: 'center', justifyContent: 'center' },
  dot: { width: 6, height: 6, borderRadius: 3 },
});
