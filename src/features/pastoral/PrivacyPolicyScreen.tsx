/*
 * Shows the privacy policy as cards, one for each title and text in `POLICY`, below a card with
 * the introduction. The screen keeps no state, and its last button opens the policy on the
 * website.
 */
import Shield from 'lucide-react-native/icons/shield';
import { PrincipalHeader } from '@/common/headers/roleHeaders';
import { WEBSITE } from '@/common/support';
import { openPage } from '@/core/links';
import { Button } from '@/ui/Button';
import { Card } from '@/ui/Card';
import { Page } from '@/ui/Page';
import { Colors, RoleColors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { INTRODUCTION, POLICY } from './policy';

const { primary } = RoleColors.Principal;
/**
 * Used twice: as the page to open, and in the message when that is refused, so that the person can
 * still type the address elsewhere.
 */
const ONLINE = `${WEBSITE}/legal/privacy-policy`;

/** The privacy policy. All roles see the same page in the same red colour. */
export function PrivacyPolicyScreen() {
  // The line about the last update is written in this JSX, while the texts come from `./policy`,
  // so new texts need a change here too. The titles serve as React keys and must differ from one
  // another.
  return (
    <Page
      header={
        <PrincipalHeader
          title="Privacy Policy"
          subtitle="Your data, your rights"
          rightAction={<Shield size={24} color={Colors.textOnPrimary} />}
        />
      }
      gap="md"
    >
      <Card style={{ alignItems: 'center', padding: Spacing.xl }}>
        <Shield size={48} color={primary} />
        <Words heading size="lg" bold centred>
          Kelvra School Privacy Policy
        </Words>
        <Words size="sm" quiet>
          Last updated: June 2025
        </Words>
        <Words quiet centred style={{ lineHeight: 20 }}>
          {INTRODUCTION}
        </Words>
      </Card>
      {POLICY.map(([title, text]) => (
        <Card key={title}>
          <Words heading size="md" bold>
            {title}
          </Words>
          <Words quiet style={{ lineHeight: 21 }}>
            {text}
          </Words>
        </Card>
      ))}
      <Words size="sm" quiet centred>
        By using the Kelvra School app you agree to this Privacy Policy.
      </Words>
      <Button
        look="plain"
        label="View online version"
        color={primary}
        onPress={() => openPage(ONLINE, { refused: `The page could not be opened: ${ONLINE}` })}
      />
    </Page>
  );
}
