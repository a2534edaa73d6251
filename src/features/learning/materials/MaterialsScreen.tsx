/*
 * Lists the materials of a single answer as cards and opens the details of the one that is
 * pressed. The answer goes through `unpaged`, which gives it the form that `GrowingList` takes,
 * and the id of a row goes into the route, where the details screen reads it.
 */
import { GET_MATERIALS } from '@/api/shared';
import { GlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { openRoute } from '@/common/openRoute';
import { explain, useAsk } from '@/data/ask';
import { GrowingList, unpaged } from '@/data/GrowingList';
import { Card } from '@/ui/Card';
import { textIcon } from '@/ui/textIcon';
import { Words } from '@/ui/Words';
import { AddedOn } from './AddedOn';

export function MaterialsScreen() {
  const asked = useAsk({ query: GET_MATERIALS, whole: true });
  const list = unpaged(asked, asked.data?.materials);
  return (
    <GrowingList
      list={list}
      id={({ id }) => id ?? ''}
      reload={<GlobalRefreshControl />}
      row={({ id, title, type, description, createdAt }) => (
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
      )}
      empty={{
        icon: BOOKS,
        title: 'No Materials Found',
        text: 'No learning materials are available at the moment. Check back later.',
      }}
      failure={{ text: `Error loading materials: ${explain(list.trouble)}` }}
    />
  );
}

/**
 * Made once for the module, so each render passes the same icon. It can stand below the screen
 * because it is read only when the screen renders.
 */
const BOOKS = textIcon('📚');
