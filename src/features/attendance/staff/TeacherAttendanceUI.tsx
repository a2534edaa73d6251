/*
 * Shows how the teachers attended on one day, with figures, a filter and a row for each teacher.
 * Both queries are set up on every render, but the role skips at least one of them, and `asked`
 * and `rows` give the rest of the screen one shape to work with. `teacherDay` then reduces each
 * teacher to the chosen day, and the figures, the filter and the button for absences all work on
 * that result. The rows and that button report what they have sent through `reload`, which is
 * built on the query of the whole list.
 */
import User from 'lucide-react-native/icons/user';
import { useState } from 'react';
import { GET_PAGINATED_TEACHER_ATTENDANCE } from '@/api/principal';
import { DayButton } from '@/calendar/DayButton';
import { PrincipalHeader } from '@/common/headers/roleHeaders';
import { useAuth } from '@/core/auth';
import { useDay } from '@/core/day';
import { normalizeRoleValue } from '@/core/roles';
import { Answered, type Asked, figure, Outdated, useAsk } from '@/data/ask';
import { ListFoot, usePagedList } from '@/data/paged';
import { useSend } from '@/data/send';
import { Button } from '@/ui/Button';
import { ButtonRow } from '@/ui/ButtonRow';
import { Card } from '@/ui/Card';
import { confirm, tell } from '@/ui/dialogs';
import { Figures } from '@/ui/Figures';
import { List } from '@/ui/List';
import { Placeholder } from '@/ui/Placeholder';
import { ScrollView } from '@/ui/scrolling';
import { Colors, inkOf, Spacing, Tones } from '@/ui/tokens';
import { GET_ADMIN_TEACHER_ATTENDANCE, MARK_ADMIN_TEACHERS_ABSENT } from '../documents';
import { updated } from '../overview/updated';
import { useReload } from '../overview/useReload';
import { TeacherRow } from './TeacherRow';
import { STATUSES, type Status, type Teacher, type TeacherDay, teacherDay } from './teacherDay';

const BLUE = Tones.blue.icon;
const FILTERS = ['all', 'present', 'absent', 'Not done yet'] as const;

