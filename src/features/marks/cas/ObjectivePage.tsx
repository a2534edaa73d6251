/*
 * Provides the shared frame of the two CAS screens: the filters for class, section and subject,
 * and the themes they lead to. The hook holds the choice and runs the query, and the page draws
 * what the hook returned. A screen calls the hook itself and passes the result in, because it
 * needs the chosen room for its own sheets as well. The themes are handed to the screen's
 * `children` function, which decides how they look.
 */
import type { ReactNode } from 'react';
import type { ResultOf } from '@/api/graphql';
import { labelOf, useTeachingChoices } from '@/common/exams/teachingChoices';
import { useCurrentAcademicYear } from '@/core/years';
import { Answered, useAsk } from '@/data/ask';
import { Card, Line } from '@/ui/Card';
import { Page } from '@/ui/Page';
import { Pill } from '@/ui/Pill';
import { Placeholder } from '@/ui/Placeholder';
import { Select } from '@/ui/Select';
import { useCascade } from '@/ui/useCascade';
import { Words } from '@/ui/Words';
import { GET_THEMES_QUERY } from '../documents';

/**
 * One theme, with the null cases taken away, since `children` is called with a list that has been
 * checked.
 */
export type CasTheme = NonNullable<NonNullable<ResultOf<typeof GET_THEMES_QUERY>['getThemes']>['themes']>[number];

/**
 * The order matters: a field is shown once the level before it has a value. With just a class
 * chosen, the fields are class and section. The names are also the keys of `cascade.values` and
 * `choices`.
 */
const LEVELS = ['class', 'section', 'subject'] as const;

/** The choice of class, section and subject, and the themes of the chosen subject. */
export function useObjectives() {
  const { academicYearId } = useCurrentAcademicYear();
  const cascade = useCascade(LEVELS);
  const { class: classId, section: sectionId, subject: subjectId } = cascade.values;
  const choices = useTeachingChoices('tree', cascade.values, { yearless: true });
  // The query for the themes is skipped until all three are chosen. The page uses the same flag
  // for the action, so that nothing can be added to an incomplete room.
  const isComplete = Boolean(classId && sectionId && subjectId);
  // Without a current year the field is left out altogether, and the themes are still asked for.
  // This object is also what a new theme is sent with, so a field added here ends up in that
  // request too.
  const room = { classId, sectionId, subjectId, ...(academicYearId && { academicYearId }) };
  const themes = useAsk({
    query: GET_THEMES_QUERY,
    variables: { input: room },
    skip: !isComplete,
    fetchPolicy: 'no-cache',
    whole: true,
  });
  return { cascade, choices, isComplete, room, themes };
}

type ObjectivePageProps = {
  /**
   * Has to come from the same `useObjectives` call whose `room` the screen uses. A second call
   * would keep a choice of its own.
   */
  objectives: ReturnType<typeof useObjectives>;
  /** The text for a subject without themes. */
  empty: string;
  /** Shown above the themes, once a subject is chosen. */
  action?: ReactNode;
  children: (themes: readonly CasTheme[]) => ReactNode;
};

export function ObjectivePage({
  objectives: { cascade, choices, isComplete, themes },
  empty,
  action,
  children,
}: ObjectivePageProps) {
  const { academicYear } = useCurrentAcademicYear();
  // The themes are asked for again just when the choice is complete, because a skipped query has
  // no ids to send. Otherwise `false` stands in the list, which `Promise.all` accepts as a
  // finished value.
  const reload = () => Promise.all([choices.tree.refetch(), isComplete && themes.refetch()]);
  return (
    <Page reload={reload}>
      {choices.class.isLoading ? (
        <Placeholder text="Loading classes..." />
      ) : (
        <>
          <Card>
            <Words heading size="md" bold>
              Filters
            </Words>
            <Line apart>
              <Words quiet>Academic Year</Words>
              <Pill text={academicYear?.academicYear || '—'} tone="emerald" />
            </Line>
            {/* A field appears when the one above it has a value. */}
            {LEVELS.filter((_, at) => at === 0 || cascade.values[LEVELS[at - 1] ?? 'class']).map((level) => {
              // React wants `key` given directly and not through a spread, so it is taken out
              // here. `value` is taken out because it is checked against the choices first.
              const { key, value, ...field } = cascade.field(level, choices[level]);
              return (
                <Select
                  key={key}
                  {...field}
                  // If the choices don't contain the chosen id, the field would show the id itself instead of the placeholder.
                  value={labelOf(choices[level], value ?? '') ? value : ''}
                  placeholder={`Select ${field.label}`}
                />
              );
            })}
          </Card>
          {isComplete ? action : null}
          {isComplete ? (
            <Answered asked={themes} card waiting={<Placeholder text="Loading themes..." />}>
              {({ getThemes }) =>
                getThemes.themes?.length ? (
                  children(getThemes.themes)
                ) : (
                  <Words quiet centred>
                    {empty}
                  </Words>
                )
              }
            </Answered>
          ) : null}
        </>
      )}
    </Page>
  );
}
