/*
 * Loads the staff in pages for the list and the search, and opens the page of one member.
 */
import type { ResultOf } from '@/api/graphql';
import { GET_ALL_STAFFS } from '@/api/principal';
import { openRoute } from '@/common/openRoute';
import { recordParam } from '@/core/recordParam';
import { usePagedList } from '@/data/paged';

type Answer = NonNullable<ResultOf<typeof GET_ALL_STAFFS>['getAllStaffs']>;
export type StaffRecord = NonNullable<Answer['staffList']>[number];

const SIZE = 10;
/** The filters that show everybody. */
export const EVERYBODY = { department: '', status: '' };

/** The school's staff, in pages of ten. */
export const useStaff = (searchQuery: string, filters = EVERYBODY) =>
  usePagedList({
    query: GET_ALL_STAFFS,
    filters: { searchQuery, filters },
    page: (currentPage) => ({ currentPage, pageSize: SIZE }),
    size: SIZE,
    // The total counts beyond the rows loaded so far, which lets the header show it early.
    read: ({ getAllStaffs: answer }) => ({ rows: answer.staffList, total: answer.totalStaffs }),
    id: (member) => member.staffId,
  });

/**
 * Sends the whole record along, because the page reads `details` and loads nothing itself.
 */
export const openStaff = (member: StaffRecord) =>
  openRoute('/(principalScreen)/staffList/[id]', { id: member.staffId ?? '', details: recordParam(member) });
