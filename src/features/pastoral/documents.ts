// The operations for leave notes, observations and home visits.
import { graphql } from '@/api/graphql';

/**
 * `Float!` accepts whole numbers too, so plain page numbers fit. Both variables are required here,
 * unlike in `GET_SCHOOL_LEAVE_NOTES`.
 */
export const GET_OWN_LEAVE_NOTES = graphql(`
  query GetLeaveNotesOfOwn($page: Float!, $limit: Float!) {
    leaveNoteOfOwn(page: $page, limit: $limit) {
      success message
      data { leaveNotesId fromDate toDate leaveType reason emergencyContact status createdAt updatedAt }
      total
    }
  }
`);

/**
 * The answer has no leave note in it, so a list that is already on the screen must be loaded again
 * to show the new one.
 */
export const CREATE_LEAVE_NOTE_FOR_ALL_USER_ROLE = graphql(`
  mutation createLeaveNoteForAllUserRoles($leaveNote: CreateLeaveNoteInput!) {
    createLeaveNoteForAllUserRoles(leaveNote: $leaveNote) { success message }
  }
`);

/**
 * Every variable may be left out, and then its argument counts as not given. Unlike the query for
 * one's own notes, this one also asks who wrote the note and why it was rejected.
 */
export const GET_SCHOOL_LEAVE_NOTES = graphql(`
  query GetSchoolLeaveNotes($page: Float, $limit: Float, $status: String) {
    leaveNoteData(page: $page, limit: $limit, status: $status) {
      success message total
      data {
        leaveNotesId userName customId role fromDate toDate leaveType reason emergencyContact status rejectionReason
        createdAt
      }
    }
  }
`);

/**
 * The caller passes `{ input }`; the longer name `updateLeaveNoteInput` is only that of the
 * server's argument.
 */
export const REVIEW_LEAVE_NOTE = graphql(`
  mutation ReviewLeaveNote($input: UpdateLeaveNoteInput!) {
    updateLeaveNote(updateLeaveNoteInput: $input) { success message }
  }
`);

/**
 * The reason is a required variable, but an empty string satisfies `String!`, so the type alone
 * doesn't ensure that a reason was written.
 */
export const REJECT_SCHOOL_LEAVE_NOTE = graphql(`
  mutation RejectSchoolLeaveNote($leaveNotesId: String!, $rejectionReason: String!) {
    rejectLeaveNote(leaveNotesId: $leaveNotesId, rejectionReason: $rejectionReason) { success message }
  }
`);

const OBSERVATION_FIELDS = graphql(`
  fragment ObservationFields on StudentObservationDto @_unmask {
    observationId note parentVisible recordedByRole observedAt createdAt
    category { observationCategoryId name type }
    student { studentId fullName className sectionName rollNumber }
    recorder { authId name role }
    attachments { attachmentId fileId fileUrl fileName mimeType }
  }
`);

export const GET_OBSERVATION_CATEGORIES = graphql(`
  query GetObservationCategories(
    $page: Float!
    $limit: Float!
    $search: String
    $type: ObservationCategoryType
    $activeOnly: Boolean
  ) {
    getObservationCategories(page: $page, limit: $limit, search: $search, type: $type, activeOnly: $activeOnly) {
      categories { observationCategoryId name description type isActive }
      total
    }
  }
`);

/**
 * Gives back the whole new observation, with the same fields as a row of the lists below.
 */
export const CREATE_STUDENT_OBSERVATION = graphql(
  `
  mutation CreateStudentObservation($input: CreateStudentObservationInput!) {
    createStudentObservation(input: $input) { success message observation { ...ObservationFields } }
  }
`,
  [OBSERVATION_FIELDS],
);

/**
 * Takes the same variables and gives the same fields as `GET_STUDENT_OBSERVATIONS`; only the field
 * asked on the server differs. Keep the two alike, so that the same filters fit both.
 */
