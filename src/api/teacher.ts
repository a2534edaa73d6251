// Operations for teachers.
import { graphql } from './graphql';

/**
 * Takes an explicit id, unlike the "my" queries, which leave it to the server to identify the
 * caller. fromyear and toyear are lower case in the schema, and GraphQL names are case-sensitive.
 */
export const GET_TEACHER_PROFILE = graphql(`
  query GetTeacherProfile($id: String!) {
    getTeacherProfileDetails(id: $id) {
      success message
      data {
        personalInfoId generatedId fullName email phone gender ethnicity dateOfBirthAD bloodGroup allergies
        medicalConditions currentMedications experienceYear joiningDate qualification teacherSubject teacherBio
        temporaryStreetAddress temporaryCity temporaryState temporaryPincode permanentStreetAddress permanentCity
        permanentState photoUrl permanentPincode alternatePhone hasLeftSchool emergencyContactName
        emergencyRelationship emergencyContactPhone
        teacherPreviousSchoolExperience {
          previousSchoolExperienceId schoolName position fromyear toyear subjectTaught
        }
      }
    }
  }
`);

/**
 * Sections and subjects are given as ids only. Section names have to be looked up through
 * GET_SECTIONS_QUERY by sectionId.
 */
export const GET_CLASSROOMS_QUERY = graphql(`
  query GetClassrooms {
    classrooms { id classId className sectionIds groupIds subjectIds createdAt updatedAt }
  }
`);

/**
 * sectionVisible is returned as data and no argument filters on it, so a picker that should
 * respect it has to check it itself.
 */
export const GET_SECTIONS_QUERY = graphql(`
  query sections {
    sections { id sectionId sectionName sectionVisible }
  }
`);

/**
 * Subjects appear at two levels, once under the class and once under each section. Read the
 * section's list when a section has been chosen, since the class-level list says nothing about
 * which section a subject belongs to.
 */
export const GET_TEACHER_CLASSROOM_QUERY = graphql(`
  query GetTeacherClassroomSubject {
    getTeacherClassSubjects {
      message success
      data {
        classId className
        sections { sectionId sectionName subjects { subjectId subjectName } }
        subjects { subjectId subjectName }
      }
    }
  }
`);

/**
 * The field takes an input argument, so an empty object is written straight into the document and
 * callers pass no variables.
 */
export const GET_TEACHER_ASSIGNED_CLASSES = graphql(`
  query GetTeacherAssignedClasses {
    getTeacherAssignedClasses(input: {}) { success message classes { classId className } }
  }
`);

/**
 * Wraps classId in the input object here, so callers pass a flat { classId }. The id can come from
 * GET_TEACHER_ASSIGNED_CLASSES.
 */
export const GET_TEACHER_ASSIGNED_SUBJECTS = graphql(`
  query GetTeacherAssignedSubjects($classId: String!) {
    getTeacherAssignedSubjects(input: {classId: $classId}) { success message subjects { subjectId subjectName } }
  }
`);

/**
 * The academic year is mandatory. The class and section ids returned fit the optional variables of
 * GET_STUDENTS_ATTENDANCE_CLASS_TEACHER_WISE.
 */
export const GET_MY_CLASS_TEACHER_ASSIGNMENT = graphql(`
  query GetMyClassTeacherAssignment($academicYearId: String!) {
    getMyClassTeacherAssignment(academicYearId: $academicYearId) {
      success message
      data { classId className sectionId sectionName academicYearId }
    }
  }
`);

/**
 * The root field begins with a capital G, and so does the key in the response. Reading it in the
 * usual camel case yields undefined.
 */
export const GET_STUDENT_LIST_FOR_CLASS_SECTION_WISE = graphql(`
  query GetStudentListForClassSectionWise($searchQuery: String, $filters: StudentFiltersInput) {
    GetStudentListForClassSectionWise(searchQuery: $searchQuery, filters: $filters) {
      students { studentId firstName lastName studentClass { className } studentSection { sectionName } rollNumber }
      total
    }
  }
`);

