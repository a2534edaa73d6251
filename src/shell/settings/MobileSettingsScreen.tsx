/*
 * Lists the settings a role can open, with the year switcher on top and the signed-in person at
 * the foot. Each row takes its icon, tone and title key from the shared section table and leads to
 * that section's own route. Administrators also get a switch for proxy approvals, which loads the
 * school's choice, sends a new one and writes the answer into the Apollo cache, so that the stored
 * query and the switch agree.
 */
import { useApolloClient } from '@apollo/client/react';
import Repeat from 'lucide-react-native/icons/repeat';
import { useState } from 'react';
import { View } from 'react-native';
import { GET_PROXY_CLASS_SETTING, UPDATE_PROXY_CLASS_SETTING } from '@/api/principal';
import { openRoute, type Route } from '@/common/openRoute';
import { useAuth } from '@/core/auth';
import { roleKey } from '@/core/roles';
import { useTexts } from '@/core/translations';
import { Load } from '@/data/ask';
import { useSend } from '@/data/send';
import { IconRows, type RowData } from '@/ui/IconRows';
import { Palette, palettes } from '@/ui/palette';
import { Section } from '@/ui/Section';
import { joinParts } from '@/ui/text';
import { Colors, RoleColors, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { SettingsPage } from './SettingsPage';
import { SETTINGS_SECTIONS, type SettingsSection } from './sections';
import { YearSwitcher } from './YearSwitcher';

type MobileSettingsScreenProps = {
  /**
   * Picks the role's colours through `roleKey`, and is also compared with 'Admin' letter for
   * letter, so 'admin' would not bring up the proxy switch.
   */
  role: string;
  /** The route of the role's own screen for a new password, if it has one. */
  passwordRoute?: Route;
};

/** The settings of every role. */
export function MobileSettingsScreen({ role, passwordRoute }: MobileSettingsScreenProps) {
  const texts = useTexts();
  const colors = RoleColors[roleKey(role)];
  // An undefined `route` takes the default, so a role without a `passwordRoute` goes to
  // `/settings/change-password`, while a student's row goes to the route passed in.
  const row = (section: SettingsSection, route: Route = `/settings/${section}`): RowData => {
    const { icon, tone, title } = SETTINGS_SECTIONS[section];
    return { icon, tone, title: texts[title], leads: 'on', onPress: () => openRoute(route) };
  };
  return (
    <SettingsPage title={texts.settings}>
      <Section small title={texts.activeYears}>
        <YearSwitcher roleColor={colors.primary} roleBgColor={colors.light} />
      </Section>
      <Section small title={texts.account} rows={[row('change-password', passwordRoute), row('privacy')]} />
      {role === 'Admin' ? <ProxyClasses /> : null}
      <Section small title={texts.preferences} rows={[row('notifications'), row('appearance'), row('language')]} />
      <Section small title={texts.support} rows={[row('help'), row('about')]} />
      <SignedIn />
    </SettingsPage>
  );
}

const SWITCH = { off: '#D1D5DB', on: Tones.rose.icon, thumb: Colors.textOnPrimary };

/** Sets whether a teacher's request for a proxy needs an approval. The switch appears once the school's present choice is known. */
const ProxyClasses = () => (
  <Section small title="PROXY CLASSES">
    <Palette value={palettes.light}>
      <Load card query={GET_PROXY_CLASS_SETTING}>
        {({ getProxyClassSetting: known }) => <ProxySwitch on={!!known.requireApproval} />}
      </Load>
    </Palette>
  </Section>
);

function ProxySwitch({ on }: { on: boolean }) {
  const client = useApolloClient();
  const [send, sending] = useSend(UPDATE_PROXY_CLASS_SETTING, { refused: ['Not changed', 'Please try again.'] });
  // The choice being sent, or undefined when there is none. It is read with `??` because false is
  // a real wish: with `on` true and a wish of false the switch shows off, where `||` would show it
  // on.
  const [wish, setWish] = useState<boolean>();

  async function handleToggleRequireApproval(requireApproval: boolean) {
    setWish(requireApproval);
    const answer = await send({ input: { requireApproval } });
    // Only an answer that holds a real boolean reaches the cache. Without one the cache keeps the
    // old choice, and clearing the wish below turns the switch back to `on`. The write comes
    // before the clearing so that the old value need not show in between.
    if (typeof answer?.requireApproval === 'boolean')
      client.writeQuery({ query: GET_PROXY_CLASS_SETTING, data: { getProxyClassSetting: answer } });
    setWish(undefined);
  }
  return (
    <IconRows
      rows={[
        {
          icon: Repeat,
          tone: 'rose',
          title: 'Require Approval for Proxy Requests',
          value: wish ?? on,
          onChange: handleToggleRequireApproval,
          disabled: sending,
          look: SWITCH,
        },
      ]}
    />
  );
}

function SignedIn() {
  const { userDetails: user } = useAuth();
  return (
    <View style={{ gap: 2, paddingBottom: 110 }}>
      <Words size="md" strong centred>
        {user?.name || 'User'}
      </Words>
      <Words quiet centred>
        {joinParts([user?.role, user?.email], ' - ')}
      </Words>
    </View>
  );
}
