import { useApolloClient } from '@apollo/client/react';
import Repeat from 'lucide-react-native/icons/repeat';
import { useState } from 'react';
import { Text, View } from 'react-native';
import { GET_PROXY_CLASS_SETTING, UPDATE_PROXY_CLASS_SETTING } from '@/api/principal';
import { useAuth } from '@/core/auth';
import { roleKey } from '@/core/roles';
import { useTexts } from '@/core/translations';
import { useAsk, useSend } from '@/ui/data';
import { Palette, palettes, usePalette } from '@/ui/palette';
import { type RowData, Rows } from '@/ui/rows';
import { Section } from '@/ui/Section';
import { joinParts } from '@/ui/text';
import { FontSize, FontWeight, RoleColors } from '@/ui/tokens';
import { openRoute } from '../openRoute';
import { SettingsPage } from './SettingsPage';
import { SETTINGS_SECTIONS, type SettingsSection } from './sections';
import { YearSwitcher } from './YearSwitcher';

type MobileSettingsScreenProps = {
  role: string;
  /** The role's own screen for a new password, where it has one. */
  passwordRoute?: string;
};

/** The settings of every role. */
export function MobileSettingsScreen({ role, passwordRoute }: MobileSettingsScreenProps) {
  const texts = useTexts();
  const colors = RoleColors[roleKey(role)];
  const row = (section: SettingsSection, route = `/settings/${section}`): RowData => {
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

const SWITCH = { off: '#D1D5DB', on: '#E11D48', thumb: '#FFFFFF' };

/** Whether a teacher's request for a proxy waits for an approval. */
function ProxyClasses() {
  const client = useApolloClient();
  const { data } = useAsk({ query: GET_PROXY_CLASS_SETTING });
  const [send, sending] = useSend(UPDATE_PROXY_CLASS_SETTING);
  const stored = data?.getProxyClassSetting;
  const [seen, setSeen] = useState<typeof stored>();
  const [value, setValue] = useState(false);
  // Every new answer sets the switch; without one it stays as it was.
  if (stored && stored !== seen) {
    setSeen(stored);
    setValue(Boolean(stored.requireApproval));
  }

  async function handleToggleRequireApproval(requireApproval: boolean) {
    setValue(requireApproval);
    const answer = await send({ input: { requireApproval } }, { refresh: 'none' });
    const told = answer?.requireApproval ?? null;
    setValue(told ?? !requireApproval);
    if (told !== null) client.writeQuery({ query: GET_PROXY_CLASS_SETTING, data: { getProxyClassSetting: answer } });
  }

  return (
    <Section small title="PROXY CLASSES">
      <Palette value={palettes.light}>
        <Rows
          rows={[
            {
              icon: Repeat,
              tone: ['#FFE4E6', '#E11D48'],
              title: 'Require Approval for Proxy Requests',
              value,
              onChange: handleToggleRequireApproval,
              disabled: sending,
              look: SWITCH,
            },
          ]}
        />
      </Palette>
    </Section>
  );
}

function SignedIn() {
  const { userDetails: user } = useAuth();
  const colors = usePalette();
  return (
    <View style={{ gap: 2, paddingBottom: 110 }}>
      <Text style={{ textAlign: 'center', fontSize: FontSize.md, fontWeight: FontWeight.semibold, color: colors.text }}>
        {user?.name || 'User'}
      </Text>
      <Text style={{ textAlign: 'center', fontSize: FontSize.base, color: colors.secondaryText }}>
        {joinParts([user?.role, user?.email], ' - ')}
      </Text>
    </View>
  );
}