/**
 * Class, subject and sections are returned as ids without names, so a list needs the class data
 * loaded beside it. total allows paging.
 */
export const GET_HOMEWORKS_BY_TEACHER = graphql(`
  query GetHomeworksByTeacher($filters: HomeworkFiltersInput, $pagination: PaginationInputHomeworks) {
    getHomeworksByTeacher(filters: $filters, pagination: $pagination) {
      homeworks {
        homeworkId title description classId subjectId sectionIds dueDate points isActive
        homeworkFiles { fileId fileUrl fileName filePath }
      }
      total
    }
  }
`);

export const CREATE_HOMEWORK_MUTATION = graphql(`
  mutation CreateHomework($input: CreateHomeworkInput!) {
    createHomework(createHomeworkInput: $input) { success message }
  }
`);

/**
 * There is no separate id variable, so the homework to change has to be identified inside input.
 */
export const UPDATE_HOMEWORK_MUTATION = graphql(`
  mutation UpdateHomework($input: UpdateHomeworkInput!) {
    updateHomework(updateHomeworkInput: $input) { success message }
  }
`);

/**
 * Expects the homeworkId of a listed row. The reply doesn't repeat it, so the caller must remember
 * which row to remove.
 */
export const DELETE_HOMEWORK_MUTATION = graphql(`
  mutation DeleteHomework($id: String!) {
    removeHomework(id: $id) { success message }
  }
`);

/**
 * Submissions come nested in each homework and identify the pupil by studentId alone, so names
 * need the student list. The input types have a double c while this root field has one; both
 * spellings follow the schema.
 */
export const GET_VACATION_HOMEWORKS_BY_TEACHER = graphql(`
  query GetVacationHomeworksByTeacher(
    $filters: VaccationHomeworkFiltersInput
    $pagination: PaginationInputVaccationHomeworks
  ) {
    getVacationHomeworksByTeacher(filters: $filters, pagination: $pagination) {
      homeworks {
        vacationId title description classId subjectId sectionIds vacationType startDate endDate points
        vacationFiles { fileId fileName fileUrl filePath }
        submissions {
          submissionId studentId submissionDate marks remarks status
          files { fileId fileUrl fileName filePath }
        }
      }
      total totalPages
    }
  }
`);

/**
 * The root field and its argument have a double c, unlike the query that lists these homeworks.
 * The response key is therefore createVaccationHomework.
 */
export const CREATE_VACATION_HOMEWORK_MUTATION = graphql(`
  mutation CreateVaccationHomework($input: CreateVaccationHomeworkInput!) {
    createVaccationHomework(createVaccationHomeworkInput: $input) { success message }
  }
`);

/**
 * The operation name has a single c and the root field a double one. Read the result under the
 * field's name, updateVaccationHomework.
 */
export const UPDATE_VACATION_HOMEWORK_MUTATION = graphql(`
  mutation UpdateVacationHomework($input: UpdateVaccationHomeworkInput!) {
    updateVaccationHomework(updateVaccationHomeworkInput: $input) { success message }
  }
`);

export const DELETE_VACATION_HOMEWORK_MUTATION = graphql(`
  mutation DeleteVacationHomework($id: String!) {
    removeVaccationHomework(id: $id) { success message }
  }
`);

/**
 * Only the academic year is required; date, class and section can be left out. Each row is a
 * student with the mark nested under attendance, where the status is found, so read the name and
 * the mark from different levels.
 */
export const GET_STUDENTS_ATTENDANCE_CLASS_TEACHER_WISE = graphql(`
  query GetStudentsAttendanceClassTeacherWise(
    $date: String
    $academicYearId: String!
    $classId: String
    $sectionId: String
  ) {
    getStudentsAttendanceClassTeacherWise( date: $date academicYearId: $academicYearId classId: $classId sectionId: $sectionId ) {
      success message
      data {
        studentId studentFirstName studentLastName studentRollNumber studentClassId studentSectionId studentGroupId
        studentGeneratedId
        attendance { attendanceId studentId attendanceDate status }
      }
    }
  }
`);

