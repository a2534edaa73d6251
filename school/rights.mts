// Which roles may use which operations. An operation that is missing here is open to everybody who is signed in, or checks the
// person's role itself.
import type { User } from './accounts.mts';

/**
 * Trimming comes first because the lists begin with a line break; splitting the untrimmed text
 * would put an empty name into the set. Any run of spaces or line breaks separates two names, and
 * case counts, so each must be spelled as its operation is.
 */
const named = (text: string) => new Set(text.trim().split(/\s+/));

/** Changes for teachers and the office, such as marks and homework. */
const teaching = named(`
  createBulkAttendance deleteDayAttendanceForTeacher updateIndividualAttendance saveStudentDualAttendanceSession
  markAttendanceByTeacher updateTeacherAttendance markTeacherAbsent submitClassPeriodAttendance requestClassPeriodExchange
  createTheme updateTheme deleteTheme createKlo updateKlo deleteKlo createElaboration updateElaboration deleteElaboration
  bulkCreateOrUpdateEvaluations createHomework updateHomework removeHomework createVaccationHomework
  updateVaccationHomework removeVaccationHomework createAssignment updateAssignment removeAssignment createOrUpdateResult
  upsertEvaluationMarks saveResultV2Marks saveResultV2Evaluation marksCurriculumAsCompleted assignWorksheetToClasses
  updateStudentMobilePhoto startTransportJourney updateTransportJourneyLocation markTransportStudent
  completeTransportJourney createStudentObservation toggleObservationParentVisibility createHomeVisit
  startLiveClassSession endLiveClassSession createTask updateTaskStatus addTaskNote addTaskFile
  requestTaskDeadlineExtension reviewTaskDeadlineExtension`);

/** Changes for the office alone: the school's people, notices, exams and money. */
const office = named(`
  quickAddStudent UpdateStudentFromList resetStudentPassword resetStaffPassword resetPassword createCalanderEvent
  createNotice updatePrincipalAttendance updateStaffAttendance approveClassPeriodExchange rejectClassPeriodExchange
  adminAssignClassPeriodTeacher updateProxyClassSetting createExam assignClass assignSubject assignMarks
  saveOrUpdateExamSettings printOrDownload createFeedbackCategory updateFeedbackCategory deleteFeedbackCategory
  setFeedbackSettings createSchoolFee saveSalaryPayment deassignFromHostel makeHostelPayment assignStudent`);

/** Questions that are refused to students and parents. */
const reading = named(`
  GetStudents GetStudentListForClassSectionWise searchStudentProfile getMyAssignedStudentsDirectory getStudentPhotoRoster
  getAllTeachers getAllStaffs getTeacherColleaguesDirectory getStaffColleaguesDirectory getLiveTransportJourneys
  getPrincipalDashboardSummary getStudentsAttendanceClassTeacherWise getStudentsAttendance getDaywiseAttendanceAnalytics
  getStudentDualAttendanceRegister getAllTeacherAttendanceForPrincipal getAllTeacherAttendance getTeacherAttendance
  getDaywisePrincipalAttendance getClassPeriodAttendanceRoster getClassPeriodAttendanceLedger getProxyClassesForDate
  getProxyClassMonthlySummary getProxyClassSetting getAssignments getHomeworksByTeacher getVacationHomeworksByTeacher
  getAdmitCardList findResult getEvaluationMarks resultV2Marks resultV2Evaluations getStudentEvaluations
  getPrincipalDaybookSummary getAllStaffAttendance getStudentPayment getFeedbackSettings
  getAllFeedbacks getDaywiseAttendanceWithNamesForStaff getMyRecordedObservations getStudentObservations
  searchHomeVisitPeople getMyHomeVisits hostelReportSummary getHostelStudents liveClassLedger getTasks
  getTaskAssignableUsers`);

/**
 * These roles are admitted by all three groups below, so none of the lists refuses them anything.
 */
const OFFICE = ['Staff', 'Principal', 'Admin'];
/**
 * Pairs each list with the roles it admits. Management may read what is kept from students and
 * parents but is admitted to neither list of changes; teachers may make changes except those of
 * the office. A role that is named nowhere here, such as Student, is refused every operation in
 * the lists.
 */
const groups = [
  [reading, [...OFFICE, 'Teacher', 'Management']],
  [teaching, [...OFFICE, 'Teacher']],
  [office, OFFICE],
] as const;

/**
 * An operation has to pass each list that names it, and a list that does not name it lets it
 * through. For a Teacher and createNotice, the first two lists pass since they lack the name; the
 * third has it but not the role, so the result is false. An operation in two lists would need a
 * role that both admit.
 */
export const mayAsk = (field: string, { role }: User) =>
  groups.every(([fields, roles]) => !fields.has(field) || roles.includes(role));
