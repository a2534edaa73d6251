import { useState } from 'react';
import type { ResultOf } from '@/api/graphql';
import { GET_PRINCIPAL_DASHBOARD_SUMMARY } from '@/api/principal';
import { useToday } from '@/core/clock';
import { type Received, useAsk } from '@/data/ask';

export type Summary = Received<ResultOf<typeof GET_PRINCIPAL_DASHBOARD_SUMMARY>>['getPrincipalDashboardSummary'];

/**
 * The school's numbers. The rates of today's attendance are null until the school has answered today, which `isOfToday` says: those that
 * were shown or saved before may be of the day before.
 */
export function useSchoolSummary() {
  const today = useToday();
  const asked = useAsk({ query: GET_PRINCIPAL_DASHBOARD_SUMMARY });
  const { data, loading, error } = asked;
  const [last, setLast] = useState({ loading: true, data, answeredOn: '' });
  if (loading !== last.loading || data !== last.data) {
    const hasAnswered = !loading && !error && data;
    setLast({ loading, data, answeredOn: hasAnswered ? today : last.answeredOn });
  }
  const isOfToday = last.answeredOn === today;

  const found = data?.getPrincipalDashboardSummary;
  const unknown = { todayStudentAttendanceRate: null, todayTeacherAttendanceRate: null };
  const summary: Summary | undefined = found && { ...found, ...(!isOfToday && unknown) };
  return { ...asked, summary, isOfToday };
}