/**
 * A batch can succeed in part, and there is no success flag, so check failedCount. If 30 marks are
 * sent and 28 are stored, successCount is 28, failedCount is 2 and errors says which student and
 * date were refused. The batch itself is sent as one packed string.
 */
export const CREATE_BULK_ATTENDANCE = graphql(`
  mutation CreateBulkAttendance($input: String!) {
    createBulkAttendance(input: $input) { successCount failedCount errors { studentId date status error } message }
  }
`);

/**
 * Takes nothing but a date, so the caller can't limit the deletion to a class or section.
 * deletedCount shows how much was removed; confirm with the user before sending.
 */
export const DELETE_DAY_ATTENDANCE_FOR_TEACHER = graphql(`
  mutation DeleteDayAttendanceForTeacher($date: String!) {
    deleteDayAttendanceForTeacher(date: $date) { success message deletedCount }
  }
`);

/**
 * avaerageAttendance is the schema's spelling and the key to read. attendanceDate names both the
 * nested entries and the date inside them.
 */
export const GET_TEACHER_ATTENDANCE = graphql(`
  query GetTeacherAttendance($date: String!, $page: Float!, $limit: Float!) {
    getTeacherAttendance(date: $date, page: $page, limit: $limit) {
      avaerageAttendance totalDays presentDays absentDays teacherId
      attendanceDate { attendanceDate status attendanceId }
    }
  }
`);

export const MARK_TEACHER_ATTENDANCE_MUTATION = graphql(`
  mutation MarkTeacherAttendance($input: UpdateAttendanceInputTeacher!) {
    markAttendanceByTeacher(input: $input) { success message }
  }
`);

/**
 * schoolLocation is selected as a leaf, so its format isn't visible from this document and must be
 * handled by the code that reads it.
 */
export const GET_SCHOOL_LOCATION = graphql(`
  query GetSchoolLocation {
    getSchoolLocation { success message schoolLocation }
  }
`);

export const GET_TEACHER_SCHEDULE_QUERY = graphql(`
  query GetTeacherSchedule {
    getTeacherSchedule { scheduleId personalInfoId teacherName startDate endDate days comingTime leavingTime }
  }
`);

/**
 * The server judges the distance and reports isWithinRadius and distanceFromSchool. A reply
 * without GraphQL errors isn't yet a check-in: test success and show message when it is false.
 */
export const TEACHER_CHECK_IN = graphql(`
  mutation TeacherCheckIn($latitude: Float!, $longitude: Float!, $accuracy: Float) {
    teacherCheckIn(latitude: $latitude, longitude: $longitude, accuracy: $accuracy) {
      success message attendanceId isWithinRadius distanceFromSchool
    }
  }
`);

/**
 * Takes the same position as the check-in, but returns no distance fields, so code shared by both
 * must not expect them.
 */
export const TEACHER_CHECK_OUT = graphql(`
  mutation TeacherCheckOut($latitude: Float!, $longitude: Float!, $accuracy: Float) {
    teacherCheckOut(latitude: $latitude, longitude: $longitude, accuracy: $accuracy) {
      success message attendanceId
    }
  }
`);

/**
 * canCheckIn and canCheckOut come from the server, so buttons can follow them without working out
 * the rules from the times. Neither punch returns them, so load this again after each one.
 */
export const GET_TEACHER_TODAY_ATTENDANCE_STATUS = graphql(`
  query GetTeacherTodayAttendanceStatus {
    getTeacherTodayAttendanceStatus {
      success message
      data { attendanceId checkInTime checkOutTime status canCheckIn canCheckOut }
    }
  }
`);

/**
 * staff.ts re-exports this document, so a change to the selection reaches staff views as well as
 * teacher views. Current salary figures are at the top level, while each payment has its own
 * amounts for its month.
 */
