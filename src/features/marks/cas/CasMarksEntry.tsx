/*
 * Lets a teacher find an elaboration and score a class section on it. The choice of class, section
 * and subject leads to a tree of themes. A press on an elaboration puts its id and names into
 * state, which mounts a score sheet over the page, and closing the sheet clears that state again.
 * The roster and the arrangement of the students are held here and handed to the sheet, so they
 * outlast a single opening.
 */
import BookOpen from 'lucide-react-native/icons/book-open';
import { useState } from 'react';
import type { Order } from '@/common/people/students';
import { useAsk } from '@/data/ask';
import { Card, Column, Line } from '@/ui/Card';
import { useUnfolded } from '@/ui/Expandable';
import { joinParts } from '@/ui/text';
import { Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { TEACHER_GREEN } from '../colors';
import { GET_STUDENT_LIST_FOR_CLASS_SECTION_WISE } from '../documents';

import { ObjectivePage, useObjectives } from './ObjectivePage';
import { ObjectiveTree } from './ObjectiveTree';
import { type Scored, ScoreSheet } from './ScoreSheet';

export const CasMarksEntryScreen = () => <CasMarksEntry />;

/** The objectives of a subject. A press on an elaboration opens the students' scores for it. */
export function CasMarksEntry() {
  const objectives = useObjectives();
  const { classId, sectionId, academicYearId } = objectives.room;
  // The roster depends on the class, section and year but not on the subject, so it can load while
  // the teacher is still choosing. Without a current year it is skipped, although the themes are
  // still asked for. The sheet gets the whole query, not just its rows, because it also shows its
  // loading state and its failure.
  const roster = useAsk({
    query: GET_STUDENT_LIST_FOR_CLASS_SECTION_WISE,
    variables: { searchQuery: '', filters: { class: classId, section: sectionId, academicYearId } },
    skip: !classId || !sectionId || !academicYearId,
    fetchPolicy: 'no-cache',
    whole: true,
  });
  // Held above the tree, so what is unfolded doesn't depend on the tree staying mounted.
  const unfolded = useUnfolded();
  // Undefined while no sheet is open. Clearing it unmounts the sheet, so the next press starts a
  // fresh one with its own queries.
  const [scored, setScored] = useState<Scored>();
  // An arrangement chosen for one elaboration still applies to the next one that is opened,
  // because the sheet itself is gone in between.
  const [order, setOrder] = useState<Order>('roll');
  return (
    <>
      <ObjectivePage objectives={objectives} empty="No themes found. Please create themes first in Objective Setup.">
        {(themes) => (
          <ObjectiveTree
            themes={themes}
            unfolded={unfolded}
            themeHead={({ keyLearningOutcomes }) => (keyLearningOutcomes?.length ? null : <Missing what="outcomes" />)}
            kloHead={({ elaborations }) => (elaborations?.length ? null : <Missing what="elaborations" />)}
            elaboration={({ elaborationId, description }, klo, theme) => (
              <Card
                framed
                aria-label={joinParts([description, 'Enter marks'], ', ')}
                onPress={() =>
                  setScored({
                    elaborationId: elaborationId ?? '',
                    description: description ?? '',
                    path: joinParts([theme.name, klo.description], ' - '),
                  })
                }
                style={{ padding: Spacing.md }}
              >
                <Line>
                  <BookOpen size={20} color={TEACHER_GREEN} />
                  <Column>
                    <Words lines={2}>{description}</Words>
                    <Words size="sm" strong color={TEACHER_GREEN}>
                      Enter marks
                    </Words>
                  </Column>
                </Line>
              </Card>
            )}
          />
        )}
      </ObjectivePage>
      {scored ? (
        <ScoreSheet
          {...scored}
          room={objectives.room}
          roster={roster}
          order={order}
          onOrder={setOrder}
          onClose={() => setScored(undefined)}
        />
      ) : null}
    </>
  );
}

/** Shown in an unfolded theme or KLO that is empty, so that it doesn't seem to be still loading. */
const Missing = ({ what }: { what: string }) => (
  <Words quiet>{`No ${what} found. Please create ${what} first in Objective Setup.`}</Words>
);
