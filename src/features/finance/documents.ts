// The operations of the screen where administrators book fees and salaries.
import { graphql } from '@/api/graphql';

/**
 * Besides `success` and `message`, the answer has the `feePaymentId` of the booked payment, which
 * the salary mutation below doesn't ask for.
 */
export const CREATE_SCHOOL_FEE = graphql(`
  mutation CreateSchoolFee($input: SchoolFeeInput!) {
    createSchoolFee(input: $input) { success message feePaymentId }
  }
`);

/**
 * The answer holds no ID, so a caller learns only whether the salary was saved, and a message.
 */
export const SAVE_SALARY_PAYMENT = graphql(`
  mutation SaveSalaryPayment($input: SalaryPaymentInput!) {
    saveSalaryPayment(input: $input) { success message }
  }
`);

/**
 * All three variables are required, so `searchQuery` must be a string and can't be null. `total`
 * comes beside the page of students, so that a caller can tell whether more pages follow.
 */
export const STUDENT_SEARCH = graphql(`
  query StudentSearch($page: Float!, $limit: Float!, $searchQuery: String!) {
    GetStudents(page: $page, limit: $limit, searchQuery: $searchQuery) {
      students {
        studentId studentGeneratedId firstName lastName
        studentClass { className }
        studentSection { sectionName }
        status
      }
      total
    }
  }
`);

/**
 * The charges listed here are what `buildPaymentDetails` spreads a payment over. Each `chargeId`
 * is then sent back as `studentChargeId`.
 */
export const GET_STUDENT_PAYMENT_INFO = graphql(`
  query GetStudentPaymentInfo($studentId: String!) {
    getStudentPayment(studentId: $studentId) {
      success message
      student { studentId name generatedId classId sectionId }
      outstandingCharges { chargeId chargeName remainingAmount status }
    }
  }
`);

/** The IDs of all people who can get a salary. */
export const GET_PAID_PEOPLE = graphql(`
  query GetPaidPeople($most: Float!) {
    getAllStaffs(currentPage: 1, pageSize: $most) { totalStaffs staffList { staffId customId } }
    getAllTeachers(page: 1, limit: $most) { totalCount teachers { personalInfoId generatedId } }
    getAllPrincipals(page: 1, limit: $most) { totalCount principals { principalId generatedId } }
  }
`);
