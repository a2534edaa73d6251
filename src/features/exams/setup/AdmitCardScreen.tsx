/*
 * Lists the admit cards of the chosen examination and sends a print or download request for one of
 * them. The chosen `examId` drives the query, its answer gives the rows, and the two buttons on a
 * row pass the card's id and an action to `send`. While there are no rows, `none` either asks for
 * an examination or leaves it to `Answered` to present the state of the query.
 */
import { Answered, useAsk } from '@/data/ask';
import { useSendOnce } from '@/data/sendOnce';
import { Button } from '@/ui/Button';
import { Card, EmptyCard, Line } from '@/ui/Card';
import { Section } from '@/ui/Section';
import { joinParts } from '@/ui/text';
import { Words } from '@/ui/Words';
import { GET_ADMIT_CARD_LIST, PRINT_OR_DOWNLOAD } from '../documents';
import { outcome, PickerCard, SetupList, useExamChoice } from './parts';

/**
 * The first word of each pair goes to the school as the action, the second is the label on the
 * button and in the description of the request.
 */
const ACTIONS = [
  ['print', 'Print PDF'],
  ['download', 'Download'],
] as const;

/** The admit cards of an examination. The buttons only ask the school for a card, and bring no file to the phone. */
export function AdmitCardScreen() {
  const { exams, examId, setExam } = useExamChoice();
  const cards = useAsk({
    query: GET_ADMIT_CARD_LIST,
    variables: { input: { examId } },
    skip: !examId,
    fetchPolicy: 'no-cache',
  });
  const rows = cards.data?.getAdmitCardList.admitCards ?? [];
  // One flag serves the whole list: while a request is under way, the buttons on all cards are
  // disabled, not just those of the card that was pressed.
  const [send, sending] = useSendOnce(PRINT_OR_DOWNLOAD, outcome('Request sent', 'Request failed'), {
    verb: 'Request',
    // Puts the request into words a person knows, since the variables hold just an id and an
    // action: 'print' becomes the student's name with 'Print PDF'.
    says: ({ admitCardId, action }) =>
      joinParts(
        [
          rows.find((one) => one.admitCardId === admitCardId)?.studentName,
          ACTIONS.find(([one]) => one === action)?.[1],
        ],
        ', ',
      ),
    to: ({ admitCardId }) => admitCardId,
    maybe: 'The school office may have got the request all the same: please ask there before you send it again.',
  });

  return (
    <SetupList
      title="Admit Card"
      asked={cards}
      rows={rows}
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
                of={studentName}
                look="outlined"
                disabled={sending}
                onPress={() => send({ admitCardId: admitCardId ?? '', action })}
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
