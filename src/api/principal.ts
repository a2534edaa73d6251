// Operations for principals and administrators. Other roles use its lists of classes, sections and people too.
import { graphql } from './graphql';

export const GET_DAYWISE_PRINCIPAL_ATTENDANCE = graphql(`
  query GetDaywisePrincipalAttendance($date: String!) {
    getDaywisePrincipalAttendance(date: $date) {
      success message
      stats { totalPrincipals totalPresent totalAbsent totalLate totalUnmarked }
      data { principalId generatedId name status }
    }
  }
`);

export const UPDATE_PRINCIPAL_ATTENDANCE = graphql(`
  mutation UpdatePrincipalAttendance($input: UpdatePrincipalAttendanceInput!) {
    updatePrincipalAttendance(input: $input) { success message }
  }
`);

export const GET_PRINCIPAL_DASHBOARD_SUMMARY = graphql(`
  query GetPrincipalDashboardSummary($academicYearId: String) {
    getPrincipalDashboardSummary(academicYearId: $academicYearId) {
      totalStudents totalTeachers totalStaff courseCompletionPercentage todayStudentAttendanceRate
      todayTeacherAttendanceRate pendingLeaveRequests
    }
  }
`);

export const LIST_WORKSHEETS = graphql(`
  query ListWorksheets($input: ListWorksheetsInput!) {
    listWorksheets(input: $input) {
      items {
        worksheetId title description schoolId createdBy isPublic subject className academicYear createdAt updatedAt
        files { fileId fileName fileUrl fileSizeBytes fileType uploadedAt }
        assignments { assignmentId worksheetId schoolId classId sectionIds subjectIds assignedBy assignedAt }
      }
      total page limit hasMore
    }
  }
`);

export const ASSIGN_WORKSHEET_TO_CLASSES = graphql(`
  mutation AssignWorksheetToClasses($input: AssignWorksheetToClassesInput!) {
    assignWorksheetToClasses(input: $input) { success message }
  }
`);

export const GET_PRINCIPAL_PROFILE = graphql(`
  query GetPrincipalProfile($id: String!) {
    getPrincipalProfileDetails(id: $id) {
      success message
      data {
        principalId generatedId fullName email phone gender ethnicity dateOfBirthAD bloodGroup allergies
        medicalConditions currentMedications experienceYear joiningDate qualification principalSubject principalBio
        temporaryStreetAddress temporaryCity temporaryState temporaryPincode permanentStreetAddress permanentCity
        permanentState permanentPincode alternatePhone hasLeftSchool emergencyContactName emergencyRelationship
        emergencyContactPhone
        principalPreviousExperience { previousSchoolExperienceId schoolName position fromyear toyear subjectTaught }
      }
    }
  }
`);

export const GET_SUBJECTS_QUERY = graphql(`
  query GetSubjects {
    subjects { id subjectId subjectName }
  }
`);

export const GET_CLASS_LIST = graphql(`
  query GetClassList {
    classrooms { classId className sectionIds subjectIds }
  }
`);

export const GET_SECTION_LIST = graphql(`
  query GetSectionList($classId: String!) {
    sectionsByClassId(classId: $classId) { sectionId sectionName }
  }
`);

export const GET_GROUP_LIST = graphql(`
  query GetGroupList($classId: String!) {
    groupsByClassId(classId: $classId) { groupId groupName groupType }
  }
`);

export const GET_TEACHERS_QUERY = graphql(`
  query GetTeachers($page: Float, $limit: Float, $status: String, $subject: String, $searchQuery: String) {
    getAllTeachers( page: $page limit: $limit status: $status subject: $subject searchQuery: $searchQuery ) {
      teachers {
        personalInfoId fullName email phone gender ethnicity generatedId profilePicture department joiningDate
        experienceYear teacherStatus teacherStreetAddress teacherCity teacherState teacherPinCode teacherCountry
        teacherAlternatePhone allergies medicalConditions currentMedications qualification
        teacherEmergencyContactName teacherEmergencyRelationship teacherEmergencyContactPhone teacherBio bloodGroup
        teacherClassAssignment { ClassAssignId class classId section sectionId subject subjectId }
        teacherPreviousExperience { PerviousExperienceId schoolName position fromyear toyear subjectTaught }
      }
      totalCount
    }
  }
`);

