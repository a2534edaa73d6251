// Operations for all roles, and those for students.
import { graphql } from './graphql';

/**
 * Both paging variables are Int! and must be sent with every request. The questions arrive inside
 * the feed items together with their options, while selectedOption sits on the item itself and not
 * under question. comments, likes and shares are read as plain leaf values here, so the comment
 * texts need GET_NEWSFEED_COMMENTS.
 */
export const GET_ALL_NEWSFEED = graphql(`
  query getPaginatedNewsFeedMobile($page: Int!, $limit: Int!) {
    getPaginatedNewsFeedMobile(page: $page, limit: $limit) {
      newsfeeds {
        newsFeedId newsTitle newsContent newsDate scheduleDate scheduleTime priority isVisible linkUrls isLiked
        selectedOption comments likes shares newsFeedCategoryId
        imageFiles { imageUrl file }
        question {
          questionId questionText questionSolution
          questionImage { imageId imageUrl altText file }
          options { optionId optionText isCorrect }
        }
        authorName authorImage
      }
      total page limit
    }
  }
`);

/**
 * Comments arrive as two flat lists, not as a tree. To build threads, match a child's parentId
 * against a parent's commentId: a child with parentId "c1" goes under the parent whose commentId
 * is "c1". Both lists select the same fields, so one row component can draw either.
 */
export const GET_NEWSFEED_COMMENTS = graphql(`
  query GetNewsFeedComments($postId: String!) {
    getNewsFeedComments(postId: $postId) {
      success
      data {
        parentComments { commentId content authorId authorName authorImage parentId createdAt likes updatedAt }
        childComments { commentId content authorId authorName authorImage parentId createdAt likes updatedAt }
      }
    }
  }
`);

/**
 * input is one String and not an input object, so GraphQL checks only that a string is present and
 * can't validate what is packed inside it. The reply has no comment in it, so showing the stored
 * one takes another read.
 */
export const CREATE_NEWSFEED_COMMENT = graphql(`
  mutation CreateNewsfeedComment($input: String!) {
    createNewsfeedComment(input: $input) { success message }
  }
`);

/**
 * The reply carries neither the new count nor an id, so a cached feed item keeps its old isLiked
 * and likes until the caller patches it or loads the feed again.
 */
export const LIKE_NEWSFEED = graphql(`
  mutation LikeNewsfeed($input: String!) {
    likeNewsfeed(input: $input) { success message }
  }
`);

/**
 * As with a like, the shares number on a loaded feed item has to be updated separately after this
 * succeeds.
 */
export const SHARE_NEWSFEED = graphql(`
  mutation ShareNewsfeed($input: String!) {
    shareNewsfeed(input: $input) { success message }
  }
`);

/**
 * The answer travels as a packed string, and the reply doesn't say whether it was right. That has
 * to be read from the feed item's options, where isCorrect belongs to each option.
 */
export const CREATE_QUESTION_RESPONSE = graphql(`
  mutation CreateQuestionResponse($input: String!) {
    createQuestionResponse(input: $input) { success message }
  }
`);

/**
 * The root field is a leaf with no arguments: its value is the whole result, and there is no
 * success flag to test.
 */
export const GET_MY_FEED_AVATAR = graphql(`
  query GetMyFeedAvatar {
    getMyFeedAvatar
  }
`);

/**
 * Nothing names a student, so the server must work out from the request whose attendance to
 * return. The totals and the average come precomputed next to the dated entries.
 */
export const GET_STUDENT_ATTENDANCE = graphql(`
  query GetStudentAttendance {
    getAttendanceDetailsStudentWise {
      success message
      data {
        studentId
        attendance { attendanceId status date }
        averageAttendance totalClassAttended totalClassMissed academicYear
      }
    }
  }
`);

/**
 * Month and year are counted in the Nepali calendar, so a Gregorian date must be converted before
 * it is passed in: late April 2024, for example, falls in year 2081. Unlike
 * GET_STUDENT_ATTENDANCE, the counts here belong to a single month.
 */