export const GET_MY_SALARY_HISTORY = graphql(`
  query GetMySalaryHistory {
    getMySalaryHistory {
      basicSalary allowances deductions netSalary
      allowancesList { name amount type }
      deductionsList { name amount type }
      paymentHistory {
        paymentId userName role basicSalary allowanceAmount deductionAmount extraAllowanceAmount
        extraDeductionAmount netSalary amountPaid debitRemain paymentMonth paymentYear paymentDate paymentMethod
        referenceNumber remarks isPartialPayment
      }
    }
  }
`);

/**
 * year is a string and not an academicYearId, so don't pass the id used by the ledger queries.
 * resultV2Enabled comes with each exam.
 */
export const GET_EXAMS_BY_YEAR = graphql(`
  query GetExamsByYear($year: String!, $classId: String) {
    findExamsByYear(year: $year, classId: $classId) { message success exams { examId examName resultV2Enabled } }
  }
`);

/**
 * The value of the field is the deadline itself, with no wrapper or message around it.
 */
export const GET_EXAM_DEADLINE = graphql(`
  query GetExamDeadline($examId: String!) {
    getExamDeadline(examId: $examId)
  }
`);

/**
 * Classes are tied to an exam here, while GET_TEACHER_ASSIGNED_CLASSES has no exam. The classId
 * feeds GET_ASSIGNED_SUBJECTS.
 */
export const GET_ASSIGNED_CLASSES = graphql(`
  query GetAssignedClasses($examId: String!) {
    getAssignedClasses(examId: $examId) { message success classes { classId className } }
  }
`);

/**
 * Rows have both examSubjectId and subjectId. GET_FULL_MARKS_FOR_A_SUBJECT takes its variable as
 * subjectId, so keep the two apart.
 */
export const GET_ASSIGNED_SUBJECTS = graphql(`
  query GetAssignedSubjects($examId: String!, $classId: String!) {
    getAssignedSubjects(examId: $examId, classId: $classId) {
      message success
      subjects { examSubjectId subjectId subjectName displayName subjectCode theorySubjectCode internalSubjectCode }
    }
  }
`);

/**
 * Load this before showing a mark form. It supplies the full marks as upper bounds, and
 * isGradable, entryType and allowedLetterGrades describe which kind of entry the subject takes.
 */
export const GET_FULL_MARKS_FOR_A_SUBJECT = graphql(`
  query GetFullMarksForASubject($examId: String!, $classId: String!, $subjectId: String!) {
    getFullMarksForASubject( examId: $examId classId: $classId subjectId: $subjectId ) {
      message success
      marks {
        subjectMarksId subjectId subjectName orderNumber isCreditHourSystemEnabled theoryFullMark practicalFullMark
        theoryCreditHour practicalCreditHour isGradable entryType allowedLetterGrades
      }
    }
  }
`);

/**
 * Returns one flat row per student and subject, with names, marks and grades together.
 * nonGradableValue stands beside the mark fields, so look at isGradable before deciding which of
 * them to show.
 */
export const FIND_RESULT = graphql(`
  query FindResult($input: FindResultInput!) {
    findResult(input: $input) {
      message success
      results {
        studentId studentName firstName lastName rollNumber classId className sectionId sectionName subjectId
        subjectName theoryObtainMark practicalObtainMark totalMark theoryGrade practicalGrade totalGrade
        theoryGradePoint practicalGradePoint totalGradePoint nonGradableValue isGradable entryType
      }
    }
  }
`);

/**
 * One mutation covers both first entry and correction, so the caller needn't know whether a result
 * exists. No rows are returned; run FIND_RESULT again to see the computed grades.
 */
export const CREATE_OR_UPDATE_RESULT = graphql(`
  mutation CreateOrUpdateResult($input: CreateResultInput!) {
    createOrUpdateResult(input: $input) { message success }
  }
`);

/**
 * Paged by student: 45 students at a limit of 20 make 3 pages. The subjects are cut down to marks
 * and totals, and RESULT_LEDGER_TEACHER_DETAIL supplies the rest for a studentId taken from a row.
 */
