// The operations of the hostel: rooms, students and payments.
import { graphql } from '@/api/graphql';

/**
 * The filters may be left out. Totals, blocks, rooms, students and payments come in one answer, so
 * they are refetched together.
 */
export const GET_HOSTEL_REPORT_SUMMARY = graphql(`
  query HostelReportSummary($filters: HostelReportFilterInput) {
    hostelReportSummary(filters: $filters) {
      totals {
        totalBlocks totalRooms totalBeds occupiedBeds availableBeds occupancyRate assignedStudents
        acRooms nonAcRooms totalPaymentAmount totalPayments
      }
      blocks { id name totalRooms totalStudents totalBeds occupiedBeds availableBeds occupancyRate }
      rooms { id name blockName floor roomType totalBeds occupiedBeds availableBeds occupancyRate studentNames }
      students { studentId customId name phone className sectionName blockName roomName assignedAt }
      payments { paymentId studentId studentName amount year month paymentMethod paymentDate status }
    }
  }
`);

/**
 * Takes no variables: the caller can't name a child. `isAssigned` is separate from `payments`, so
 * a child without a room can still have payments.
 */
export const GET_PARENT_STUDENT_HOSTEL_DETAILS = graphql(`
  query ParentStudentHostelDetails {
    parentStudentHostelDetails {
      studentId studentName customId isAssigned
      hostel { studentId name customId className sectionName blockName roomName assignedAt }
      payments { paymentId amount year month paymentMethod paymentDate status }
    }
  }
`);

/**
 * `success` and `message` are part of a normal answer, so a refusal can arrive without a GraphQL
 * error.
 */
export const DEASSIGN_FROM_HOSTEL = graphql(`
  mutation DeassignFromHostel($studentId: String!) {
    deassignFromHostel(studentId: $studentId) { success message }
  }
`);

export const MAKE_HOSTEL_PAYMENT = graphql(`
  mutation MakeHostelPayment($input: HostelPaymentInput!) {
    makeHostelPayment(input: $input) { success message }
  }
`);

/**
 * Float variables also accept whole numbers, such as the limit of 30 that `HostelKeeper` sends.
 * There is no filter for students without a bed; `hostel.roomId` lets the caller sort them out.
 */
export const GET_HOSTEL_STUDENTS = graphql(`
  query GetHostelStudents($page: Float!, $limit: Float!, $search: String) {
    getHostelStudents(page: $page, limit: $limit, search: $search) {
      data {
        studentId customId name
        class { className }
        section { sectionName }
        hostel { blockId roomId }
      }
      total
    }
  }
`);

/**
 * The field is `assignStudent`, unlike the operation's name, and the answer is read under the
 * field.
 */
export const ASSIGN_STUDENT_TO_HOSTEL = graphql(`
  mutation AssignStudentToHostel($input: AssignStudentDto!) {
    assignStudent(input: $input) { success message }
  }
`);