export const GET_STUDENT_ATTENDANCE_BY_NEPALI_MONTH = graphql(`
  query GetStudentAttendanceByNepaliMonth($nepaliMonth: Int!, $nepaliYear: Int!) {
    getAttendanceByNepaliMonth(nepaliMonth: $nepaliMonth, nepaliYear: $nepaliYear) {
      success message
      data {
        studentId
        attendance { attendanceId status date }
        nepaliMonth nepaliYear present absent late totalDays attendancePercentage
      }
    }
  }
`);

/**
 * Gathers the student, the totals, open charges, past payments, coming payments and fines in one
 * request, so a payment view works from one consistent reply. Charges and fines both have a
 * chargeId and the same three amounts, but a charge reports its state as status and a fine as
 * isPaid, so they need separate handling.
 */
export const GET_MY_APPROVED_STUDENT_PAYMENT = graphql(`
  query GetMyApprovedStudentPayment {
    getMyApprovedStudentPayment {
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
        details { feeCategoryId categoryName amount remainingAmount isPartialPayment }
      }
      upcomingPayments { categoryId categoryName amount period periodLabel periodicity dueDate }
      appliedFines {
        chargeId fineName sourceType baseReferenceLabel description chargeDate dueDate originalAmount paidAmount
        remainingAmount isPaid
      }
    }
  }
`);

/**
 * The root field is the parent one, and studentId is required whoever asks. paymentHistory has no
 * sub-selection, so its inner shape isn't described here and the caller has to check it before
 * use.
 */
export const GET_STUDENT_TRANSPORT_OVERVIEW = graphql(`
  query GetStudentTransportOverview($studentId: String!) {
    getParentTransportOverview(studentId: $studentId) {
      success message
      enrollment {
        enrollmentId studentId studentName routeName pickupPoint dropPoint pickupTime dropTime monthlyFee
        paymentStatus status
      }
      paymentHistory
    }
  }
`);

/**
 * The arguments are separated by spaces alone, which is valid because GraphQL treats commas as
 * whitespace. calanderEvent is the schema's spelling and also the key in the response, so
 * correcting it here would break both validation and the readers of the result. Each event brings
 * its own colour code, so no join with GET_EVENT_TYPES is needed.
 */
export const GET_CALENDAR_EVENTS_BY_NEPALI_MONTH = graphql(`
  query GetCalendarEventsByNepaliMonth($nepaliMonth: Int!, $nepaliYear: Int!) {
    getCalendarEventsByNepaliMonth( nepaliMonth: $nepaliMonth nepaliYear: $nepaliYear ) {
      success message
      calanderEvent {
        eventId title startDate endDate location status description eventTypeId eventTypeName eventCategoryId
        eventCategoryName eventTypeColorCode academicYearId academicYear
      }
      totalCountCalanderEvent
    }
  }
`);

/**
 * The paging variables are Float because a variable's type must match the argument it feeds.
 * Changing them to Int, as the newsfeed query has it, would fail validation.
 */
export const GET_EVENT_TYPES = graphql(`
  query GetEventTypes($currentPage: Float, $pageSize: Float, $searchQuery: String) {
    eventTypes( currentPage: $currentPage pageSize: $pageSize searchQuery: $searchQuery ) {
      success message
      eventTypes { eventTypeId name colorCode }
    }
  }
`);

/**
 * Only the id and title come back. A calendar that shows dates and colours has to load the month
 * again to display the new event.
 */
export const CREATE_CALENDAR_EVENT = graphql(`
  mutation CreateCalendarEvent($createCalanderEventInput: CreateCalanderEventInput!) {
    createCalanderEvent(createCalanderEventInput: $createCalanderEventInput) {
      message success
      calanderEvent { eventId title }
    }
  }
`);

/**
 * No total is selected, so a caller that pages through notices has to judge the end by the rows:
 * 13 notices for a limit of 20 suggests the last page.
 */
