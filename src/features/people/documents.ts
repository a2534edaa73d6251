// Operations of the screens about people, beside those in `src/api`.
import { graphql } from '@/api/graphql';

/**
 * `success` and `message` are ordinary data. A refusal reported there is not a GraphQL error, so a
 * caller has to read `success` as well.
 */
export const QUICK_ADD_STUDENT = graphql(`
  mutation QuickAddStudent($input: QuickAddStudentInput!) {
    quickAddStudent(input: $input) { success message }
  }
`);

/**
 * Class, section and group are nested objects here, while the directory query for students returns
 * them as flat names. The date of birth comes in two fields, one for each calendar.
 */
export const SEARCH_STUDENT_PROFILE = graphql(`
  query SearchStudentProfile($searchQuery: String!) {
    searchStudentProfile(searchQuery: $searchQuery) {
      studentId studentGeneratedId firstName lastName email phone rollNumber status gender dateOfBirthAD dateOfBirthBS
      temporaryAddress { street }
      studentClass { classId className }
      studentSection { sectionId sectionName }
      studentGroup { groupId groupName }
    }
  }
`);

export const RESET_STUDENT_PASSWORD = graphql(`
  mutation ResetStudentPassword($studentId: String!) {
    resetStudentPassword(studentId: $studentId) { success message }
  }
`);

/**
 * The field starts with a capital, unlike the other mutations here. GraphQL names are
 * case-sensitive, and the result is read under this same name.
 */
export const UPDATE_STUDENT_FROM_LIST = graphql(`
  mutation UpdateStudentFromList($input: ListStudentUpdate!) {
    UpdateStudentFromList(input: $input) { success message }
  }
`);

export const RESET_STAFF_PASSWORD = graphql(`
  mutation ResetStaffPassword($staffId: String!) {
    resetStaffPassword(staffId: $staffId) { success message }
  }
`);

/**
 * Class and section are flat in these rows, and the code is called `studentGeneratedId`, not
 * `generatedId` as in the directory.
 */
export const GET_STUDENT_PHOTO_ROSTER = graphql(`
  query GetStudentPhotoRoster($input: StudentPhotoRosterInput!) {
    getStudentPhotoRoster(input: $input) {
      success message total
      students {
        studentId studentGeneratedId firstName lastName rollNumber classId className sectionId sectionName photoId
        photoUrl photoAltText
      }
    }
  }
`);

/**
 * Returns `photoId` and `photoUrl` under the names that a roster row uses.
 */
export const UPDATE_STUDENT_MOBILE_PHOTO = graphql(`
  mutation UpdateStudentMobilePhoto($input: UpdateStudentMobilePhotoInput!) {
    updateStudentMobilePhoto(input: $input) { success message photoId photoUrl error }
  }
`);

/**
 * The class and section may be left out, which the directory does when all are chosen.
 * `assignments` feeds its class and section buttons. The `Person` type in `kinds.ts` is derived
 * from this selection and the two below, so removing a field that a screen reads shows up as a
 * type error.
 */
export const GET_MY_ASSIGNED_STUDENTS_DIRECTORY = graphql(`
  query GetMyAssignedStudentsDirectory( $page: Float! $limit: Float! $searchQuery: String! $classId: String $sectionId: String ) {
    getMyAssignedStudentsDirectory( page: $page limit: $limit searchQuery: $searchQuery classId: $classId sectionId: $sectionId ) {
      total
      assignments { classId className sectionId sectionName subjects }
      students {
        studentId generatedId fullName email phone photoUrl dateOfBirth gender classId className sectionId sectionName
        groupNames rollNumber status temporaryAddress permanentAddress latitude longitude
        guardians { guardianId name relationship phone email }
      }
    }
  }
`);

/**
 * Teachers are identified by `personalInfoId` and have their photo in `profilePicture`. `idOf` and
 * `photoOf` even out these differences, so a renamed field has to be changed there too.
 */
export const GET_TEACHER_COLLEAGUES_DIRECTORY = graphql(`
  query GetTeacherColleaguesDirectory($page: Float!, $limit: Float!, $searchQuery: String!) {
    getTeacherColleaguesDirectory(page: $page, limit: $limit, searchQuery: $searchQuery) {
      total
      teachers {
        personalInfoId generatedId fullName email phone profilePicture department designation joiningDate experienceYear
        qualifications
        assignments { classId className sectionId sectionName subjects }
      }
    }
  }
`);

/**
 * Staff have `staffId` and `customId`, and no `assignments`.
 */
export const GET_STAFF_COLLEAGUES_DIRECTORY = graphql(`
  query GetStaffColleaguesDirectory($page: Float!, $limit: Float!, $searchQuery: String!) {
    getStaffColleaguesDirectory(page: $page, limit: $limit, searchQuery: $searchQuery) {
      total
      staff {
        staffId customId fullName email phone photoUrl department designation joiningDate experienceYear qualifications
      }
    }
  }
`);
