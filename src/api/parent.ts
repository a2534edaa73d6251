// Operations for parents.
import { graphql } from './graphql';

export const GET_PARENT_DETAILS_BY_AUTH_ID = graphql(`
  query GetParentDetailsByAuthId($authId: String!) {
    getParentDetailsByAuthId(authId: $authId) {
      data {
        guardianId guardianName guardianPhone guardianEmail guardianRelation guardianStatus
        students { studentId studentGeneratedId studentName className sectionName groupNames }
      }
      message success
    }
  }
`);

export const GET_STUDENT_DETAILS_BY_PARENT = graphql(`
  query GetStudentDetailsByParent {
    getStudentDetailsByParent {
      success message
      data {
        studentId studentGeneratedId studentName studentClass studentSection studentRollNumber studentPhotoUrl
        studentPhotoPath
      }
    }
  }
`);

export const GET_TODAY_ATTENDANCE_FOR_ALL_CHILDREN = graphql(`
  query GetTodayAttendanceForAllChildren {
    getTodayAttendanceForAllChildren { success message data { studentId studentName status } }
  }
`);

export const GET_STUDENT_ATTENDANCE_FOR_PARENTS = graphql(`
  query GetStudentAttendanceForParents($studentId: String!, $page: Int, $limit: Int, $date: String) {
    getAttendanceDetailsStudentWiseForParents( studentId: $studentId page: $page limit: $limit date: $date ) {
      success message
      data {
        studentId
        attendance { attendanceId status date }
        averageAttendance totalClassAttended totalClassMissed academicYear
      }
    }
  }
`);

export const GET_STUDENT_ATTENDANCE_BY_NEPALI_MONTH_FOR_PARENTS = graphql(`
  query GetStudentAttendanceByNepaliMonthForParents($studentId: String!, $nepaliMonth: Int!, $nepaliYear: Int!) {
    getAttendanceByNepaliMonthForParents( studentId: $studentId nepaliMonth: $nepaliMonth nepaliYear: $nepaliYear ) {
      success message
      data {
        studentId
        attendance { attendanceId status date }
        nepaliMonth nepaliYear present absent late totalDays attendancePercentage
      }
    }
  }
`);

export const GET_ASSIGNMENTS_FOR_PARENT = graphql(`
  query GetAssignmentsForParent($studentId: String!) {
    getAssignmentsForParent(studentId: $studentId) {
      assignmentId title description instructions dueDate isActive
      assignmentFiles { fileId assignmentId fileName fileUrl }
      submissions {
        submissionId assignmentId studentId submissionDate marks remarks status
        files { fileId submissionId fileUrl }
      }
    }
  }
`);

export const GET_DAILY_HOMEWORK_BY_PARENT = graphql(`
  query GetDailyHomeworkByParent($date: String!, $studentId: String!) {
    getDailyHomeworkByParent(date: $date, studentId: $studentId) {
      success message
      homeworks {
        homeworkId title description dueDate subjectName points isActive createdAt updatedAt
        homeworkFiles { fileId fileName fileUrl }
        submissions { submissionId submissionDate marks remarks status files { fileId fileName fileUrl } }
      }
    }
  }
`);

export const GET_STUDENT_VACATION_HOMEWORK_FOR_PARENT = graphql(`
  query GetStudentVacationHomeworkForParent($studentId: String!) {
    getStudentVacationHomeworkForParent(studentId: $studentId) {
      status message
      data {
        vacationId title description subjectName startDate endDate points
        files { fileId fileName fileUrl }
        submissions { submissionId studentId submissionDate marks remarks status files { fileId fileName fileUrl } }
      }
    }
  }
`);

export const GET_CLASS_ROUTINE_BY_PARENT = graphql(`
  query GetClassRoutineByParent($studentId: String!) {
    getClassRoutineByParent(studentId: $studentId) {
      routineId routineName
      breakTime { breakTimeId breakName startTime endTime breakTime }
      periods {
        periodId periodName startTime endTime
        subjects { subjectId subjectName teacherId teacherName days classId sectionId }
      }
    }
  }
`);

export const GET_STUDENT_EXAMINATIONS_FOR_PARENT = graphql(`
  query GetStudentExaminationsForParent($studentId: String!) {
    getStudentExaminationsForParent(studentId: $studentId) {
      examinationId examinationName examinationType examinationStatus examinationStartDate examinationEndDate
      examinationYear resultV2Enabled
    }
  }
`);

