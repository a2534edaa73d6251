/*
 * Shows one material on a page of its own. The id goes from the route into the query, and
 * `Answered` stands between the request and the body, whose child function draws the parts from
 * the data. Parts without a value are left out, but the description keeps its section even for a
 * null material. The link and the attachments share `FileCard`, which hands their address to
 * `openFile`.
 */
import { useLocalSearchParams } from 'expo-router';
import Download from 'lucide-react-native/icons/download';
import FileText from 'lucide-react-native/icons/file-text';
import Link from 'lucide-react-native/icons/link';
import { View } from 'react-native';
import { GET_MATERIAL_DETAILS } from '@/api/shared';
import { ModuleHeader } from '@/common/headers/ModuleHeader';
import { Answered, explain, useAsk } from '@/data/ask';
import type { Icon } from '@/ui/Button';
import { Card, Column, Line } from '@/ui/Card';
import { Page } from '@/ui/Page';
import { Section } from '@/ui/Section';
import { Colors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { openFile } from '../openFile';
import { AddedOn } from './AddedOn';

export function MaterialDetailsScreen() {
  const { id } = useLocalSearchParams<{ id: string }>();
  // The material in the answer may be null. That is why the body reads it with `?.` and puts a
  // sentence in the place of the description.
  const asked = useAsk({ query: GET_MATERIAL_DETAILS, variables: { id }, whole: true, orNull: true });
  // The failure text is built on each render, before `Answered` decides whether it is needed, so
  // `explain` also runs while `asked.error` is undefined.
  return (
    <Page header={<ModuleHeader kicker="Learn" title="Material Details" />} gap="lg">
      <Answered asked={asked} failure={{ text: `Error loading material: ${explain(asked.error)}` }}>
        {({ material }) => (
          <>
            <View style={{ gap: Spacing.xs }}>
              {material?.title ? (
                <Words heading size="2xl" bold>
                  {material.title}
                </Words>
              ) : null}
              <Words strong quiet>
                {material?.type}
              </Words>
              <AddedOn createdAt={material?.createdAt} />
            </View>
            <Section title="Description">
              <Words>{material ? material.description : 'The school has sent nothing for this material.'}</Words>
            </Section>
            {material?.content ? (
              <Section title="Content">
                <Words style={{ lineHeight: 22 }}>{material.content}</Words>
              </Section>
            ) : null}
            {material?.url ? <FileCard icon={Link} name="Open External Link" address={material.url} /> : null}
            {material?.attachments?.length ? (
              <Section title="Attachments">
                {material.attachments.map(({ id, name, url }) => (
                  <FileCard key={id} icon={FileText} name={name} address={url} end={Download} />
                ))}
              </Section>
            ) : null}
          </>
        )}
      </Answered>
    </Page>
  );
}

/**
 * A null `address` takes away both the press and the `end` icon, so an attachment without a url
 * stays as a plain card with its name. The card for the link passes no `end`.
 */
type FileCardProps = { icon: Icon; name: string | null; address: string | null; end?: Icon };

/** A link or an attachment, which opens when it is pressed. Without an address it can't be pressed. */
const FileCard = ({ icon: Picture, name, address, end: End }: FileCardProps) => (
  <Card framed onPress={address ? () => openFile(address) : undefined}>
    <Line gap="md">
      <Picture size={20} color={Colors.primary} />
      <Column>
        <Words strong>{name}</Words>
      </Column>
      {End && address ? <End size={18} color={Colors.textSecondary} /> : null}
    </Line>
  </Card>
);
