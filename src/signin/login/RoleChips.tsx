import { LinearGradient } from 'expo-linear-gradient';
import { Pressable, ScrollView, StyleSheet, Text, View } from 'react-native';
import { Colors, FontSize, FontWeight, Radius, Spacing } from '@/ui/tokens';
import type { RoleDefinition } from './roles';

type RoleChipsProps = { roles: RoleDefinition[]; selected: RoleDefinition; onSelect: (role: RoleDefinition) => void };

export function RoleChips({ roles, selected, onSelect }: RoleChipsProps) {
  return (
    <View role="radiogroup" aria-label="I am a">
      <Text style={styles.title}>I am a</Text>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        style={styles.row}
        contentContainerStyle={styles.chips}
      >
        {roles.map((role) => {
          const on = role === selected;
          return (
            <Pressable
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
              <Text style={[styles.label, on && { color: role.color, fontWeight: FontWeight.bold }]}>{role.label}</Text>
              <View style={[styles.dot, on && { backgroundColor: role.color }]} />
            </Pressable>
          );
        })}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  title: {
    fontSize: FontSize.xs,
    fontWeight: FontWeight.bold,
    letterSpacing: 1,
    textTransform: 'uppercase',
    color: Colors.textSecondary,
  },
  // The row runs under the card's own edge, so that a cut chip shows that there are more.
  row: { marginHorizontal: -Spacing.lg },
  chips: { paddingHorizontal: Spacing.lg - Spacing.xs, paddingTop: Spacing.sm },
  chip: { alignItems: 'center', gap: Spacing.xs, minWidth: 68, paddingHorizontal: Spacing.xs },
  picture: { width: 48, height: 48, borderRadius: Radius.lg, alignItems: 'center', justifyContent: 'center' },
  label: { fontSize: FontSize.sm, fontWeight: FontWeight.medium, color: Colors.textSecondary },
  dot: { width: 6, height: 6, borderRadius: 3 },
});