export const RESULT_LEDGER_PARENT = graphql(`
  query ResultLedgerParent($examId: String!, $page: Float!, $limit: Float!, $academicYearId: String) {
    resultLedgerParent( examId: $examId page: $page limit: $limit academicYearId: $academicYearId ) {
      message success total totalPages
      ledger {
        studentId studentGeneratedId studentName rollNumber
        boardNumbers { examCategoryName boardNumber }
        subjects {
          subjectId subjectName subjectCode subjectOrder isNonCredit theoryObtainMark theoryGrade theoryGradePoint
          practicalObtainMark practicalGrade practicalGradePoint totalMark totalGrade totalGradePoint
          theoryCreditHour practicalCreditHour weightedGradePoint percentage
        }
        totalMarks totalGrade totalGradePoint percentage rank sectionRank classRank
      }
    }
  }
`);

export const RESULT_V2_PARENT_LEDGER = graphql(`
  query ResultV2ParentLedger($examId: String!, $studentId: String!) {
    resultV2ParentLedger(examId: $examId, studentId: $studentId) {
      success message
      ledger {
        studentId studentGeneratedId studentName rollNumber totalMarks percentage gpa gpaGrade result rank
        subjects {
          subjectId subjectName subjectOrder creditHour attendanceMark projectMark writtenMark internalObtained
          internalFullMark theoryObtained theoryFullMark internalGrade theoryGrade finalGrade internalGradePoint
          theoryGradePoint finalGradePoint weightedGradePoint absent
        }
      }
    }
  }
`);

export const GET_LEAVE_NOTES_OF_PARENT = graphql(`
  query GetLeaveNotesOfParent($page: Float, $limit: Float) {
    leaveNoteOfParent(page: $page, limit: $limit) {
      success message
      data { leaveNotesId studentId fromDate toDate leaveType reason emergencyContact status createdAt updatedAt }
      total
    }
  }
`);

export const GET_APPROVED_STUDENT_PAYMENT_FOR_PARENT = graphql(`
  query GetApprovedStudentPaymentForParent($studentId: String!) {
    getApprovedStudentPaymentForParent(studentId: $studentId) {
      success message
      student { studentId name rollNumber generatedId classId sectionId }
      summary {
        totalRequestedCategories alreadyPaidCount partiallyPaidCount notPaidCount totalAmountDue totalAmountPaid
        canProceedWithPayment
      }
      outstandingCharges {
        chargeId chargeName sourceType periodKey originalAmount paidAmount remainingAmount status dueDate
        description approvalStatus approvedAmount
      }
      existingPaymentHistory {
        paymentId paymentNo paymentDate amountPaid paymentMethod totalAmount totalDiscount remainingCredit
        isPartialPayment
        details { feeCategoryId categoryName period type amount remainingAmount isPartialPayment }
      }
      upcomingPayments {
        categoryId categoryName periodicity period periodLabel amount sourceType dueDate description
      }
      appliedFines {
        chargeId fineName sourceType description originalAmount paidAmount remainingAmount status chargeDate dueDate
        isPaid baseReferenceLabel
      }
    }
  }
`);

export const GET_PARENT_TRANSPORT_OVERVIEW = graphql(`
  query GetParentTransportOverview($studentId: String!) {
    getParentTransportOverview(studentId: $studentId) {
      success message
      enrollment {
        enrollmentId studentId studentName routeId routeName pickupPoint dropPoint pickupTime dropTime monthlyFee
        paymentStatus status
      }
      activeJourney {
        journeyId routeId routeName staffId direction status startedAt completedAt
        latestLocation { latitude longitude accuracy recordedAt }
      }
      todayAttendance {
        journeyStudentId journeyId studentId studentName pickupPoint dropPoint pickupTime dropTime status markedAt
        note
      }
      paymentHistory
    }
  }
`);

export const GET_ACTIVE_FEEDBACK_CATEGORIES = graphql(`
  query GetActiveFeedbackCategories {
    getActiveCategoriesForToday { feedbackCategoryId name description }
  }
`);

export const GET_FEEDBACK_CATEGORIES = graphql(`
  query GetFeedbackCategories($page: Float!, $limit: Float!, $search: String!) {
    getFeedbackCategories(page: $page, limit: $limit, search: $search) {
      categories { feedbackCategoryId name description }
      total
    }
  }
`);

export const MINE_FEEDBACK = graphql(`
  query MineFeedback($page: Float!, $limit: Float!, $categoryId: String!, $search: String!) {
    mineFeedback( page: $page limit: $limit categoryId: $categoryId search: $search ) {
      feedbacks { feedbackId message status category { feedbackCategoryId name } createdAt updatedAt }
      total
    }
  }
`);

export const SUBMIT_FEEDBACK = graphql(`
  mutation submitFeedback($input: CreateFeedbackInput!) {
    submitFeedback(input: $input) { success message }
  }
`);

export const CHANGE_FEEDBACK_STATUS = graphql(`
  mutation changeFeedbackStatus($feedbackId: String!) {
    changeFeedbackStatus(feedbackId: $feedbackId) { success message }
  }
`);