export const GET_CLASS_TEACHER_ASSIGNMENTS = graphql(`
  query GetClassTeacherAssignments($search: String!) {
    generateTeacherListForClassTeacherAssignment(search: $search) {
      data { teacherId fullName generatedId updatedAt classTeacherOf { classId className section sectionName } }
      total
    }
  }
`);

export const RESET_TEACHER_PASSWORD = graphql(`
  mutation ResetTeacherPassword($teacherId: String!) {
    resetPassword(teacherId: $teacherId) { success message }
  }
`);

export const GET_STUDENTS = graphql(`
  query GetStudents($page: Float!, $limit: Float!, $searchQuery: String!, $filters: StudentFiltersInput) {
    GetStudents( page: $page limit: $limit searchQuery: $searchQuery filters: $filters ) {
      students {
        studentId studentGeneratedId firstName lastName email dateOfBirthAD dateOfBirthBS gender phone photoUrl
        temporaryAddress { street }
        studentClass { className classId }
        studentSection { sectionName sectionId }
        studentGroup { groupName groupId }
        rollNumber status
      }
      total totalActiveStudents classCount sectionCount
    }
  }
`);

export const GET_ALL_STAFFS = graphql(`
  query GetAllStaffs($currentPage: Float!, $pageSize: Float!, $searchQuery: String, $filters: StaffFiltersInput) {
    getAllStaffs( currentPage: $currentPage pageSize: $pageSize searchQuery: $searchQuery filters: $filters ) {
      success message totalStaffs totalPages
      staffList {
        staffId customId fullName email phone
        department { departmentId departmentName }
        status photo
        roleOrPosition { designationId designationName }
        yearOfExperience joiningDate
      }
    }
  }
`);

export const GET_DEPARTMENT = graphql(`
  query GetDepartment {
    getDepartment { departmentId name designations { designationId name } }
  }
`);

export const GET_DAYWISE_ATTENDANCE_ANALYTICS = graphql(`
  query GetDaywiseAttendanceAnalytics($date: String!, $classId: String, $sectionId: String, $groupId: String) {
    getDaywiseAttendanceAnalytics( date: $date classId: $classId sectionId: $sectionId groupId: $groupId ) {
      success message
      stats { totalStudents totalPresent totalAbsent totalLate totalUnmarked }
    }
  }
`);

export const GET_PAGINATED_TEACHER_ATTENDANCE = graphql(`
  query GetPaginatedTeacherAttendance($date: String!, $page: Float!, $limit: Float!, $search: String) {
    getAllTeacherAttendanceForPrincipal( date: $date page: $page limit: $limit search: $search ) {
      teacherId fullName photo customId
      attendance { status attendanceDate attendanceId puchInTime punchOutTime }
    }
  }
`);

export const GET_CLASS_PERIOD_ATTENDANCE_LEDGER = graphql(`
  query GetClassPeriodAttendanceLedger($filters: ClassPeriodAttendanceLedgerFilterInput) {
    getClassPeriodAttendanceLedger(filters: $filters) {
      success message
      totals {
        scheduledPeriods completedPeriods missedPeriods exchangedPeriods
        teacherWiseTaughtCount { teacherId teacherName taughtCount }
      }
      records {
        date periodId periodName startTime endTime classId className sectionId sectionName subjectId subjectName
        scheduledTeacherName actualTeacherName currentState
        exchange { status fromTeacherName toTeacherName reason }
        session {
          sessionId status source topic remarks submittedAt presentCount absentCount lateCount totalStudents
        }
      }
    }
  }
`);

export const GET_TEACHER_CLASS_PERIODS_FOR_DATE = graphql(`
  query GetTeacherClassPeriodsForDate($teacherId: String!, $date: String) {
    getTeacherClassPeriodsForDate(teacherId: $teacherId, date: $date) {
      success message
      periods {
        date routineId periodId periodName startTime endTime classId className sectionId sectionName subjectId
        subjectName scheduledTeacherId scheduledTeacherName actualTeacherId actualTeacherName canSubmit currentState
        exchange {
          exchangeId status fromTeacherId fromTeacherName toTeacherId toTeacherName reason rejectionReason
        }
      }
    }
  }
`);

