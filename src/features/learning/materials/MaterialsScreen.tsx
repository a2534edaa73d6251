import { FlashList } from '@shopify/flash-list';
import { View } from 'react-native';
import { GET_MATERIALS } from '@/api/shared';
import { emoji } from '@/shell/exams/ExamList';
import { useGlobalRefreshControl } from '@/shell/GlobalRefreshControl';
import { openRoute } from '@/shell/openRoute';
import { Card } from '@/ui/Card';
import { Answered, explain, useAsk } from '@/ui/data';
import { Placeholder } from '@/ui/Placeholder';
import { Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { AddedOn } from './AddedOn';

const BOOKS = emoji('📚');

export function MaterialsScreen() {
  const asked = useAsk({ query: GET_MATERIALS, whole: true });
  const refreshControl = useGlobalRefreshControl();
  return (
    <Answered asked={asked} failure={{ text: `Error loading materials: ${explain(asked.error)}` }}>
      {({ materials }) => (
        <FlashList
          data={materials}
          keyExtractor={({ id }) => id ?? ''}
          refreshControl={refreshControl}
          contentContainerStyle={{ padding: Spacing.base }}
          ListEmptyComponent={
            <Placeholder
              icon={BOOKS}
              title="No Materials Found"
              text="No learning materials are available at the moment. Check back later."
            />
          }
          renderItem={({ item: { id, title, type, description, createdAt } }) => (
            <View style={{ paddingBottom: Spacing.md }}>
              <Card onPress={() => openRoute('/materials/[id]', { id: id ?? '' })}>
                <Words size="md" bold>
                  {title}
                </Words>
                <Words size="sm" strong quiet>
                  {type}
                </Words>
                {description ? (
                  <Words quiet lines={2}>
                    {description}
                  </Words>
                ) : null}
                <AddedOn createdAt={createdAt} />
              </Card>
            </View>
          )}
        />
      )}
    </Answered>
  );
}