export const RESULT_LEDGER_TEACHER_SUMMARY = graphql(`
  query ResultLedgerTeacherSummary($examId: String!, $page: Float!, $limit: Float!, $academicYearId: String) {
    resultLedgerTeacherSummary( examId: $examId page: $page limit: $limit academicYearId: $academicYearId ) {
      message success total totalPages
      students {
        studentId studentGeneratedId studentName rollNumber totalMarks totalGrade totalGradePoint percentage rank
        subjects {
          subjectId subjectName subjectOrder theoryObtainMark practicalObtainMark totalMark totalGrade
          totalGradePoint percentage
        }
      }
    }
  }
`);

/**
 * Adds board numbers, credit hours and separate theory and practical grades to the summary. Only
 * one rank is selected, while the student ledger has three.
 */
export const RESULT_LEDGER_TEACHER_DETAIL = graphql(`
  query ResultLedgerTeacherDetail($examId: String!, $studentId: String!, $academicYearId: String) {
    resultLedgerTeacherDetail( examId: $examId studentId: $studentId academicYearId: $academicYearId ) {
      message success
      ledger {
        studentId studentGeneratedId studentName rollNumber
        boardNumbers { examCategoryName boardNumber }
        subjects {
          subjectId subjectName subjectCode subjectOrder isNonCredit theoryObtainMark theoryGrade theoryGradePoint
          practicalObtainMark practicalGrade practicalGradePoint totalMark totalGrade totalGradePoint
          theoryCreditHour practicalCreditHour weightedGradePoint percentage
        }
        totalMarks totalGrade totalGradePoint percentage rank
      }
    }
  }
`);

/**
 * Each student has a single subject object, because subjectId is fixed by the variables. Class,
 * section and subject are all required, so the caller must have chosen all three.
 */
export const RESULT_LEDGER_TEACHER_SUBJECT_SUMMARY = graphql(`
  query ResultLedgerTeacherSubjectSummary(
    $examId: String!
    $classId: String!
    $sectionId: String!
    $subjectId: String!
    $page: Float!
    $limit: Float!
    $academicYearId: String
  ) {
    resultLedgerTeacherSubjectSummary( examId: $examId classId: $classId sectionId: $sectionId subjectId: $subjectId page: $page limit: $limit academicYearId: $academicYearId ) {
      message success total totalPages
      students {
        studentId studentGeneratedId studentName rollNumber
        subject {
          subjectId subjectName subjectOrder theoryObtainMark practicalObtainMark theoryFullMark practicalFullMark
          totalMark theoryGrade practicalGrade totalGrade theoryGradePoint practicalGradePoint theoryCreditHour
          practicalCreditHour weightedGradePoint totalGradePoint isNonCredit isGradable entryType nonGradableValue
          percentage
        }
      }
    }
  }
`);

/**
 * The subject fields are the same as in the summary above, but they come in a list called subjects
 * even though one subjectId is asked for. Code that reads both has to allow for the object there
 * and the list here.
 */
export const RESULT_LEDGER_TEACHER_SUBJECT_DETAIL = graphql(`
  query ResultLedgerTeacherSubjectDetail(
    $examId: String!
    $studentId: String!
    $classId: String!
    $sectionId: String!
    $subjectId: String!
    $academicYearId: String
  ) {
    resultLedgerTeacherSubjectDetail( examId: $examId studentId: $studentId classId: $classId sectionId: $sectionId subjectId: $subjectId academicYearId: $academicYearId ) {
      message success
      ledger {
        studentId studentGeneratedId studentName rollNumber
        subjects {
          subjectId subjectName subjectOrder theoryObtainMark practicalObtainMark theoryFullMark practicalFullMark
          totalMark theoryGrade practicalGrade totalGrade theoryGradePoint practicalGradePoint theoryCreditHour
          practicalCreditHour weightedGradePoint totalGradePoint isNonCredit isGradable entryType nonGradableValue
          percentage
        }
      }
    }
  }
`);

