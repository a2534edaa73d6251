/*
 * Holds the GraphQL operations for live classes: two queries that list sessions and three
 * mutations that join, start and end one. Both queries select the same fragment, so one card and
 * one set of filters can serve every role.
 */
import { graphql } from '@/api/graphql';

const LIVE_CLASS_SESSION_FIELDS = graphql(`
  fragment LiveClassSessionFields on LiveClassSessionDto @_unmask {
    liveClassSessionId title description classId className sectionId sectionName subjectId subjectName
    teacherId teacherName routineId periodId scheduledStartTime scheduledEndTime
    meetingProvider meetingUrl meetingId passcode recordingUrl status startedAt endedAt participantCount
  }
`);

export const GET_MY_LIVE_CLASSES = graphql(
  `
  query MyLiveClasses($filters: LiveClassFilterInput) {
    myLiveClasses(filters: $filters) { success message total sessions { ...LiveClassSessionFields } }
  }
`,
  [LIVE_CLASS_SESSION_FIELDS],
);

export const LIVE_CLASS_LEDGER = graphql(
  `
  query LiveClassLedger($filters: LiveClassFilterInput) {
    liveClassLedger(filters: $filters) { success message total sessions { ...LiveClassSessionFields } }
  }
`,
  [LIVE_CLASS_SESSION_FIELDS],
);

/**
 * Unlike start and end, this asks for `meetingUrl`, the link that is opened after joining.
 */
export const JOIN_LIVE_CLASS_SESSION = graphql(`
  mutation JoinLiveClassSession($input: JoinLiveClassSessionInput!) {
    joinLiveClassSession(input: $input) {
      success message meetingUrl
      session { liveClassSessionId status participantCount }
    }
  }
`);

export const START_LIVE_CLASS_SESSION = graphql(`
  mutation StartLiveClassSession($liveClassSessionId: String!) {
    startLiveClassSession(liveClassSessionId: $liveClassSessionId) {
      success message
      session { liveClassSessionId status startedAt }
    }
  }
`);

export const END_LIVE_CLASS_SESSION = graphql(`
  mutation EndLiveClassSession($liveClassSessionId: String!) {
    endLiveClassSession(liveClassSessionId: $liveClassSessionId) {
      success message
      session { liveClassSessionId status endedAt }
    }
  }
`);
