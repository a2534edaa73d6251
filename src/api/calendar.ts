// Operations for the calendar, the academic and fiscal years, and the school's public page.
import { graphql } from './graphql';

export const GET_CALENDAR_EVENTS = graphql(`
  query GetCalendarEvents($currentPage: Float!, $pageSize: Float!, $searchQuery: String!, $academicYearId: String) {
    calanderEvents( currentPage: $currentPage pageSize: $pageSize searchQuery: $searchQuery academicYearId: $academicYearId ) {
      message success
      calanderEvent {
        eventId title eventTypeId eventTypeName eventTypeColorCode eventCategoryId eventCategoryName academicYearId
        academicYear startDate endDate location status description
      }
      totalCountCalanderEvent
    }
  }
`);

export const GET_ACADEMIC_YEARS = graphql(`
  query getAcademicYears {
    getAcademicYears { success message error data { academicYearId academicYear startDateAD isCurrent } }
  }
`);

export const GET_FISCAL_YEARS = graphql(`
  query GetEnabledFiscalYears {
    getEnabledFiscalYears { fiscalYearId nameAD nameBS startDateAD endDateAD isActive }
  }
`);

export const GET_PUBLIC_LANDING_DATA = graphql(`
  query GetPublicLandingData($schoolId: String!) {
    getPublicLandingData(schoolId: $schoolId) { success holidays { holidayId name startDate endDate } }
  }
`);