export const GET_MY_RECORDED_OBSERVATIONS = graphql(
  `
  query GetMyRecordedObservations(
    $page: Float!
    $limit: Float!
    $studentId: String
    $categoryId: String
    $type: ObservationCategoryType
    $parentVisible: Boolean
    $search: String
  ) {
    getMyRecordedObservations( page: $page limit: $limit studentId: $studentId categoryId: $categoryId type: $type parentVisible: $parentVisible search: $search ) {
      observations { ...ObservationFields }
      total
    }
  }
`,
  [OBSERVATION_FIELDS],
);

export const GET_STUDENT_OBSERVATIONS = graphql(
  `
  query GetStudentObservations(
    $page: Float!
    $limit: Float!
    $studentId: String
    $categoryId: String
    $type: ObservationCategoryType
    $parentVisible: Boolean
    $search: String
  ) {
    getStudentObservations( page: $page limit: $limit studentId: $studentId categoryId: $categoryId type: $type parentVisible: $parentVisible search: $search ) {
      observations { ...ObservationFields }
      total
    }
  }
`,
  [OBSERVATION_FIELDS],
);

/**
 * `$visible` is required, so the caller names the state it wants, in spite of the word "toggle".
 * The answer brings `parentVisible` back with the observation.
 */
export const TOGGLE_OBSERVATION_PARENT_VISIBILITY = graphql(
  `
  mutation ToggleObservationParentVisibility($observationId: String!, $visible: Boolean!) {
    toggleObservationParentVisibility(observationId: $observationId, visible: $visible) {
      success message
      observation { ...ObservationFields }
    }
  }
`,
  [OBSERVATION_FIELDS],
);

/**
 * Here the student is required, unlike in the two queries above, so `ParentObservationsScreen`
 * skips the query until it knows an id. `$type` may be left out, which is how that screen asks for
 * all types.
 */
export const GET_PARENT_STUDENT_OBSERVATIONS = graphql(
  `
  query GetParentStudentObservations($studentId: String!, $page: Float!, $limit: Float!, $type: ObservationCategoryType) {
    getParentStudentObservations(studentId: $studentId, page: $page, limit: $limit, type: $type) {
      observations { ...ObservationFields }
      total
    }
  }
`,
  [OBSERVATION_FIELDS],
);

/**
 * Shared by creating and listing visits, so a field added here is loaded by both. Each entry of
 * `statusHistory` holds one step from a status to the next.
 */
export const HOME_VISIT_FIELDS = graphql(`
  fragment HomeVisitFields on HomeVisitDto @_unmask {
    homeVisitId visitedAt address suggestion feedback issue status internalFollowUpNote
    recordedByAuthId recordedByRole recorderName createdAt updatedAt
    students { id name generatedId className sectionName }
    parents { id name generatedId phone }
    attachments { attachmentId fileId fileUrl fileName mimeType }
    statusHistory { historyId fromStatus toStatus note changedByAuthId changedByRole createdAt }
  }
`);

/**
 * One search gives two separate lists, each with its own total. Only the students carry a class
 * and a section.
 */
export const SEARCH_HOME_VISIT_PEOPLE = graphql(`
  query SearchHomeVisitPeople($input: HomeVisitPeopleSearchInput!) {
    searchHomeVisitPeople(input: $input) {
      students { id name generatedId phone className sectionName }
      parents { id name generatedId phone }
      studentTotal parentTotal
    }
  }
`);

export const CREATE_HOME_VISIT = graphql(
  `
  mutation CreateHomeVisit($input: CreateHomeVisitInput!) {
    createHomeVisit(input: $input) { success message visit { ...HomeVisitFields } }
  }
`,
  [HOME_VISIT_FIELDS],
);

/**
 * The paging is one input object here and not two numbers as for observations. The filters may be
 * left out.
 */
export const GET_MY_HOME_VISITS = graphql(
  `
  query GetMyHomeVisits($pagination: HomeVisitPaginationInput!, $filters: HomeVisitFiltersInput) {
    getMyHomeVisits(pagination: $pagination, filters: $filters) { visits { ...HomeVisitFields } total }
  }
`,
  [HOME_VISIT_FIELDS],
);
