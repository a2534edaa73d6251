// The queries that go out before anybody has signed in.
import { graphql } from '@/api/graphql';

/**
 * `appDetails` and `landingContent` are asked for without a selection, so each arrives as one
 * whole value and the query doesn't fix what is inside. Holidays are also read by a shorter query
 * on this same field, so the two share a place in the cache.
 */
export const GET_PUBLIC_LANDING_DATA = graphql(`
  query GetPublicLandingData($schoolId: String!) {
    getPublicLandingData(schoolId: $schoolId) {
      success message
      settings {
        schoolId landingPageEnabled noticeEnabled academicCalendarEnabled holidayEnabled carouselEnabled
        admissionEnquiryEnabled loginRoles
      }
      appDetails
      landingContent
      admissionEnquiryForm { formId title description publicUrl }
      carousel { carouselId title description image imageUrl active sortOrder }
      holidays { holidayId name type startDate endDate description status }
      calendarEvents { eventId title startDate endDate eventTypeName eventTypeColorCode description location }
      notices { noticeId title content category createdAt }
    }
  }
`);

/**
 * Takes no variables, so it can go out before a school is known.
 */
export const GET_MOBILE_LOGIN_ROLES_SETTINGS = graphql(`
  query GetMobileLoginRolesSettings {
    getMobileLoginRolesSettings { success message data { loginRoles } }
  }
`);
