/*
 * Lets the principal choose an absent teacher, lists that teacher's classes on a day, and gives a
 * class a substitute. The absent teacher belongs to the parent and comes back as a prop, while the
 * panel itself keeps only which picker is open. Choosing a teacher starts the query for the
 * classes, a class's button opens the second picker, and the choice made there goes to `give`,
 * which sends the mutation.
 */
import BookOpen from 'lucide-react-native/icons/book-open';
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import { useState } from 'react';
import { View } from 'react-native';
import { ADMIN_ASSIGN_CLASS_PERIOD_TEACHER, GET_TEACHER_CLASS_PERIODS_FOR_DATE } from '@/api/principal';
import { PeriodCard, periodId, periodKey } from '@/common/PeriodCard';
import { type FoundTeacher, TeacherPickerModal } from '@/common/people/TeacherPickerModal';
import { Answered, useAsk } from '@/data/ask';
import { useBegin } from '@/data/begin';
import { useSend } from '@/data/send';
import { useServer } from '@/data/server';
import { Button } from '@/ui/Button';
import { Card, EmptyCard, Line } from '@/ui/Card';
import { joinParts } from '@/ui/text';
import { RoleColors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { type Period, placeAndTime, words } from './periods';

const { primary } = RoleColors.Principal;

type AssignPanelProps = {
  day: string;
  absent: FoundTeacher | undefined;
  onAbsent: (teacher: FoundTeacher) => void;
};

/** The classes of an absent teacher. Each shows its substitute, or a button to choose one. */
export function AssignPanel({ day, absent, onAbsent }: AssignPanelProps) {
  const [choosing, setChoosing] = useState(false);
  /** The class for which a substitute is being chosen. */
  const [openId, setOpen] = useState<string>();
  const fromTeacherId = absent?.personalInfoId ?? '';
  // Nothing is asked until a teacher is chosen. `network-only` asks the server instead of
  // answering from the cache, since the principal decides here by which classes still lack a
  // substitute.
  const asked = useAsk({
    query: GET_TEACHER_CLASS_PERIODS_FOR_DATE,
    variables: { teacherId: fromTeacherId, date: day },
    skip: !fromTeacherId,
    fetchPolicy: 'network-only',
    whole: true,
  });
  // Only the id is kept in state, and the class is looked up in the latest answer. If a reload
  // shows that the class has got a substitute or is gone, the picker closes by itself.
  const open = asked.data?.getTeacherClassPeriodsForDate.periods?.find((one) => periodId(one) === openId);
  const begin = useBegin(!!open);
  const server = useServer();
  const [assign, assigning] = useSend(ADMIN_ASSIGN_CLASS_PERIOD_TEACHER, words('Proxy Assigned'));

  // Sends the substitute for one class. The class is passed in, so `unchanged` keeps checking the
  // same one even if `open` changes while the request is under way.
  async function give(period: Period, { personalInfoId }: FoundTeacher) {
    const toTeacherId = personalInfoId ?? '';
    // Asks the server afresh whether the class still has no exchange status, which means that no
    // assignment has taken hold. A class that is missing from the answer counts as unchanged too.
    async function unchanged() {
      const variables = { teacherId: fromTeacherId, date: day };
      const { getTeacherClassPeriodsForDate: found } = await server(GET_TEACHER_CLASS_PERIODS_FOR_DATE, variables);
      return !found.periods?.find((one) => periodId(one) === periodId(period))?.exchange?.status;
    }
    const input = { ...periodKey(day, period), fromTeacherId, toTeacherId };
    // The picker closes only after a successful answer. Otherwise it stays open, and the principal
    // can choose again without looking for the class.
    if (await assign({ input }, { unchanged, begin })) setOpen(undefined);
  }
  return (
    <View style={{ gap: Spacing.md }}>
      <Card framed onPress={() => setChoosing(true)}>
        <Line apart>
          <Words size="md" quiet={!absent}>
            {absent?.fullName || 'Choose absent teacher'}
          </Words>
          <ChevronDown size={20} color={primary} />
        </Line>
      </Card>
      {absent ? (
        <Answered card asked={asked}>
          {({ getTeacherClassPeriodsForDate: answer }) => (
            <>
              {answer.periods?.length ? (
                answer.periods.map((period) => (
                  <PeriodCard
                    key={periodId(period)}
                    icon={BookOpen}
                    subject={period.subjectName}
                    lines={[placeAndTime(period)]}
                  >
                    {period.exchange?.status ? (
                      <Words strong>
                        Proxy: {period.exchange.toTeacherName} ({period.exchange.status})
                      </Words>
                    ) : (
                      <Button
                        label="Assign Proxy"
                        of={joinParts([period.subjectName, placeAndTime(period)], ', ')}
                        look="outlined"
                        disabled={assigning || asked.loading}
                        onPress={() => setOpen(periodId(period))}
                        style={{ marginTop: Spacing.xs }}
                      />
                    )}
                  </PeriodCard>
                ))
              ) : (
                <EmptyCard title="No periods scheduled for this teacher on this date." />
              )}
            </>
          )}
        </Answered>
      ) : null}
      <TeacherPickerModal
        visible={choosing}
        title="Choose Absent Teacher"
        onClose={() => setChoosing(false)}
        onSelect={(teacher) => {
          // The parent keeps the teacher, so the choice outlives this panel when it is hidden or
          // made anew for another day.
          onAbsent(teacher);
          setChoosing(false);
        }}
      />
      <TeacherPickerModal
        visible={open !== undefined && !open.exchange?.status}
        excludeTeacherId={fromTeacherId}
        busy={assigning}
        onClose={() => setOpen(undefined)}
        onSelect={(teacher) => open && give(open, teacher)}
      />
    </View>
  );
}
