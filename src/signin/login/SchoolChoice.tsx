import ArrowLeft from 'lucide-react-native/icons/arrow-left';
import Building2 from 'lucide-react-native/icons/building-2';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import type { School } from '@/core/auth';
import { Colors, FontSize, FontWeight, Spacing } from '@/ui/tokens';
import { CardLine, ChoiceCard, ChoicePage, RolePill } from './ChoicePage';
import { getRoleDefinition } from './roles';
import type { LoginSchool } from './useLoginSchool';

type SchoolChoiceProps = {
  schools: School[];
  school: LoginSchool;
  busy: boolean;
  onChoose: (school: School) => unknown;
  onLeave: () => void;
};

/** For an account that belongs to several schools. */
export function SchoolChoice({ schools, school, busy, onChoose, onLeave }: SchoolChoiceProps) {
  return (
    <View style={{ flex: 1 }}>
      <ChoicePage
        school={school}
        title="Choose Your School"
        text="Your account is linked to multiple schools"
        back={{ label: 'Back to login', icon: ArrowLeft, onPress: onLeave, disabled: busy }}
      >
        {schools.map((one) => {
          const role = getRoleDefinition(one.role);
          const name = one.schoolName || 'School';
          return (
            <ChoiceCard
              key={`${one.schoolId} ${one.role}`}
              role={role}
              icon={one.role ? role.icon : Building2}
              title={name}
              label={one.role ? `${name}, ${role.label}` : name}
              lines={one.role ? <RolePill role={role} /> : <CardLine text="Tap to continue" />}
              disabled={busy}
              onPress={() => onChoose(one)}
            />
          );
        })}
      </ChoicePage>
      {busy ? (
        <View role="alert" aria-live="polite" style={styles.veil}>
          <ActivityIndicator size="large" color={Colors.textOnPrimary} />
          <Text style={styles.text}>Signing in…</Text>
        </View>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  veil: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    gap: Spacing.md,
    backgroundColor: 'rgba(15, 23, 42, 0.7)',
  },
  text: { fontSize: FontSize.md, fontWeight: FontWeight.semibold, color: Colors.textOnPrimary },
});
