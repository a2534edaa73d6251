// Operations that several parts of the app share, beside those in `src/api`.
import { graphql } from '@/api/graphql';

/**
 * The constant and the operation have different names, so whatever picks this query by operation
 * name needs `GetStudentPersonalDetails`.
 */
export const GET_STUDENT_BY_ID = graphql(`
  query GetStudentPersonalDetails($studentId: String!) {
    getStudentPersonalDetails(studentId: $studentId) {
      id studentId studentGeneratedId firstName lastName email phone dateOfBirthAD gender photoUrl
      studentAdmissionNumber studentEthnicity studentBloodGroup studentHealthIssues studentAllergies studentMedications
      studentRollNumber studentTemporaryAddress studentPermanentAddress postalCode sectionName groupName studentStatus
      class latitude longitude
    }
  }
`);

/**
 * It takes no variables, so the caller can't say which school is meant. The details lie one level
 * deeper, in `data`, beside `success` and `message`.
 */
export const GET_MANAGEMENT_SCHOOL_DETAILS = graphql(`
  query GetSchoolDetails {
    getSchoolDetails {
      success message
      data {
        schoolId schoolName schoolLogo schoolEmail schoolPhone schoolCity schoolState schoolCompleteAddress
        schoolWebsite schoolCode schoolMedium schoolLevel principalName schoolType
      }
    }
  }
`);

/**
 * Leaving out both variables asks for page 1 with 10 teachers, but an explicit null is refused
 * because the types are non-null. Only `totalCount` comes back, so the number of pages has to be
 * worked out: 23 teachers at 10 a page make 3.
 */
export const GET_MANAGEMENT_TEACHER_LIST = graphql(`
  query GetManagementTeacherList($page: Float! = 1, $limit: Float! = 10) {
    getAllTeachers(page: $page, limit: $limit) {
      teachers {
        personalInfoId generatedId fullName email phone gender department joiningDate profilePicture
        teacherClassAssignment { ClassAssignId class classId section sectionId subject subjectId }
      }
      totalCount
    }
  }
`);

/**
 * The page and limit are fixed, so this asks for one principal even where `totalCount` is higher.
 */
export const GET_MANAGEMENT_PRINCIPAL_DETAILS = graphql(`
  query GetManagementPrincipalDetails {
    getAllPrincipals(page: 1, limit: 1) {
      principals {
        principalId generatedId principalName email phone gender qualification joiningDate profilePicture
        experienceYear
      }
      totalCount
    }
  }
`);

/**
 * Unlike the teacher and staff lists, these variables have no defaults: when one is left out, its
 * argument isn't sent and the server decides.
 */
export const GET_MANAGEMENT_NOTICES = graphql(`
  query GetManagementNotices($page: Int, $limit: Int) {
    notices(page: $page, limit: $limit) {
      data { noticeId title content category priority targetAudience startDate endDate createdAt }
      pagination { total page limit totalPages }
    }
  }
`);

/**
 * The server calls these arguments `currentPage` and `pageSize`. Mapping them here lets callers
 * pass the same `page` and `limit` as for the teachers.
 */
export const GET_MANAGEMENT_STAFF_LIST = graphql(`
  query GetManagementStaffList($page: Float! = 1, $limit: Float! = 10) {
    getAllStaffs(currentPage: $page, pageSize: $limit) {
      success message totalStaffs totalPages
      staffList {
        staffId customId fullName email phone status joiningDate photo
        department { departmentId departmentName }
        roleOrPosition { designationId designationName }
      }
    }
  }
`);

/**
 * `success` has to be read as well: an answer without a GraphQL error doesn't by itself mean that
 * the password was changed.
 */
export const CHANGE_PASSWORD = graphql(`
  mutation ChangePassword($input: ChangePasswordInput!) {
    changePassword(input: $input) { success message }
  }
`);

/**
 * `date` is a plain string, so GraphQL doesn't check its format.
 */
export const GET_NOTIFICATION_WITH_STATUS = graphql(`
  query GetNotificationWithStatus($date: String!) {
    getNotificationWithStatus(date: $date) {
      notifiedNews { title content sourceUrl updatedAt }
      sentNews { title content sourceUrl updatedAt }
      notificationStatus
    }
  }
`);