export const GET_STUDENT_NOTIFICATION = graphql(`
  query GetStudentNotification($page: Float!, $limit: Float!) {
    getStudentNotification(page: $page, limit: $limit) {
      success message
      data {
        noticeId title content category priority targetAudience startDate endDate createdAt
        selectiveClass { selectiveClassId classId sectionId createdAt }
      }
    }
  }
`);

/**
 * Selects exactly the fields of GET_STUDENT_NOTIFICATION from a different root field. Keep the two
 * selections in step where one view renders both.
 */
export const GET_PARENT_NOTIFICATION = graphql(`
  query GetParentNotification($page: Float!, $limit: Float!) {
    getParentNotification(page: $page, limit: $limit) {
      success message
      data {
        noticeId title content category priority targetAudience startDate endDate createdAt
        selectiveClass { selectiveClassId classId sectionId createdAt }
      }
    }
  }
`);

/**
 * Each variable is optional. One left undefined drops its argument from the call, while an
 * explicit null is passed on as null, and a server may treat the two differently. Paging is Int
 * here, against Float in the two notification queries above.
 */
export const GET_FILTERED_STUDENT_NOTICES = graphql(`
  query GetFilteredStudentNotices($page: Int, $limit: Int, $startDate: String, $endDate: String, $category: String) {
    getFilteredStudentNotices( page: $page limit: $limit startDate: $startDate endDate: $endDate category: $category ) {
      success message
      data {
        noticeId title content category priority targetAudience startDate endDate createdAt
        selectiveClass { selectiveClassId classId sectionId createdAt }
      }
    }
  }
`);

/**
 * The categories come straight from the root field, without the success and message pair that many
 * operations here return.
 */
export const GET_ACTIVE_NOTICE_CATEGORIES = graphql(`
  query GetActiveNoticeCategories {
    getActiveNoticeCategories { id categoryId name description color status createdAt }
  }
`);

/**
 * The variable is called input although the argument is createNoticeInput, so callers pass {
 * input: ... }.
 */
export const CREATE_NOTICE = graphql(`
  mutation CreateNotice($input: CreateNoticeInput!) {
    createNotice(createNoticeInput: $input) { success message }
  }
`);

/**
 * These rows are narrower than the other notice queries: they have no dates, audience or
 * selectiveClass, so a view that needs those can't be fed from here.
 */
export const GET_ALL_SCHOOL_NOTICES = graphql(`
  query GetAllSchoolNotices($page: Int, $limit: Int) {
    notices(page: $page, limit: $limit) { data { noticeId title content category priority createdAt } }
  }
`);

export const GET_SCHOOL_SERVICES = graphql(`
  query getSchoolServices {
    getSchoolServices
  }
`);

/**
 * The list leaves out content and attachments to keep rows small. They come with
 * GET_MATERIAL_DETAILS, which takes a row's id.
 */
export const GET_MATERIALS = graphql(`
  query GetMaterials {
    materials { id title type description url courseId createdAt }
  }
`);

export const GET_MATERIAL_DETAILS = graphql(`
  query GetMaterialDetails($id: ID!) {
    material(id: $id) { id title type description url courseId createdAt content attachments { id name url } }
  }
`);

/**
 * A row has both id and subjectId. The lesson plan query below takes its variable under the name
 * subjectId, so don't pass id in its place.
 */
export const GET_SUBJECTS_QUERY = graphql(`
  query GetSubjects {
    getStudentSubjects { message success subjects { id subjectId subjectName subjectType createdAt updatedAt } }
  }
`);

/**
 * GraphQL selections can't recurse, so the curriculum comes as sibling parent and child lists,
 * tied together by parentId and level. Lesson plans can hang on the header, a parent or a child,
 * which is why the same block is written three times. A field added to one block doesn't appear in
 * the others.
 */
