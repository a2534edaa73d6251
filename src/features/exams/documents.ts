// What administrators ask and send when they set up examinations.
import { graphql } from '@/api/graphql';

/**
 * The answer brings no `examId`, so the new examination has to be fetched by another query, such
 * as FIND_ALL_EXAMS, before its settings or shifts can be asked for.
 */
export const CREATE_EXAM = graphql(`
  mutation CreateExam($input: CreateExamInput!) {
    createExam(input: $input) { message success }
  }
`);

export const FIND_ALL_EXAMS = graphql(`
  query FindAllExams($input: FindAllExamsInput!) {
    findAllExams(input: $input) {
      message success
      exams {
        examId examName examType submissionDeadline examStartDate examEndDate
        academicYear { academicYearId academicYear }
      }
      total
    }
  }
`);

/**
 * No `success` or `message` is selected beside the subjects here, so a failure can show only as an
 * error of the request itself.
 */
export const GET_SUBJECT_LIST = graphql(`
  query GetSubjectList($classId: String!) {
    findSubjectsByClassId(classId: $classId) { subjectId subjectName }
  }
`);

/**
 * One request can carry several classes, and a single `success` answers for the whole list.
 */
export const ASSIGN_CLASS = graphql(`
  mutation AssignClass($input: [SchoolClassExamInput!]!) {
    assignClass(input: $input) { message success }
  }
`);

export const ASSIGN_SUBJECT = graphql(`
  mutation AssignSubject($input: [SchoolExamSubjectsInput!]!) {
    assignSubject(input: $input) { message success }
  }
`);

export const ASSIGN_MARKS = graphql(`
  mutation AssignMarks($input: AssignMarksInput!) {
    assignMarks(input: $input) { message success }
  }
`);

export const GET_EXAM_SETTINGS = graphql(`
  query GetExamSettings($examId: String!) {
    getExamSettings(examId: $examId) {
      message success
      settings { examId evaluationType gradingTemplate visibleToStudents visibleToTeachers visibleToParents }
    }
  }
`);

/**
 * The answer doesn't repeat the stored settings, so fresh values have to be asked for with
 * GET_EXAM_SETTINGS after saving.
 */
export const SAVE_OR_UPDATE_EXAM_SETTINGS = graphql(`
  mutation SaveOrUpdateExamSettings($input: ExamSettingsInput!) {
    saveOrUpdateExamSettings(input: $input) { message success }
  }
`);

/**
 * GET_SEAT_PLAN_BY_EXAM_ID needs a `shiftId` as well as the `examId`, so the shifts are asked for
 * before a seat plan.
 */
export const GET_EXAM_SHIFTS = graphql(`
  query GetExamShifts($examId: String!) {
    getExamShifts(examId: $examId) {
      success message
      shifts { shiftId examId name startTime endTime orderNumber }
    }
  }
`);

export const GET_SEAT_PLAN_BY_EXAM_ID = graphql(`
  query GetSeatPlanByExamId($examId: String!, $shiftId: String!) {
    getSeatPlanByExamId(examId: $examId, shiftId: $shiftId) {
      success message
      seatPlan {
        seatPlanId year examId shiftId identifierType updatedAt
        rooms {
          roomId name capacity remainingCapacity
          students { studentId name rollNumber symbolNumber class section }
        }
      }
    }
  }
`);

/**
 * The duties name teachers and rooms by id alone, so their names have to come from elsewhere. The
 * answer is read under the field `getTeacherDutiesByExam`, which differs from the operation's
 * name.
 */
export const GET_TEACHER_PLAN_BY_EXAM = graphql(`
  query GetTeacherPlanByExam($input: GetTeacherDutiesByExamInput!) {
    getTeacherDutiesByExam(input: $input) {
      success message
      teacherPlan {
        id year examId
        duties { id teacherId roomId date startTime endTime role }
      }
    }
  }
`);

export const GET_ADMIT_CARD_LIST = graphql(`
  query GetAdmitCardList($input: AdmitCardListInput!) {
    getAdmitCardList(input: $input) {
      success
      admitCards {
        admitCardId examName studentName studentRollNumber symbolNumber className sectionName status
      }
    }
  }
`);

/**
 * `$action` is a plain string, so the type check accepts a misspelt action too.
 */
export const PRINT_OR_DOWNLOAD = graphql(`
  mutation PrintOrDownload($admitCardId: String!, $action: String!) {
    printOrDownload(admitCardId: $admitCardId, action: $action) { message success }
  }
`);
