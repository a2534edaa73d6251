// What the screens that set up examinations have in common.
import { FlashList } from '@shopify/flash-list';
import { type ReactElement, type ReactNode, useState } from 'react';
import { ScrollView, View } from 'react-native';
import { GET_CLASS_LIST } from '@/api/principal';
import { useCurrentAcademicYear } from '@/core/years';
import { ModuleHeader } from '@/shell/ModuleHeader';
import { AboveKeyboard } from '@/ui/AboveKeyboard';
import { Card } from '@/ui/Card';
import { type Chip, ChipRow } from '@/ui/ChipRow';
import { type Asked, explain, type Outcome, useAsk } from '@/ui/data';
import { RoleColors, Spacing } from '@/ui/tokens';
import { FIND_ALL_EXAMS, GET_SUBJECT_LIST } from '../documents';

export const ADMIN = RoleColors.Admin.primary;

/** What the screens say after a change; the server's own message stands in place of the texts. */
export const outcome = (done: string, lost: string): Outcome => ({
  done: [done, 'Request completed.'],
  refused: [lost, 'Request completed.'],
  failed: [lost, 'Please try again.'],
});

type Page = { title: string; children: ReactNode };

export const SetupPage = ({ title, children }: Page) => (
  <View style={{ flex: 1 }}>
    <ModuleHeader kicker="Examination Module" title={title} />
    <AboveKeyboard>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={{ gap: Spacing.base, padding: Spacing.base }}
      >
        {children}
      </ScrollView>
    </AboveKeyboard>
  </View>
);

type List<Row> = Page & {
  rows: readonly Row[];
  /** In place of the rows. */
  none: ReactElement | null;
  row: (one: Row) => ReactElement;
};

/** A page that ends with many rows. */
export const SetupList = <Row,>({ title, children, rows, none, row }: List<Row>) => (
  <View style={{ flex: 1 }}>
    <ModuleHeader kicker="Examination Module" title={title} />
    <FlashList
      data={rows}
      renderItem={({ item }) => row(item)}
      ItemSeparatorComponent={Gap}
      ListHeaderComponent={<View style={{ gap: Spacing.base, paddingBottom: Spacing.md }}>{children}</View>}
      ListEmptyComponent={none}
      contentContainerStyle={{ padding: Spacing.base }}
    />
  </View>
);
const Gap = () => <View style={{ height: Spacing.md }} />;

/** The first examinations of the active year. Without a year, it is the year that failed or is still to come. */
export function useExams(limit = 30) {
  const { academicYearId, loading, error, refetch } = useCurrentAcademicYear();
  const asked = useAsk({
    query: FIND_ALL_EXAMS,
    variables: { input: { academicYearId, page: 1, limit } },
    skip: !academicYearId,
  });
  const exams = asked.data?.findAllExams?.exams ?? [];
  return {
    ...(academicYearId ? asked : { data: undefined, loading, error, failed: Boolean(error), refetch }),
    exams,
    items: exams.map((one) => ({ value: one.examId ?? '', label: one.examName })),
  };
}

/** One of them to choose; a choice ends with its year. */
export function useExamChoice() {
  const exams = useExams();
  const [chosen, setExam] = useState('');
  const exam = exams.items.find((one) => one.value === chosen);
  return { exams, exam, examId: exam?.value ?? '', setExam };
}

export function useClassChoice() {
  const asked = useAsk({ query: GET_CLASS_LIST });
  const items = asked.data?.classrooms?.map((one) => ({ value: one.classId ?? '', label: one.className })) ?? [];
  return { ...asked, items };
}

export function useSubjects(classId: string) {
  const asked = useAsk({ query: GET_SUBJECT_LIST, variables: { classId }, skip: !classId });
  const items =
    asked.data?.findSubjectsByClassId?.map((one) => ({ value: one.subjectId ?? '', label: one.subjectName })) ?? [];
  return { ...asked, items };
}

type PickerCardProps = {
  title: string;
  /** The question that brings the items, which come with it. */
  of: Asked & { items: readonly Chip[] };
  value: string;
  onSelect: (value: string) => void;
  empty?: string;
};

export const PickerCard = ({ title, of, empty = 'No items found.', ...choice }: PickerCardProps) => (
  <Card>
    <ChipRow
      label={title}
      items={of.items}
      color={ADMIN}
      isLoading={of.loading && !of.data}
      error={of.failed ? explain(of.error) : undefined}
      onRetry={of.refetch}
      empty={empty}
      {...choice}
    />
  </Card>
);