export const GET_PROXY_CLASSES_FOR_DATE = graphql(`
  query GetProxyClassesForDate($date: String) {
    getProxyClassesForDate(date: $date) {
      success message
      periods {
        date routineId periodId periodName startTime endTime classId className sectionId sectionName subjectId
        subjectName scheduledTeacherId scheduledTeacherName actualTeacherId actualTeacherName canSubmit currentState
        exchange {
          exchangeId status fromTeacherId fromTeacherName toTeacherId toTeacherName reason rejectionReason
        }
      }
    }
  }
`);

export const GET_PROXY_CLASS_MONTHLY_SUMMARY = graphql(`
  query GetProxyClassMonthlySummary($month: Float!, $year: Float!) {
    getProxyClassMonthlySummary(month: $month, year: $year) {
      success message month year totalProxyClasses
      teacherWise { teacherId teacherName proxyClassCount }
    }
  }
`);

export const APPROVE_CLASS_PERIOD_EXCHANGE = graphql(`
  mutation ApproveClassPeriodExchange($exchangeRequestId: String!) {
    approveClassPeriodExchange(exchangeRequestId: $exchangeRequestId) { success message exchangeRequestId }
  }
`);

export const REJECT_CLASS_PERIOD_EXCHANGE = graphql(`
  mutation RejectClassPeriodExchange($input: RejectClassPeriodExchangeInput!) {
    rejectClassPeriodExchange(input: $input) { success message exchangeRequestId }
  }
`);

export const ADMIN_ASSIGN_CLASS_PERIOD_TEACHER = graphql(`
  mutation AdminAssignClassPeriodTeacher($input: AdminAssignClassPeriodTeacherInput!) {
    adminAssignClassPeriodTeacher(input: $input) { success message exchangeRequestId }
  }
`);

export const GET_PROXY_CLASS_SETTING = graphql(`
  query GetProxyClassSetting {
    getProxyClassSetting { requireApproval updatedAt }
  }
`);

export const UPDATE_PROXY_CLASS_SETTING = graphql(`
  mutation UpdateProxyClassSetting($input: UpdateProxyClassSettingInput!) {
    updateProxyClassSetting(input: $input) { requireApproval updatedAt }
  }
`);

export const GET_ALL_NEWSFEED_CATEGORIES = graphql(`
  query GetAllNewsfeedCategories {
    getAllCategories { categoryId name }
  }
`);

export const CREATE_NEWSFEED = graphql(`
  mutation CreateNewsfeed($input: String!) {
    createNewsfeed(input: $input) { success message }
  }
`);

export const DELETE_NEWSFEED = graphql(`
  mutation DeleteNewsfeed($newsFeedId: String!) {
    deleteNewsfeed(newsFeedId: $newsFeedId) { success message }
  }
`);

export const GET_PRINCIPAL_EXAMINATIONS = graphql(`
  query GetPrincipalExaminations($academicYearId: String) {
    getPrincipalExaminations(academicYearId: $academicYearId) {
      examinationId examinationName examinationType examinationStatus examinationStartDate examinationEndDate
      examinationYear
    }
  }
`);

export const GET_EXAM_ROUTINE_FOR_PRINCIPAL = graphql(`
  query GetExamRoutineForPrincipal($examId: String!) {
    getExamRoutineForPrincipal(examId: $examId) {
      examRoutineId examType noticeDescription holidayCount startDate endDate
      schedules {
        subjectName className sectionName startTime endTime isHoliday holidayName examDate theoryFullMark
        practicalFullMark
      }
    }
  }
`);

export const RESULT_LEDGER_PRINCIPAL_SUMMARY = graphql(`
  query ResultLedgerPrincipalSummary(
    $examId: String!
    $page: Float!
    $limit: Float!
    $classId: String
    $sectionId: String
    $academicYearId: String
  ) {
    resultLedgerPrincipalSummary( examId: $examId page: $page limit: $limit classId: $classId sectionId: $sectionId academicYearId: $academicYearId ) {
      message success total totalPages
      students {
        studentId studentGeneratedId studentName rollNumber totalMarks totalGrade totalGradePoint percentage rank
      }
    }
  }
`);