export const GET_SCHOOL_CURRICULUM_LESSON_PLAN = graphql(`
  query GetSchoolCurriculumLessonPlan($subjectId: String!) {
    getSchoolCurriculumLessonPlan(subjectId: $subjectId) {
      headerId header
      parentCurriculum {
        curriculumId name parentId level visible isCompleted createdAt
        lessonPlan {
          lessonPlanId learningObjective duration activities teachingStartDate teachingEndDate teachingMethod
          assessment homework createdAt
          materials { materialId title content type }
        }
      }
      childCurriculum {
        curriculumId name parentId level visible isCompleted
        lessonPlan {
          lessonPlanId learningObjective duration activities teachingStartDate teachingEndDate teachingMethod
          assessment homework createdAt
          materials { materialId title content type }
        }
      }
      lessonPlan {
        lessonPlanId learningObjective duration activities teachingStartDate teachingEndDate teachingMethod
        assessment homework createdAt
        materials { materialId title content type }
      }
    }
  }
`);

/**
 * Takes only the id, with no value to say "not completed", so this call offers no way to undo.
 * isCompleted isn't returned and must be reloaded.
 */
export const MARK_AS_COMPLETED = graphql(`
  mutation marksCurriculumAsCompleted($curriculumId: String!) {
    marksCurriculumAsCompleted(curriculumId: $curriculumId) { success message }
  }
`);

/**
 * A schedule row may be a holiday and not an exam, so test isHoliday before reading the subject or
 * the marks. No class is passed, which leaves that choice to the server.
 */
export const GET_EXAM_ROUTINE_FOR_STUDENT_CLASS = graphql(`
  query GetExamRoutineForStudentClass($examId: String!) {
    getExamRoutineForStudentClass(examId: $examId) {
      examRoutineId examType noticeDescription holidayCount startDate endDate
      schedules {
        subjectId subjectName theoryFullMark practicalFullMark startTime endTime isHoliday holidayName examDate
      }
    }
  }
`);

/**
 * Adds class and section to each schedule row, because a teacher's rows can't be told apart by
 * subject alone when several classes sit the same one.
 */
export const GET_EXAM_ROUTINE_FOR_TEACHER = graphql(`
  query GetExamRoutineForTeacher($examId: String!) {
    getExamRoutineForTeacher(examId: $examId) {
      examRoutineId examType noticeDescription holidayCount startDate endDate
      schedules {
        subjectId subjectName classId className sectionId sectionName theoryFullMark practicalFullMark startTime
        endTime isHoliday holidayName examDate
      }
    }
  }
`);

/**
 * Marks, grades and grade points arrive already worked out, for theory, practical and total. Three
 * ranks are selected: the overall rank, sectionRank and classRank.
 */
export const GET_STUDENT_RESULT_LEDGER = graphql(`
  query GetStudentResultLedger($examId: String!, $academicYearId: String) {
    resultLedgerStudent(examId: $examId, academicYearId: $academicYearId) {
      message success
      ledger {
        studentId studentGeneratedId studentName rollNumber
        boardNumbers { examCategoryName boardNumber }
        subjects {
          subjectId subjectName subjectCode subjectOrder isNonCredit theoryObtainMark practicalObtainMark totalMark
          theoryGrade practicalGrade totalGrade theoryGradePoint practicalGradePoint theoryCreditHour
          practicalCreditHour totalGradePoint weightedGradePoint percentage
        }
        totalMarks totalGrade totalGradePoint percentage rank sectionRank classRank
      }
    }
  }
`);

/**
 * The rows differ from those of GET_STUDENT_RESULT_LEDGER: finalGrade and internalGrade stand here
 * where that query has totalGrade and practicalGrade. Code written for one ledger can't read the
 * other without mapping.
 */
export const RESULT_V2_STUDENT_LEDGER = graphql(`
  query ResultV2StudentLedger($examId: String!) {
    resultV2StudentLedger(examId: $examId) {
      success message
      ledger {
        studentId studentName totalMarks percentage gpa gpaGrade result rank
        subjects {
          subjectId subjectName creditHour attendanceMark projectMark writtenMark theoryObtained theoryFullMark
          internalObtained internalFullMark internalGrade theoryGrade finalGrade finalGradePoint
        }
      }
    }
  }
`);

