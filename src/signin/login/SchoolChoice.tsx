/*
 * Lets a person whose account belongs to several schools pick the one to sign in to. The parent
 * gets the chosen entry through onChoose and reports progress through busy. While busy is set, the
 * cards and the way back are disabled and a dark layer with a spinner lies over the page.
 */
import ArrowLeft from 'lucide-react-native/icons/arrow-left';
import Building2 from 'lucide-react-native/icons/building-2';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import type { School } from '@/core/auth';
import { Colors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { ChoiceCard, ChoicePage, RoleMark } from './ChoicePage';
import { getRoleDefinition } from './roles';
import type { LoginSchool } from './useLoginSchool';

type SchoolChoiceProps = {
  schools: School[];
  school: LoginSchool;
  busy: boolean;
  onChoose: (school: School) => unknown;
  onLeave: () => void;
};

/** Asks for the school, if the account belongs to several. */
export function SchoolChoice({ schools, school, busy, onChoose, onLeave }: SchoolChoiceProps) {
  // The outer view gives the busy layer something to fill. The layer comes after the page, so it
  // is drawn on top of it.
  return (
    <View style={{ flex: 1 }}>
      <ChoicePage
        school={school}
        title="Choose Your School"
        text="Your account is linked to multiple schools"
        back={{ label: 'Back to login', icon: ArrowLeft, onPress: onLeave, disabled: busy }}
      >
        {schools.map((one) => {
          // Without a role this falls back to the student definition. The checks of one.role below
          // therefore show a building and a neutral line, or the card would call the person a
          // student.
          const role = getRoleDefinition(one.role);
          const name = one.schoolName || 'School';
          // The same school can be listed once for each role, so the id alone would not be unique:
          // a teacher and parent at school 7 needs the keys "7 Teacher" and "7 Parent".
          return (
            <ChoiceCard
              key={`${one.schoolId} ${one.role}`}
              role={role}
              icon={one.role ? role.icon : Building2}
              title={name}
              label={one.role ? `${name}, ${role.label}` : name}
              lines={
                one.role ? (
                  <RoleMark role={role} />
                ) : (
                  <Words size="sm" quiet>
                    Tap to continue
                  </Words>
                )
              }
              disabled={busy}
              onPress={() => onChoose(one)}
            />
          );
        })}
      </ChoicePage>
      {busy ? (
        <View
          role="alert"
          aria-live="polite"
          style={{
            ...StyleSheet.absoluteFill,
            alignItems: 'center',
            justifyContent: 'center',
            gap: Spacing.md,
            backgroundColor: 'rgba(15, 23, 42, 0.7)',
          }}
        >
          <ActivityIndicator size="large" color={Colors.textOnPrimary} />
          <Words centred size="md" strong color={Colors.textOnPrimary}>
            Signing in…
          </Words>
        </View>
      ) : null}
    </View>
  );
}