export const RESULT_LEDGER_PRINCIPAL_DETAIL = graphql(`
  query ResultLedgerPrincipalDetail($examId: String!, $studentId: String!, $academicYearId: String) {
    resultLedgerPrincipalDetail( examId: $examId studentId: $studentId academicYearId: $academicYearId ) {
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

export const PRINCIPAL_GET_FEEDBACK_CATEGORIES = graphql(`
  query PrincipalGetFeedbackCategories($page: Float!, $limit: Float!, $search: String!) {
    getFeedbackCategories(page: $page, limit: $limit, search: $search) {
      categories { feedbackCategoryId name description }
      total
    }
  }
`);

export const PRINCIPAL_CREATE_FEEDBACK_CATEGORY = graphql(`
  mutation PrincipalCreateFeedbackCategory($input: AddFeedbackCategoryInput!) {
    createFeedbackCategory(input: $input) { success message }
  }
`);

export const PRINCIPAL_UPDATE_FEEDBACK_CATEGORY = graphql(`
  mutation PrincipalUpdateFeedbackCategory($input: UpdateFeedbackCategoryInput!) {
    updateFeedbackCategory(input: $input) { success message }
  }
`);

export const PRINCIPAL_DELETE_FEEDBACK_CATEGORY = graphql(`
  mutation PrincipalDeleteFeedbackCategory($feedbackCategoryId: String!) {
    deleteFeedbackCategory(feedbackCategoryId: $feedbackCategoryId) { success message }
  }
`);

export const PRINCIPAL_GET_FEEDBACK_SETTINGS = graphql(`
  query PrincipalGetFeedbackSettings {
    getFeedbackSettings {
      isEnabled scheduleType
      daySettings { day isEnabled categories { feedbackCategoryId name description } }
    }
  }
`);

export const PRINCIPAL_SET_FEEDBACK_SETTINGS = graphql(`
  mutation PrincipalSetFeedbackSettings($input: FeedbackSettingsInput!) {
    setFeedbackSettings(input: $input) { success message }
  }
`);

export const PRINCIPAL_GET_ALL_FEEDBACKS = graphql(`
  query PrincipalGetAllFeedbacks($page: Float!, $limit: Float!, $categoryId: String, $search: String) {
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

export const PRINCIPAL_CHANGE_FEEDBACK_STATUS = graphql(`
  mutation PrincipalChangeFeedbackStatus($feedbackId: String!) {
    changeFeedbackStatus(feedbackId: $feedbackId) { success message }
  }
`);

export const GET_PRINCIPAL_DAYBOOK_SUMMARY = graphql(`
  query GetPrincipalDaybookSummary($date: String!) {
    getPrincipalDaybookSummary(date: $date) {
      success message date
      studentAttendance { total present absent late unmarked }
      teacherAttendance { total present absent late unmarked }
      staffAttendance { total present absent late unmarked }
      principalAttendance { total present absent late unmarked }
      feeCollection { totalPayments totalAmountPaid totalAmount }
      finance { totalRevenue revenueCount totalExpense expenseCount netBalance }
      events { eventId title type status location startDate endDate }
      eventsCount
      observations { total visibleToParents pending }
      tasks { dueTodayTotal pendingCount inProgressCount completedCount }
      classPeriods { total completed missed pending completionRate }
    }
  }
`);

export const GET_LIVE_TRANSPORT_JOURNEYS = graphql(`
  query GetLiveTransportJourneys {
    getLiveTransportJourneys {
      journeyId routeId routeName staffId direction status startedAt completedAt
      latestLocation { latitude longitude accuracy recordedAt }
      students {
        journeyStudentId studentId studentName className pickupPoint dropPoint pickupTime dropTime status markedAt
      }
    }
  }
`);

export const GET_ADMIN_TEACHER_PROFILE = graphql(`
  query GetAdminTeacherProfile($generatedId: String!) {
    getTeacherProfile(generatedId: $generatedId) {
      personalInfoId generatedId fullName email phone gender ethnicity dateOfBirthAD bloodGroup photo yearOfExperience
      joiningDate qualification bio
      address {
        temporaryAddress { street city state postalCode }
        permanentAddress { street city state postalCode }
        emergencyContact { name relationship phone }
      }
      healthInfo { bloodGroup allergies medicalConditions currentMedications }
      previousSchoolExperience { PerviousExperienceId schoolName position fromyear toyear subjectTaught }
    }
  }
`);