/**
 * resultV2Enabled comes with each examination, so a caller can pick between the two ledger queries
 * before sending either.
 */
export const GET_STUDENT_EXAMINATIONS = graphql(`
  query GetStudentExaminations {
    getStudentExaminations {
      examinationId examinationName examinationType examinationStatus examinationStartDate examinationEndDate
      examinationYear resultV2Enabled
    }
  }
`);

/**
 * Unlike the student query, this accepts an academic year and doesn't select resultV2Enabled.
 * GET_EXAMS_BY_YEAR provides that flag for teachers.
 */
export const GET_TEACHER_EXAMINATIONS = graphql(`
  query GetTeacherExaminations($academicYearId: String) {
    getTeacherExaminations(academicYearId: $academicYearId) {
      examinationId examinationName examinationType examinationStatus examinationStartDate examinationEndDate
      examinationYear
    }
  }
`);

/**
 * A room lists its students and, separately, the seats that place them by row, col and seatIndex.
 * The student fields are the same in both, so studentId links a name in the list to its seat.
 */
export const GET_SEAT_PLAN_WITH_ARRANGEMENTS = graphql(`
  query GetSeatPlanWithArrangementsForTeacher($examId: String!) {
    getSeatPlanWithArrangementsForTeacher(examId: $examId) {
      success message
      seatPlan {
        seatPlanId examId examName year createdAt updatedAt
        rooms {
          roomId name capacity remainingCapacity
          students { studentId name rollNumber class section className sectionName }
          arrangement {
            roomArrangementId roomId columns studentsPerBench
            seats {
              roomSeatId row col seatIndex
              student { studentId name rollNumber class section className sectionName }
            }
          }
        }
      }
    }
  }
`);

/**
 * Each subject in a period has its own days, so a view of one day has to filter the subjects as
 * well as order the periods. The breakTime object also contains a field named breakTime.
 */
export const GET_CLASS_ROUTINE = graphql(`
  query GetClassRoutine {
    getClassRoutine {
      routineId routineName
      breakTime { breakTimeId breakName startTime endTime breakTime }
      periods {
        periodId periodName startTime endTime
        subjects { subjectId subjectName teacherId teacherName days classId sectionId }
      }
    }
  }
`);

/**
 * There are no paging variables, and every assignment brings its files and submissions, so the
 * reply grows with the list.
 */
export const GET_ASSIGNMENTS_FOR_STUDENT = graphql(`
  query GetAssignmentsForStudent {
    getAssignmentsForStudent {
      assignmentId title description instructions dueDate isActive
      assignmentFiles { fileId assignmentId fileName fileUrl }
      submissions {
        submissionId assignmentId studentId submissionDate marks remarks status
        files { fileId submissionId fileUrl }
      }
    }
  }
`);

export const SUBMIT_ASSIGNMENT = graphql(`
  mutation SubmitAssignment($input: SubmitAssignmentInput!) {
    submitAssignment(input: $input) { success message }
  }
`);

/**
 * Here the outer status takes the place that success has elsewhere. The status inside a submission
 * is a separate value about that submission.
 */
export const GET_STUDENT_VACATION_HOMEWORK = graphql(`
  query GetStudentVacationHomework($page: Int, $limit: Int) {
    getStudentVacationHomework(page: $page, limit: $limit) {
      status message total totalPages currentPage
      data {
        vacationId title description subjectName startDate endDate points
        files { fileId fileName fileUrl }
        submissions { submissionId studentId submissionDate marks remarks status files { fileId fileName fileUrl } }
      }
    }
  }
`);

/**
 * The input type is spelled with a double c in the schema. Type names must match exactly, so the
 * spelling has to stay.
 */
export const SUBMIT_VACATION_HOMEWORK = graphql(`
  mutation SubmitVacationHomework($input: SubmitVaccationHomeworkInput!) {
    submitVacationHomework(input: $input) { success message }
  }
`);

/**
 * Loads one day per request. date is a plain string, so GraphQL won't reject a badly formatted
 * one.
 */
