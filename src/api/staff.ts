// Operations for staff, with the punches and shifts that staff and teachers share.
import { graphql } from './graphql';

export {
  PRINCIPAL_CHANGE_FEEDBACK_STATUS as STAFF_CHANGE_FEEDBACK_STATUS,
  PRINCIPAL_CREATE_FEEDBACK_CATEGORY as STAFF_CREATE_FEEDBACK_CATEGORY,
  PRINCIPAL_DELETE_FEEDBACK_CATEGORY as STAFF_DELETE_FEEDBACK_CATEGORY,
  PRINCIPAL_GET_ALL_FEEDBACKS as STAFF_GET_ALL_FEEDBACKS,
  PRINCIPAL_GET_FEEDBACK_CATEGORIES as STAFF_GET_FEEDBACK_CATEGORIES,
  PRINCIPAL_GET_FEEDBACK_SETTINGS as STAFF_GET_FEEDBACK_SETTINGS,
  PRINCIPAL_SET_FEEDBACK_SETTINGS as STAFF_SET_FEEDBACK_SETTINGS,
  PRINCIPAL_UPDATE_FEEDBACK_CATEGORY as STAFF_UPDATE_FEEDBACK_CATEGORY,
} from './principal';
export { GET_MY_SALARY_HISTORY } from './teacher';

/**
 * Two families of punches follow: the shift ones need an assignmentId and a personType, the plain
 * staff ones only a position. A caller can read this setting before choosing between them.
 */
export const GET_ATTENDANCE_MODE = graphql(`
  query GetSchoolAttendanceSetting {
    getSchoolAttendanceSetting { settingId attendanceMode }
  }
`);

/**
 * Load this before a shift punch, because assignment.assignmentId is what check-in and check-out
 * require. The raw and the effective punch-out times are both selected, with isPunchOutCapped
 * beside them, so a view can explain why they differ.
 */
export const GET_MY_TODAY_SHIFT_ATTENDANCE = graphql(`
  query GetMyTodayShiftAttendance($personType: ShiftAttendancePersonType!) {
    getMyTodayShiftAttendance(personType: $personType) {
      assignment { assignmentId personType personId personName customId }
      shift { shiftId name code startTime endTime activeDays graceMinutes isActive }
      record {
        recordId punchInTime punchOutTime effectivePunchOutTime isPunchOutCapped isForgottenPunchOut
        lateMinutes earlyLeaveMinutes workedMinutes status scheduledStartTime scheduledEndTime
      }
    }
  }
`);

/**
 * No range or limit can be passed, so the server decides how far back "recent" goes.
 * attendanceDate tells the rows apart.
 */
export const GET_MY_RECENT_SHIFT_ATTENDANCE = graphql(`
  query GetMyRecentShiftAttendance($personType: ShiftAttendancePersonType!) {
    getMyRecentShiftAttendance(personType: $personType) {
      recordId attendanceDate punchInTime punchOutTime effectivePunchOutTime isPunchOutCapped isForgottenPunchOut
      lateMinutes earlyLeaveMinutes workedMinutes status scheduledStartTime scheduledEndTime
      shift { shiftId name code }
    }
  }
`);

/**
 * Latitude and longitude are non-null, so the device position must be known before sending;
 * without it the request fails validation. Only accuracy may be left out. The returned record
 * lacks isForgottenPunchOut and the scheduled times, so merge it into the loaded record or reload,
 * and don't replace the whole record with it.
 */
export const SHIFT_ATTENDANCE_CHECK_IN = graphql(`
  mutation ShiftAttendanceCheckIn(
    $assignmentId: String!
    $personType: ShiftAttendancePersonType!
    $latitude: Float!
    $longitude: Float!
    $accuracy: Float
  ) {
    shiftAttendanceCheckIn( assignmentId: $assignmentId personType: $personType latitude: $latitude longitude: $longitude accuracy: $accuracy ) {
      message
      record {
        recordId punchInTime punchOutTime effectivePunchOutTime isPunchOutCapped
        lateMinutes earlyLeaveMinutes workedMinutes status
      }
    }
  }
`);

/**
 * Needs the same assignmentId and personType as the check-in and a position of its own. The reply
 * has the same reduced record.
 */