/**
 * Extends the class routine with shift, class and section names, which a teacher needs to tell
 * lessons apart. Filter the subjects by days to show a single day.
 */
export const GET_TEACHER_ROUTINE = graphql(`
  query GetTeacherRoutine {
    getTeacherRoutine {
      routineId routineName
      breakTime { breakTimeId breakName startTime endTime breakTime }
      periods {
        periodId periodName startTime endTime shiftId shiftName
        subjects { subjectId subjectName teacherId teacherName days classId sectionId className sectionName }
      }
    }
  }
`);

/**
 * date is optional although the name says today. The scheduled and the actual teacher are selected
 * separately, so a lesson taken over by someone else can show both. canSubmit and
 * submitWindowMessage bring the server's decision and its explanation, so the client needn't
 * compare clock times.
 */
export const GET_MY_CLASS_PERIOD_ATTENDANCE_TODAY = graphql(`
  query GetMyClassPeriodAttendanceToday($date: String) {
    getMyClassPeriodAttendanceToday(date: $date) {
      success message
      periods {
        date routineId periodId periodName startTime endTime classId className sectionId sectionName subjectId
        subjectName scheduledTeacherId scheduledTeacherName actualTeacherId actualTeacherName canSubmit
        submitWindowMessage currentState
        exchange {
          exchangeId status fromTeacherId fromTeacherName toTeacherId toTeacherName reason rejectionReason
        }
        session {
          sessionId status source topic remarks submittedAt presentCount absentCount lateCount totalStudents
        }
      }
    }
  }
`);

/**
 * Opens one period, identified by a composite key in input. The students' status and remarks can
 * fill the form with what is already recorded. The exchange is shorter than in the daily list and
 * lacks the reasons and the requesting teacher.
 */
export const GET_CLASS_PERIOD_ATTENDANCE_ROSTER = graphql(`
  query GetClassPeriodAttendanceRoster($input: ClassPeriodKeyInput!) {
    getClassPeriodAttendanceRoster(input: $input) {
      success message
      period {
        date routineId periodId periodName startTime endTime classId className sectionId sectionName subjectId
        subjectName canSubmit submitWindowMessage currentState
        exchange { exchangeId status toTeacherName }
        session { sessionId status topic remarks presentCount absentCount lateCount totalStudents }
      }
      students { studentId studentFirstName studentLastName studentRollNumber studentGeneratedId status remarks }
    }
  }
`);

/**
 * Returns the sessionId but no counts, so present and absent numbers have to come from loading the
 * period again.
 */
export const SUBMIT_CLASS_PERIOD_ATTENDANCE = graphql(`
  mutation SubmitClassPeriodAttendance($input: SubmitClassPeriodAttendanceInput!) {
    submitClassPeriodAttendance(input: $input) { success message sessionId }
  }
`);

/**
 * The id comes back as exchangeRequestId, while the period queries call theirs exchangeId.
 */
export const REQUEST_CLASS_PERIOD_EXCHANGE = graphql(`
  mutation RequestClassPeriodExchange($input: RequestClassPeriodExchangeInput!) {
    requestClassPeriodExchange(input: $input) { success message exchangeRequestId }
  }
`);

/**
 * All three variables are optional, so it can fill a picker before anything is typed. The count is
 * named totalCount here and not total.
 */
export const SEARCH_TEACHERS_FOR_PROXY_QUERY = graphql(`
  query SearchTeachersForProxy($searchQuery: String, $page: Float, $limit: Float) {
    searchTeachersForProxy(searchQuery: $searchQuery, page: $page, limit: $limit) {
      teachers { personalInfoId fullName profilePicture department { departmentId departmentName } }
      totalCount
    }
  }
`);

/**
 * shared.ts exports the same name with the same fields in another order. A module that imports
 * both needs an alias, and a field added to one has to be added to the other if both views show
 * it.
 */