export const GET_DAILY_HOMEWORK = graphql(`
  query GetDailyHomework($date: String!) {
    getDailyHomework(date: $date) {
      success message
      homeworks {
        homeworkId title description dueDate subjectName points isActive createdAt updatedAt
        homeworkFiles { fileId fileName fileUrl }
        submissions { submissionId submissionDate marks remarks status files { fileId fileName fileUrl } }
      }
    }
  }
`);

export const SUBMIT_DAILY_HOMEWORK = graphql(`
  mutation SubmitDailyHomework($input: SubmitHomeworkInput!) {
    submitDailyHomework(input: $input) { success message }
  }
`);

export const GET_LIBRARY_BOOKS = graphql(`
  query GetLibraryBooks(
    $currentPage: Float
    $pageSize: Float
    $searchQuery: String
    $filters: LibraryBookFiltersInput
  ) {
    getLibraryBooks( currentPage: $currentPage pageSize: $pageSize searchQuery: $searchQuery filters: $filters ) {
      message status total
      data {
        bookId title author isbn publisher publicationYear quantity available location description coverImage
        categoryId sectionId
      }
    }
  }
`);

/**
 * Reads getLibraryBookIssues, the same root field as the teachers' issue list. Nothing in the
 * document itself narrows it to one borrower, so that rests on filters or on the server.
 */
export const GET_MY_BORROWED_BOOKS = graphql(`
  query GetMyBorrowedBooks(
    $currentPage: Float
    $pageSize: Float
    $searchQuery: String
    $filters: LibraryBookIssueFiltersInput
  ) {
    getLibraryBookIssues( currentPage: $currentPage pageSize: $pageSize searchQuery: $searchQuery filters: $filters ) {
      message status total
      data { issueId book { bookId title } issueDate returnDate dueDate status fineAmount overdueDays }
    }
  }
`);

/**
 * Uses its own root field and takes no search or filters. The rows match GET_MY_BORROWED_BOOKS, so
 * one list can render both.
 */
export const GET_MY_BORROWED_BOOKS_STUDENT = graphql(`
  query GetMyBorrowedBooksStudent($currentPage: Float, $pageSize: Float) {
    getMyBorrowedBooks(currentPage: $currentPage, pageSize: $pageSize) {
      message status total
      data { issueId book { bookId title } issueDate returnDate dueDate status fineAmount overdueDays }
    }
  }
`);

export const GET_LIBRARY_CATEGORIES = graphql(`
  query GetLibraryCategories {
    getAllCategory { categoryId name totalBooks }
  }
`);

export const GET_LUNCH_CATEGORIES = graphql(`
  query GetLunchCategories {
    lunchCategories { categoryId name description }
  }
`);

/**
 * Both paging values travel inside one optional object. Each item embeds its category, so grouping
 * by category needs no second lookup.
 */
export const GET_LUNCH_MENU_ITEMS = graphql(`
  query GetLunchMenuItems($pagination: LunchPaginationInput) {
    lunchMenuItems(pagination: $pagination) {
      total
      data { menuId name description image price calories allergens lunchType category { categoryId name } }
    }
  }
`);

/**
 * total occurs twice: the outer one belongs to the list, the inner one to a single order. role is
 * a separate variable and not part of input.
 */
export const GET_MY_LUNCH_ORDERS = graphql(`
  query GetMyLunchOrders($input: GetOrdersInput!, $role: String) {
    getOrders(input: $input, role: $role) {
      total
      orders {
        orderId paymentMethod total userName orderType status paymentStatus expectedTime createdAt
        items { orderItemId lunchId name price quantity image }
      }
    }
  }
`);

/**
 * Returns orderId as well, so the caller can find the new order in GET_MY_LUNCH_ORDERS.
 */
export const CREATE_LUNCH_ORDER = graphql(`
  mutation CreateLunchOrder($input: CreateLunchOrderInput!) {
    createLunchOrder(input: $input) { success message orderId }
  }
`);
