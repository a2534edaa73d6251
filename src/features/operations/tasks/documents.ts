/*
 * Holds the GraphQL operations for tasks. Every mutation answers with only `success` and
 * `message`, so a changed task is seen by asking GET_TASKS again. A refusal can arrive as an
 * ordinary answer with `success: false`, which callers have to check.
 */
import { graphql } from '@/api/graphql';

/**
 * The types `Task` and `Assignment` are derived from this selection, so a field removed here
 * disappears from them too. Deadline extensions hang on an assignment, not on the task.
 */
export const GET_TASKS = graphql(`
  query GetTasks($filters: TaskFiltersInput, $pagination: TaskPaginationInput) {
    getTasks(filters: $filters, pagination: $pagination) {
      tasks {
        taskId title description priority dueDate
        assignments {
          assignmentId assigneeName assigneeRole status extendedDueDate
          extensions { extensionId requestedDueDate reason status }
        }
        notes { noteId note authorName authorRole createdAt }
        files { fileId fileName fileUrl uploadedByName createdAt }
      }
    }
  }
`);

export const GET_TASK_ASSIGNABLE_USERS = graphql(`
  query GetTaskAssignableUsers($role: String!) {
    getTaskAssignableUsers(role: $role) { authId fullName generatedId role }
  }
`);

export const CREATE_TASK = graphql(`
  mutation CreateTask($input: CreateTaskInput!) {
    createTask(input: $input) { success message }
  }
`);

/**
 * The input names an assignment and not a task, since each assignee has a separate status.
 */
export const UPDATE_TASK_STATUS = graphql(`
  mutation UpdateTaskStatus($input: UpdateTaskStatusInput!) {
    updateTaskStatus(input: $input) { success message }
  }
`);

export const ADD_TASK_NOTE = graphql(`
  mutation AddTaskNote($input: AddTaskNoteInput!) {
    addTaskNote(input: $input) { success message }
  }
`);

export const ADD_TASK_FILE = graphql(`
  mutation AddTaskFile($input: AddTaskFileInput!) {
    addTaskFile(input: $input) { success message }
  }
`);

export const REQUEST_TASK_DEADLINE_EXTENSION = graphql(`
  mutation RequestTaskDeadlineExtension($input: RequestTaskDeadlineExtensionInput!) {
    requestTaskDeadlineExtension(input: $input) { success message }
  }
`);

export const REVIEW_TASK_DEADLINE_EXTENSION = graphql(`
  mutation ReviewTaskDeadlineExtension($input: ReviewTaskDeadlineExtensionInput!) {
    reviewTaskDeadlineExtension(input: $input) { success message }
  }
`);
