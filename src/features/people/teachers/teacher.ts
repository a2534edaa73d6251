/*
 * Provides the teacher type, the paged list of teachers and the way to a teacher's page. The type
 * is derived from the same query that fills the list, so a row can be passed to `openTeacher`
 * unchanged.
 */
import type { ResultOf } from '@/api/graphql';
import { GET_TEACHERS_QUERY } from '@/api/principal';
import { openRoute } from '@/common/openRoute';
import { usePagedList } from '@/data/paged';

type Answer = NonNullable<ResultOf<typeof GET_TEACHERS_QUERY>['getAllTeachers']>;
export type Teacher = NonNullable<Answer['teachers']>[number];

/** The school's teachers, page by page. They always come from the server, never from the cache. */
export const useTeachers = (limit: number, searchQuery: string, status = 'All') =>
  usePagedList({
    query: GET_TEACHERS_QUERY,
    filters: { status, subject: '', searchQuery },
    page: (page) => ({ page, limit }),
    size: limit,
    read: ({ getAllTeachers: answer }) => ({ rows: answer.teachers, total: answer.totalCount }),
    id: (teacher) => teacher.personalInfoId,
    fetchPolicy: 'network-only',
  });

/**
 * A missing id or code is sent as '', which the profile page treats as not given.
 */
export const openTeacher = ({ personalInfoId, generatedId }: Teacher) =>
  openRoute('/(principalScreen)/teacherList/[id]', { id: personalInfoId ?? '', generatedId: generatedId ?? '' });
