/*
 * Shows tasks page by page in a growing list, with a status filter above it and, for roles that
 * manage tasks, the form for new tasks and the open deadline requests. The chosen chip goes into
 * the query's filters, so the server does the filtering and not the screen. The loaded rows feed
 * both the cards and the deadline requests, which therefore follow the filter too. The refresh
 * button reloads that same list.
 */
import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import RefreshCw from 'lucide-react-native/icons/refresh-cw';
import { useState } from 'react';
import { View } from 'react-native';
import { QuickAccessHeader } from '@/common/headers/QuickAccessHeader';
import { useAuth } from '@/core/auth';
import { GrowingList } from '@/data/GrowingList';
import { usePagedList } from '@/data/paged';
import { AboveKeyboard } from '@/ui/AboveKeyboard';
import { IconButton } from '@/ui/Button';
import { ChipRow } from '@/ui/ChipRow';
import { Placeholder } from '@/ui/Placeholder';
import { useRefresh } from '@/ui/ReloadControl';
import { Colors, Spacing } from '@/ui/tokens';
import { CreateTask } from './CreateTask';
import { DeadlineRequests } from './DeadlineRequests';
import { GET_TASKS } from './documents';
import { TaskCard } from './TaskCard';
import { managesTasks, statusWord, TASK_STATUSES, type Task } from './tasks';
import { PAGE, taskPage, useFreshCards } from './useTaskChange';

/**
 * The value goes to the server and the label to the person: "IN_PROGRESS" is shown as "IN
 * PROGRESS". "ALL" exists only on this screen and is not a status.
 */
const FILTERS = ['ALL', ...TASK_STATUSES].map((value) => ({ value, label: statusWord(value) }));
/** This screen has the app's own colours for all roles. They are the same as the students'. */
const APP = 'Student';
/**
 * The paged list and the visible list must agree on what identifies a task, so both use this one
 * function.
 */
const idOf = (task: Task) => task.taskId;
const cardOf = (task: Task) => <TaskCard task={task} />;

/** The tasks of the signed-in person. Principals and administrators can also create new ones here. */
export function TaskManagementMobileScreen({ role }: { role: string }) {
  // The person's own role decides. The role from the route is used only when that is unknown.
  const manages = managesTasks(useAuth().userDetails?.role || role || 'Staff');
  useFreshCards();
  const [status, setStatus] = useState('ALL');
  // "ALL" becomes an empty filter, and "COMPLETED" becomes { status: 'COMPLETED' }. The outer
  // `filters` holds the query's variables, and the inner one is the variable of that name.
  const list = usePagedList({
    query: GET_TASKS,
    filters: { filters: status === 'ALL' ? {} : { status } },
    page: taskPage,
    size: PAGE,
    read: ({ getTasks }) => ({ rows: getTasks.tasks }),
    id: idOf,
  });
  const [refresh, refreshing] = useRefresh(list.refetch);
  return (
    <AboveKeyboard>
      <QuickAccessHeader
        role={APP}
        title="Task Management"
        subtitle={manages ? 'Create and track school tasks' : 'View and update assigned tasks'}
        rightAction={
          <IconButton
            label="Refresh tasks"
            icon={RefreshCw}
            color={Colors.textOnPrimary}
            aria-busy={refreshing}
            onPress={refresh}
            style={{ minWidth: 44, minHeight: 44, opacity: refreshing ? 0.5 : 1 }}
          />
        }
      />
      <GrowingList
        list={list}
        id={idOf}
        row={cardOf}
        top={
          <View style={{ gap: Spacing.base, paddingBottom: Spacing.xs }}>
            {manages ? <CreateTask /> : null}
            <ChipRow label="Status" scrolls items={FILTERS} value={status} onSelect={setStatus} />
            {manages ? <DeadlineRequests tasks={list.rows} /> : null}
          </View>
        }
        empty={<Placeholder icon={ClipboardList} title="No Tasks" text="Tasks assigned to you will appear here." />}
      />
    </AboveKeyboard>
  );
}