/** The attendance of all teachers on one day. Administrators load the whole list and can correct it. Others only read it, page by page. */
export function TeacherAttendanceUI() {
  const { userDetails } = useAuth();
  // While the user is unknown this is false, which skips the whole list, and the paged query is
  // skipped by its own test for `userDetails`. So nothing is requested before the role is known.
  const isAdmin = normalizeRoleValue(userDetails?.role) === 'Admin';
  const [day, setDay] = useDay();
  const [filter, setFilter] = useState<(typeof FILTERS)[number]>('all');
  // Kept here and not in the row, so that a row which the filter removes and brings back still
  // shows that it is being saved.
  const [saving, setSaving] = useState<Record<string, boolean>>({});

  const whole = useAsk({
    query: GET_ADMIN_TEACHER_ATTENDANCE,
    variables: { date: day },
    skip: !isAdmin,
    fetchPolicy: 'network-only',
  });
  const paged = usePagedList({
    query: GET_PAGINATED_TEACHER_ATTENDANCE,
    filters: { date: day },
    // `limit` and `size` are the same number of rows per page, so change them together.
    page: (page) => ({ page, limit: 10 }),
    size: 10,
    read: (data) => ({ rows: data.getAllTeacherAttendanceForPrincipal }),
    id: ({ teacherId }) => teacherId,
    skip: isAdmin || !userDetails,
    fetchPolicy: 'network-only',
  });
  const reload = useReload(whole.refetch);
  // The paged list calls its error `trouble`. Renaming it lets `figure`, `Outdated` and `Answered`
  // treat both lists alike.
  const asked: Asked = isAdmin ? whole : { ...paged, error: paged.trouble };
  const rows: readonly Teacher[] = isAdmin ? (whole.data?.getAllTeacherAttendance ?? []) : paged.rows;
  const teachers = rows.map((one) => teacherDay(one, day));
  // Counts before the filter is applied, so choosing "Absent" leaves the figures as they are. For
  // a paged list they cover the pages loaded so far.
  const count = (status: Status) => figure(asked, teachers.filter((one) => one.status === status).length);

  // Pulling to reload fetches the whole list again for an administrator, while a paged list starts
  // over. Only the paged list loads more when its end is reached.
  return (
    <List
      header={<PrincipalHeader title="Teacher Attendance" />}
      rows={teachers.filter(({ status }) => filter === 'all' || filter === status)}
      id={({ id }) => id}
      reload={isAdmin ? whole.refetch : paged.restart}
      color={BLUE}
      onEnd={isAdmin ? undefined : paged.loadMore}
      top={
        <>
          <DayButton day={day} onDay={setDay} title="Select Attendance Date" english="long" />
          {rows.length ? <Outdated asked={asked} /> : null}
          <Card style={{ padding: Spacing.md }}>
            <Figures
              items={[
                ['Present', count('present'), inkOf(STATUSES.present.color)],
                ['Absent', count('absent'), inkOf(STATUSES.absent.color)],
                ['Pending', count('Not done yet'), inkOf(STATUSES['Not done yet'].color)],
              ]}
            />
          </Card>
          {isAdmin ? <AbsentButton day={day} teachers={teachers} onSent={reload} /> : null}
          <ScrollView horizontal showsHorizontalScrollIndicator={false} role="radiogroup" aria-label="Filter">
            <ButtonRow
              buttons={FILTERS.map((one) => ({
                label: one === 'all' ? 'All' : STATUSES[one].label,
                spoken: `Filter by ${one}`,
                onPress: () => setFilter(one),
                colors: one === filter ? CHOSEN : OTHER,
                chosen: one === filter,
              }))}
            />
          </ScrollView>
        </>
      }
      empty={
        <Answered asked={asked} card failure={{ text: 'Failed to load teachers. Please try again.' }}>
          {() => (
            <Placeholder
              icon={User}
              title="No teachers found"
              text="Try adjusting your filters"
              // The filter only searches the pages that have been loaded, so further pages may have matches.
              retry="Load more"
              onRetry={!isAdmin && paged.more ? paged.loadMore : undefined}
            />
          )}
        </Answered>
      }
      end={isAdmin || !rows.length ? null : <ListFoot list={paged} color={BLUE} />}
      row={(teacher) => {
        // With the day in the key, such as '2025-06-02 asha', a teacher who is being saved on one
        // day doesn't appear busy on another. As the React key it also gives the row a fresh state
        // for each day.
        const key = `${teacher.day} ${teacher.id}`;
        return (
          <TeacherRow
            key={key}
            teacher={teacher}
            isAdmin={isAdmin}
            saving={saving[key] ?? false}
            onSaving={(now) => setSaving((old) => ({ ...old, [key]: now }))}
            onSent={reload}
          />
        );
      }}
    />
  );
}

/**
 * These two stand below the component that uses them. That works because they are read when it
 * renders, after the whole module has run.
 */
const CHOSEN = [Colors.surface, BLUE, BLUE] as const;
const OTHER = [Colors.textSecondary, Colors.border, Tones.slate.bg] as const;

type AbsentButtonProps = { day: string; teachers: readonly TeacherDay[]; onSent: () => Promise<unknown> };

/**
 * The same component under a second name, by which the tests import it.
 */
export const TeacherAttendanceScreen = TeacherAttendanceUI;

/** Marks all teachers absent who have no record for the day. The server finds out who they are. */
function AbsentButton({ day, teachers, onSent }: AbsentButtonProps) {
  const [send, marking] = useSend(MARK_ADMIN_TEACHERS_ABSENT, updated);
  // Counts the loaded teachers whose record has no id. The number serves the early return and the
  // question, while the request carries nothing but the date.
  const missing = teachers.filter(({ record }) => !record.attendanceId).length;
  async function mark() {
    if (!missing) return tell('Attendance complete', 'All teachers already have attendance for this date.');
    const question = `Mark ${missing} unmarked teacher${missing === 1 ? '' : 's'} absent for ${day}?`;
    if (!(await confirm('Mark absent', question, 'Mark absent', { destructive: true }))) return;
    // `send` is told not to refresh because `onSent` loads the list next. Its result isn't looked
    // at, so the list is also loaded again after a refusal.
    await send({ input: { date: day } }, { refresh: 'none' });
    await onSent();
  }
  // Disabled while no teachers are loaded. `missing` would be 0 then, and a press would wrongly
  // say that all have attendance.
  return (
    <Button
      label="Mark Unmarked Teachers Absent"
      color={Tones.red.icon}
      busy={marking}
      busyLabel="Marking..."
      disabled={!teachers.length}
      onPress={mark}
    />
  );
}
