// The operations of the screen where teachers and staff manage assignments.
import { graphql } from '@/api/graphql';

/**
 * The filters variable is nullable, so the query can also be sent without any. `total` comes
 * beside the rows.
 */
export const GET_ASSIGNMENTS_BY_TEACHER = graphql(`
  query GetAssignmentsByTeacher($filters: AssignmentFiltersInput) {
    getAssignments(filters: $filters) {
      assignments {
        assignmentId classId sectionIds subjectId title description dueDate points
        assignmentFiles { fileId fileName fileUrl }
      }
      total
    }
  }
`);

/**
 * The answer has no id of the new assignment; whoever needs the record must read the list.
 */
export const CREATE_ASSIGNMENT = graphql(`
  mutation CreateAssignment($input: CreateAssignmentInput!) {
    createAssignment(createAssignmentInput: $input) { success message }
  }
`);

export const UPDATE_ASSIGNMENT = graphql(`
  mutation UpdateAssignment($input: UpdateAssignmentInput!) {
    updateAssignment(updateAssignmentInput: $input) { success message }
  }
`);

/**
 * The id goes in bare, not wrapped in an input like the others.
 */
export const DELETE_ASSIGNMENT = graphql(`
  mutation DeleteAssignment($id: String!) {
    removeAssignment(id: $id) { success message }
  }
`);
