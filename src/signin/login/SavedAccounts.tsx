/*
 * Shows the saved accounts as cards, so that a person can sign in again without typing the
 * account's name. A press on a card, on its cross or on the way back goes to the parent through a
 * callback, and the parent owns the list. The fingerprint switch goes straight to the biometrics
 * hook instead, which asks the person and then updates its enabled flags, from which the switch is
 * drawn.
 */
import Fingerprint from 'lucide-react-native/icons/fingerprint-pattern';
import LogIn from 'lucide-react-native/icons/log-in';
import X from 'lucide-react-native/icons/x';
import { View } from 'react-native';
import { accountKey, type SavedCredential } from '@/core/savedAccounts';
import { IconButton } from '@/ui/Button';
import { Colors, Radius, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { ChoiceCard, ChoicePage, RoleMark } from './ChoicePage';
import { getRoleDefinition } from './roles';
import type { Biometrics } from './useBiometrics';
import type { LoginSchool } from './useLoginSchool';

type SavedAccountsProps = {
  accounts: SavedCredential[];
  school: LoginSchool;
  biometrics: Biometrics;
  busy: boolean;
  /**
   * The result is typed unknown so that an async handler fits too. Nothing here waits for it.
   */
  onChoose: (account: SavedCredential) => unknown;
  onRemove: (account: SavedCredential) => unknown;
  onLeave: () => void;
};

export function SavedAccounts({ accounts, school, biometrics, busy, onChoose, onRemove, onLeave }: SavedAccountsProps) {
  return (
    <ChoicePage
      school={school}
      title="Welcome Back"
      text="Choose your account"
      back={{ label: 'Sign in with a different account', icon: LogIn, onPress: onLeave }}
    >
      {accounts.map((account) => {
        // A source that matches no role gives the student definition, so a card has an icon and
        // colours in any case.
        const role = getRoleDefinition(account.source);
        const name = account.name || 'User';
        // Must come from the same function that useBiometrics uses to fill enabled, or the switch
        // would look up the wrong entry. It is also the card's React key and the line under the
        // name.
        const key = accountKey(account);
        // An account has no entry until its flag has been read from the store. The double negation
        // turns that undefined into false, which aria-checked needs to announce the switch as off.
        const guarded = !!biometrics.enabled[key];
        return (
          <ChoiceCard
            key={key}
            role={role}
            title={name}
            label={`Sign in as ${name}, ${role.label}`}
            lines={
              <>
                <Words size="sm" quiet lines={1}>
                  {key}
                </Words>
                <RoleMark role={role} text={role.label.toUpperCase()} />
              </>
            }
            disabled={busy}
            onPress={() => onChoose(account)}
          >
            <View style={{ justifyContent: 'space-between', paddingVertical: Spacing.xs, paddingRight: Spacing.sm }}>
              <IconButton
                label={`Remove ${name}`}
                icon={X}
                size={16}
                onPress={() => onRemove(account)}
                style={button}
              />
              {biometrics.supported ? (
                <IconButton
                  label={`${biometrics.label} for ${name}`}
                  role="switch"
                  aria-checked={guarded}
                  icon={Fingerprint}
                  color={guarded ? role.color : Colors.textSecondary}
                  onPress={() => biometrics.toggleBiometricForAccount(account)}
                  style={{
                    ...button,
                    borderWidth: 1,
                    borderColor: guarded ? role.color : Colors.border,
                    backgroundColor: guarded ? role.light : Colors.surfaceAlt,
                  }}
                />
              ) : null}
            </View>
          </ChoiceCard>
        );
      })}
    </ChoicePage>
  );
}

const button = { minWidth: 40, minHeight: 40, borderRadius: Radius.full };
