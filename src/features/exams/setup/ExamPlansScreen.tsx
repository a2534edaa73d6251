/*
 * Shows two plans for a chosen examination. The seat plan needs a shift as well, whereas the
 * teacher plan needs the examination and the current academic year, so the duties can appear
 * before a shift is chosen and don't change with it. The duties are the rows of the `SetupList`,
 * while the pickers and the seat plan are its children.
 */
import { useState } from 'react';
import { useCurrentAcademicYear } from '@/core/years';
import { Answered, useAsk } from '@/data/ask';
import { choicesOf } from '@/data/choices';
import { Card, EmptyCard } from '@/ui/Card';
import { Section } from '@/ui/Section';
import { Words } from '@/ui/Words';
import { GET_EXAM_SHIFTS, GET_SEAT_PLAN_BY_EXAM_ID, GET_TEACHER_PLAN_BY_EXAM } from '../documents';
import { PickerCard, SetupList, useExamChoice } from './parts';

/** How many students sit in each room during a shift of an examination, and which teachers supervise them. */
export function ExamPlansScreen() {
  const { academicYearId } = useCurrentAcademicYear();
  const { exams, examId, setExam } = useExamChoice();
  const [shiftId, setShift] = useState('');
  // Each pair holds the name to show and the id to select. Without an examination the query is
  // skipped, and the picker for shifts isn't rendered either.
  const shifts = choicesOf(useAsk({ query: GET_EXAM_SHIFTS, variables: { examId }, skip: !examId }), (data) =>
    data.getExamShifts.shifts?.map((one) => [one.name, one.shiftId]),
  );
  // The plans never come from the cache, since an old one would send people to the wrong room.
  const seats = useAsk({
    query: GET_SEAT_PLAN_BY_EXAM_ID,
    variables: { examId, shiftId },
    skip: !examId || !shiftId,
    fetchPolicy: 'no-cache',
  });
  // The query takes no shift, so these are the duties of the whole examination. It also waits for
  // the academic year, which is part of its input.
  const duties = useAsk({
    query: GET_TEACHER_PLAN_BY_EXAM,
    variables: { input: { examId, year: academicYearId } },
    skip: !examId || !academicYearId,
    fetchPolicy: 'no-cache',
  });

  // Without an examination `none` is null, so the teacher plan has no prompt of its own: the seat
  // plan section already asks for an examination. A duty without a role is shown as 'Invigilator'.
  return (
    <SetupList
      title="Seat & Teacher Plan"
      asked={duties}
      rows={duties.data?.getTeacherDutiesByExam.teacherPlan?.duties ?? []}
      none={
        examId ? (
          <Answered card asked={duties}>
            {() => <EmptyCard title="No teacher plan found." />}
          </Answered>
        ) : null
      }
      row={(duty) => (
        <Card>
          <Words strong>{duty.role || 'Invigilator'}</Words>
          <Words size="sm" quiet>
            Teacher {duty.teacherId} · Room {duty.roomId}
          </Words>
          <Words size="sm" quiet>
            {duty.date} · {duty.startTime} - {duty.endTime}
          </Words>
        </Card>
      )}
    >
      <PickerCard
        label="Exam"
        {...exams}
        value={examId}
        onSelect={(id) => {
          setExam(id);
          // A shift is chosen from the list of one examination. Without this reset the seat query
          // would run with the new `examId` and the shift of the previous one, and the section
          // would not ask for a shift again.
          setShift('');
        }}
      />
      {examId ? (
        <PickerCard label="Shift" {...shifts} value={shiftId} onSelect={setShift} empty="No shifts for this exam." />
      ) : null}
      <Section title="Seat Plan">
        {examId && shiftId ? (
          <Answered card asked={seats}>
            {({ getSeatPlanByExamId: plan }) =>
              plan.seatPlan?.rooms?.length ? (
                plan.seatPlan.rooms.map((room) => (
                  <Card key={room.roomId}>
                    <Words strong>{room.name}</Words>
                    <Words size="sm" quiet>
                      Capacity {room.capacity} · Remaining {room.remainingCapacity}
                    </Words>
                    <Words size="sm" quiet>
                      {room.students?.length ?? 0} assigned students
                    </Words>
                  </Card>
                ))
              ) : (
                <EmptyCard title="No seat plan found." />
              )
            }
          </Answered>
        ) : (
          <EmptyCard title={`Select ${examId ? 'a shift' : 'an exam'} to view seat plan.`} />
        )}
      </Section>
      <Section title="Teacher Plan" />
    </SetupList>
  );
}
