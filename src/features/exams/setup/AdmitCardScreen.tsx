import { Answered, useAsk } from '@/data/ask';
import { useSendOnce } from '@/data/sendOnce';
import { Button } from '@/ui/Button';
import { Card, EmptyCard, Line } from '@/ui/Card';
import { Section } from '@/ui/Section';
import { Words } from '@/ui/Words';
import { GET_ADMIT_CARD_LIST, PRINT_OR_DOWNLOAD } from '../documents';
import { ADMIN, outcome, PickerCard, SetupList, useExamChoice } from './parts';

const ACTIONS = [
  ['print', 'Print PDF'],
  ['download', 'Download'],
] as const;

/** The admit cards of an examination. The school prints them; nothing comes to this phone. */
export function AdmitCardScreen() {
  const { exams, examId, setExam } = useExamChoice();
  const cards = useAsk({
    query: GET_ADMIT_CARD_LIST,
    variables: { input: { examId } },
    skip: !examId,
    fetchPolicy: 'no-cache',
  });
  const [send, sending] = useSendOnce(PRINT_OR_DOWNLOAD, outcome('Request sent', 'Request failed'), {
    verb: 'Request',
    maybe: 'The school office may have got the request all the same: please ask there before you send it again.',
    onRefused: () => cards.refetch().catch(() => {}),
  });
  const handlePrint = (admitCardId: string, action: 'print' | 'download') => send({ admitCardId, action });

  return (
    <SetupList
      title="Admit Card"
      asked={cards}
      rows={cards.data?.getAdmitCardList?.admitCards ?? []}
      none={
        examId ? (
          <Answered card asked={cards}>
            {() => <EmptyCard title="No admit cards found for this exam." />}
          </Answered>
        ) : (
          <EmptyCard title="Select an exam to view admit cards." />
        )
      }
      row={({ admitCardId, studentName, className, sectionName, studentRollNumber, symbolNumber }) => (
        <Card>
          <Words strong>{studentName}</Words>
          <Words size="sm" quiet>
            {className} {sectionName} · Roll {studentRollNumber || '-'}
          </Words>
          <Words size="sm" quiet>
            Symbol: {symbolNumber || 'Not set'}
          </Words>
          <Line>
            {ACTIONS.map(([action, label]) => (
              <Button
                key={action}
                label={label}
                spoken={`${label}, ${studentName}`}
                look="outlined"
                color={ADMIN}
                disabled={sending}
                onPress={() => handlePrint(admitCardId ?? '', action)}
                style={{ flex: 1 }}
              />
            ))}
          </Line>
        </Card>
      )}
    >
      <PickerCard label="Exam" {...exams} value={examId} onSelect={setExam} />
      <Section title="Admit Cards" />
    </SetupList>
  );
}