export const SHIFT_ATTENDANCE_CHECK_OUT = graphql(`
  mutation ShiftAttendanceCheckOut(
    $assignmentId: String!
    $personType: ShiftAttendancePersonType!
    $latitude: Float!
    $longitude: Float!
    $accuracy: Float
  ) {
    shiftAttendanceCheckOut( assignmentId: $assignmentId personType: $personType latitude: $latitude longitude: $longitude accuracy: $accuracy ) {
      message
      record {
        recordId punchInTime punchOutTime effectivePunchOutTime isPunchOutCapped
        lateMinutes earlyLeaveMinutes workedMinutes status
      }
    }
  }
`);

/**
 * The two booleans give the state of the day: neither set before arrival, checkedIn alone while at
 * work, both after leaving.
 */
export const GET_STAFF_TODAY_ATTENDANCE_STATUS = graphql(`
  query GetStaffTodayAttendanceStatus {
    getStaffTodayAttendanceStatus { checkedIn checkedOut punchInTime punchOutTime status }
  }
`);

/**
 * status has the same fields as GET_STAFF_TODAY_ATTENDANCE_STATUS, so the reply can replace the
 * loaded status without another query.
 */
export const STAFF_CHECK_IN = graphql(`
  mutation StaffCheckIn($latitude: Float!, $longitude: Float!, $accuracy: Float) {
    staffCheckIn(latitude: $latitude, longitude: $longitude, accuracy: $accuracy) {
      message
      status { checkedIn checkedOut punchInTime punchOutTime status }
    }
  }
`);

export const STAFF_CHECK_OUT = graphql(`
  mutation StaffCheckOut($latitude: Float!, $longitude: Float!, $accuracy: Float) {
    staffCheckOut(latitude: $latitude, longitude: $longitude, accuracy: $accuracy) {
      message
      status { checkedIn checkedOut punchInTime punchOutTime status }
    }
  }
`);

/**
 * stats is computed by the server for the given date. After UPDATE_STAFF_ATTENDANCE it has to be
 * loaded again, as that mutation returns no counts.
 */
export const GET_DAYWISE_STAFF_ATTENDANCE = graphql(`
  query GetDaywiseStaffAttendance($date: String!) {
    getDaywiseAttendanceWithNamesForStaff(date: $date) {
      success message
      stats { totalStaff totalPresent totalAbsent totalLate totalUnmarked }
      data { staffId customId name status }
    }
  }
`);

export const UPDATE_STAFF_ATTENDANCE = graphql(`
  mutation UpdateStaffAttendance($input: UpdateAttendanceInput!) {
    updateStaffAttendance(input: $input) { success message }
  }
`);

export const GET_MY_TRANSPORT_ROUTES = graphql(`
  query GetMyTransportRoutes {
    getMyTransportRoutes { assignmentId routeId routeName staffId status }
  }
`);

/**
 * Starts the sequence: the journeyId returned here is the one COMPLETE_TRANSPORT_JOURNEY requires,
 * and the student list with each journeyStudentId arrives only in this reply, so keep both for the
 * whole trip.
 */
export const START_TRANSPORT_JOURNEY = graphql(`
  mutation StartTransportJourney($input: StartTransportJourneyInput!) {
    startTransportJourney(input: $input) {
      journeyId routeId routeName staffId direction status startedAt
      latestLocation { latitude longitude accuracy recordedAt }
      students {
        journeyStudentId journeyId studentId studentName className pickupPoint dropPoint pickupTime dropTime
        status markedAt note
      }
    }
  }
`);

/**
 * The reply is limited to the id and the latest position, which suits repeated sending. Student
 * states aren't refreshed by it.
 */
export const UPDATE_TRANSPORT_JOURNEY_LOCATION = graphql(`
  mutation UpdateTransportJourneyLocation($input: UpdateTransportJourneyLocationInput!) {
    updateTransportJourneyLocation(input: $input) {
      journeyId
      latestLocation { latitude longitude accuracy recordedAt }
    }
  }
`);

/**
 * Returns one student with the same fields as the list from START_TRANSPORT_JOURNEY, so it can
 * replace the row that has the same journeyStudentId.
 */
export const MARK_TRANSPORT_STUDENT = graphql(`
  mutation MarkTransportStudent($input: MarkTransportStudentInput!) {
    markTransportStudent(input: $input) {
      journeyStudentId journeyId studentId studentName className pickupPoint dropPoint pickupTime dropTime
      status markedAt note
    }
  }
`);

/**
 * Takes the bare journeyId, without an input object. No students are returned, so any summary must
 * use the rows already held.
 */
export const COMPLETE_TRANSPORT_JOURNEY = graphql(`
  mutation CompleteTransportJourney($journeyId: String!) {
    completeTransportJourney(journeyId: $journeyId) { journeyId status completedAt }
  }
`);