export const GET_LIBRARY_BOOKS = graphql(`
  query GetLibraryBooks(
    $currentPage: Float
    $pageSize: Float
    $searchQuery: String
    $filters: LibraryBookFiltersInput
  ) {
    getLibraryBooks( currentPage: $currentPage pageSize: $pageSize searchQuery: $searchQuery filters: $filters ) {
      status message total
      data {
        bookId title author isbn publisher publicationYear categoryId sectionId quantity available location
        description coverImage
      }
    }
  }
`);

/**
 * Also shares its export name with shared.ts, but selects description as well, so the two can't be
 * swapped where that text is displayed.
 */
export const GET_LIBRARY_CATEGORIES = graphql(`
  query GetAllLibraryCategories {
    getAllCategory { categoryId name totalBooks description }
  }
`);

/**
 * Uses the same root field as GET_MY_BORROWED_BOOKS and adds the student, so a teacher can see who
 * holds each book.
 */
export const GET_LIBRARY_BOOK_ISSUES = graphql(`
  query GetLibraryBookIssues(
    $currentPage: Float
    $pageSize: Float
    $searchQuery: String
    $filters: LibraryBookIssueFiltersInput
  ) {
    getLibraryBookIssues( currentPage: $currentPage pageSize: $pageSize searchQuery: $searchQuery filters: $filters ) {
      status message total
      data {
        issueId
        book { bookId title }
        student { studentId firstName lastName rollNumber }
        issueDate dueDate returnDate status fineAmount overdueDays
      }
    }
  }
`);

/**
 * Asks for one class, section and subject, though an assignment lists several sectionIds and
 * subjectIds, so the same worksheet can turn up for different choices. Use worksheetId to
 * recognise it.
 */
export const GET_ASSIGNED_WORKSHEETS = graphql(`
  query GetAssignedWorksheets($classId: String!, $sectionId: String!, $subjectId: String!) {
    getAssignedWorksheets( classId: $classId sectionId: $sectionId subjectId: $subjectId ) {
      worksheetId title description schoolId createdBy isPublic subject className academicYear createdAt updatedAt
      files { fileId fileName fileUrl fileSizeBytes fileType uploadedAt }
      assignments { assignmentId worksheetId schoolId classId sectionIds subjectIds assignedBy assignedAt }
    }
  }
`);

/**
 * Needs classId as well as subjectId, unlike the student version. The result has the same three
 * places for lesson plans, so a reader for one largely fits the other; here a child's plan also
 * contains its curriculumId.
 */
export const GET_SCHOOL_CURRICULUM_LESSON_PLAN_FOR_TEACHER = graphql(`
  query GetSchoolCurriculumLessonPlanForTeacher($classId: String!, $subjectId: String!) {
    getSchoolCurriculumLessonPlanForTeacher( classId: $classId subjectId: $subjectId ) {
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
          lessonPlanId curriculumId learningObjective duration activities teachingStartDate teachingEndDate
          teachingMethod assessment homework createdAt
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
 * Paging is required, while category and search can be omitted. The category filter takes a
 * feedbackCategoryId, which TEACHER_GET_FEEDBACK_CATEGORIES supplies.
 */
export const TEACHER_GET_ALL_FEEDBACKS = graphql(`
  query TeacherGetAllFeedbacks($page: Float!, $limit: Float!, $categoryId: String, $search: String) {
    getAllFeedbacks( page: $page limit: $limit categoryId: $categoryId search: $search ) {
      feedbacks {
        feedbackId message status
        category { feedbackCategoryId name }
        parent { parentId fullName }
        createdAt updatedAt
      }
      total
    }
  }
`);

/**
 * search is non-null here, unlike in the feedback list, so a caller with no search text still has
 * to send a string; null or a missing value is rejected.
 */
export const TEACHER_GET_FEEDBACK_CATEGORIES = graphql(`
  query TeacherGetFeedbackCategories($page: Float!, $limit: Float!, $search: String!) {
    getFeedbackCategories(page: $page, limit: $limit, search: $search) {
      categories { feedbackCategoryId name description }
      total
    }
  }
`);
