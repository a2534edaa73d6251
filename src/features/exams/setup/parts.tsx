// What the screens that set up examinations have in common.

import { type ComponentProps, type ReactElement, type ReactNode, useState } from 'react';
import { View } from 'react-native';
import { ModuleHeader } from '@/common/headers/ModuleHeader';
import { useCurrentAcademicYear } from '@/core/years';
import { type Answer, Outdated, useAsk } from '@/data/ask';
import { choicesOf } from '@/data/choices';
import type { Outcome } from '@/data/send';
import { Card } from '@/ui/Card';
import { ChipRow } from '@/ui/ChipRow';
import { List } from '@/ui/List';
import { Page } from '@/ui/Page';
import { RoleColors, Spacing } from '@/ui/tokens';
import { FIND_ALL_EXAMS, GET_SUBJECT_LIST } from '../documents';

export const ADMIN = RoleColors.Admin.primary;

/** The messages after a change. A message from the server replaces the text below the title. */
export const outcome = (done: string, failed: string): Outcome => ({
  done: [done, 'Request completed.'],
  refused: [failed, 'Request completed.'],
  failed: [failed, 'Please try again.'],
});

type Titled = { title: string; children: ReactNode };

export const SetupPage = ({ title, children }: Titled) => (
  <Page header={<ModuleHeader kicker="Examination Module" title={title} />}>{children}</Page>
);

type SetupListProps<Row> = Titled & {
  /** The answer that holds the rows. */
  asked: Answer;
  rows: readonly Row[];
  /** Shown when there are no rows. */
  none: ReactElement | null;
  row: (one: Row) => ReactElement;
};

/** A page with a long list below its `children`. */
export const SetupList = <Row,>({ title, children, asked, rows, none, row }: SetupListProps<Row>) => (
  <List
    header={<ModuleHeader kicker="Examination Module" title={title} />}
    rows={rows}
    id={(_, at) => String(at)}
    row={row}
    top={
      <View style={{ gap: Spacing.base }}>
        {children}
        {rows.length ? <Outdated asked={asked} /> : null}
      </View>
    }
    empty={none}
  />
);

/** The first examinations of the active year. While the year itself is unknown, this tells whether it is loading or has failed. */
export function useExams(limit = 30) {
  const { academicYearId, ...year } = useCurrentAcademicYear();
  const asked = useAsk({
    query: FIND_ALL_EXAMS,
    variables: { input: { academicYearId, page: 1, limit } },
    skip: !academicYearId,
  });
  return academicYearId ? asked : { ...year, data: undefined };
}

/** The examinations to choose from, and the chosen one. The choice ends when another year becomes active. */
export function useExamChoice() {
  const exams = choicesOf(useExams(), (data) => data.findAllExams.exams?.map((one) => [one.examName, one.examId]));
  const [chosen, setExam] = useState('');
  const exam = exams.items.find((one) => one.value === chosen);
  return { exams, exam, examId: exam?.value ?? '', setExam };
}

export const useSubjects = (classId: string) =>
  choicesOf(useAsk({ query: GET_SUBJECT_LIST, variables: { classId }, skip: !classId }), (data) =>
    data.findSubjectsByClassId.map((one) => [one.subjectName, one.subjectId]),
  );

export const PickerCard = ({ empty = 'No items found.', ...choice }: ComponentProps<typeof ChipRow<string>>) => (
  <Card>
    <ChipRow labelled empty={empty} {...choice} />
  </Card>
);
