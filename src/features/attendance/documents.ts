// The operations that only the attendance screens send.
import { graphql } from '@/api/graphql';

/**
 * Takes no variables, so the setting is asked for without naming a year, class or person.
 */
export const GET_STUDENT_DUAL_SETTING = graphql(`
  query {
    getStudentDualAttendanceSetting { mode defaultInDeadline defaultOutTime dualEffectiveDate }
  }
`);

/**
 * The year is the only filter. Class and section names come along with their ids, so a list of
 * assignments needs no second request for them.
 */
export const GET_MY_DUAL_ASSIGNMENTS = graphql(`
  query GetMyStudentDualAttendanceAssignments($academicYearId: String!) {
    getMyStudentDualAttendanceAssignments(academicYearId: $academicYearId) {
      assignmentId classId className sectionId sectionName sessionType effectiveFrom effectiveTo
    }
  }
`);

/**
 * All five variables are required: a register belongs to one section, one date and one session
 * type, so two session types on the same day are asked for separately.
 */
export const GET_DUAL_REGISTER = graphql(`
  query GetStudentDualAttendanceRegister(
    $classId: String!
    $sectionId: String!
    $academicYearId: String!
    $attendanceDate: String!
    $sessionType: StudentDualSessionType!
  ) {
    getStudentDualAttendanceRegister( classId: $classId sectionId: $sectionId academicYearId: $academicYearId attendanceDate: $attendanceDate sessionType: $sessionType ) {
      sessionId state submittedAt
      entries { studentId studentName generatedId rollNumber status recordedAt remarks }
    }
  }
`);

/**
 * The saved entries come back without names, roll numbers or remarks, so match them to the loaded
 * rows by `studentId`.
 */
export const SAVE_DUAL_REGISTER = graphql(`
  mutation SaveStudentDualAttendanceSession($input: SaveStudentDualSessionInput!) {
    saveStudentDualAttendanceSession(input: $input) {
      sessionId state submittedAt
      entries { studentId status recordedAt }
    }
  }
`);

export const GET_STUDENT_DUAL_TODAY = graphql(`
  query GetStudentDualAttendanceToday($studentId: String) {
    getStudentDualAttendanceToday(studentId: $studentId) {
      mode inStatus outStatus inTime outTime minutesOnCampus
    }
  }
`);

/**
 * Every variable may be null, so the type check does not notice a forgotten class, section or
 * date.
 */
export const CLASS_TEACHER_WISE_DAY_QUERY = graphql(`
  query GetStudentsAttendanceClassTeacherWise(
    $date: String
    $academicYearId: String
    $classId: String
    $sectionId: String
  ) {
    getStudentsAttendanceClassTeacherWise( date: $date academicYearId: $academicYearId classId: $classId sectionId: $sectionId ) {
      success message
      data {
        studentId studentFirstName studentLastName studentRollNumber studentGeneratedId
        attendance { attendanceId status }
      }
    }
  }
`);

/**
 * Only the class is required. `status` is a filter on the request, while the status of each
 * student is inside `attendance`.
 */
export const GET_ADMIN_STUDENTS_ATTENDANCE = graphql(`
  query GetStudentsAttendance(
    $classId: String!
    $sectionId: String
    $groupId: String
    $status: String
    $date: String
    $academicYearId: String
  ) {
    getStudentsAttendance( classId: $classId sectionId: $sectionId groupId: $groupId status: $status date: $date academicYearId: $academicYearId ) {
      success
      data {
        studentId studentGeneratedId studentFirstName studentLastName studentRollNumber studentClassId
        studentSectionId studentGroupId
        attendance { studentId attendanceId attendanceDate status }
      }
      pagination { total totalPages currentPage }
    }
  }
`);

/**
 * `input` is a plain string here, not an input object as in the teacher mutations below. The
 * caller has to turn its values into text, and the types can't check what is inside.
 */
export const UPDATE_ADMIN_STUDENT_ATTENDANCE = graphql(`
  mutation UpdateIndividualAttendance($input: String!) {
    updateIndividualAttendance(input: $input) { success message }
  }
`);

export const GET_ADMIN_TEACHER_ATTENDANCE = graphql(`
  query GetAllTeacherAttendance($date: String!) {
    getAllTeacherAttendance(date: $date) {
      teacherId customId fullName photo
      attendance { attendanceId status attendanceDate hasPunchedIn hasPunchedOut }
    }
  }
`);

/**
 * The outcome is part of the data, so an answer without a GraphQL error still needs a look at
 * `success`.
 */
export const UPDATE_ADMIN_TEACHER_ATTENDANCE = graphql(`
  mutation UpdateTeacherAttendance($input: UpdateAttendanceInputTeacher!) {
    updateTeacherAttendance(input: $input) { success message }
  }
`);

export const MARK_ADMIN_TEACHERS_ABSENT = graphql(`
  mutation MarkTeacherAbsent($input: MarkAbsentInput!) {
    markTeacherAbsent(input: $input) { success message }
  }
`);

/**
 * The date may be left out, unlike in the teacher query. The attendance holds a status but no
 * `attendanceId`, so this answer can't point to a single record.
 */
export const GET_ALL_STAFF_ATTENDANCE = graphql(`
  query GetAllStaffAttendance($date: String) {
    getAllStaffAttendance(date: $date) {
      staffId customId fullName
      attendance { status }
    }
  }
`);
