/*
 * Shows the category name, the note and the stored photos of an observation, and takes the
 * observation's type from the query's result, so that it follows the document.
 */
import type { ResultOf } from '@/api/graphql';
import { Words } from '@/ui/Words';
import type { GET_STUDENT_OBSERVATIONS } from '../documents';
import { StoredPhotos } from '../photos';

/**
 * NonNullable removes null from the answer and from its list, and [number] picks a row.
 */
export type Observation = NonNullable<
  NonNullable<ResultOf<typeof GET_STUDENT_OBSERVATIONS>['getStudentObservations']>['observations']
>[number];

export const observationId = (observation: Observation) => observation.observationId;

/** The text of an observation, for principals and parents. */
export const ObservationText = ({ observation: { category, note, attachments } }: { observation: Observation }) => (
  <>
    {category?.name ? (
      <Words size="md" bold>
        {category.name}
      </Words>
    ) : null}
    <Words style={{ lineHeight: 20 }}>{note}</Words>
    <StoredPhotos attachments={attachments} />
  </>
);
