// The signed-in person's own record. The top bar asks the server for it; the menu beside it takes the same answer.
import type { OperationVariables, TypedDocumentNode } from '@apollo/client';
import { GET_PARENT_DETAILS_BY_AUTH_ID } from '@/api/parent';
import { GET_PRINCIPAL_PROFILE } from '@/api/principal';
import { GET_TEACHER_PROFILE } from '@/api/teacher';
import { useAuth } from '@/core/auth';
import { useAsk } from '@/data/ask';
import { GET_STUDENT_BY_ID } from '../documents';

type Policy = 'network-only' | 'cache-first' | 'cache-and-network';

const ownRecord =
  <Data, Vars extends OperationVariables, Record>(
    query: TypedDocumentNode<Data, Vars>,
    name: keyof Vars,
    read: (data: Data) => Record,
  ) =>
  /**
   * `isPage` is for the person's own page: an answer with errors counts as a failure there, and a change reloads it. `error` is missing
   * if the school has answered that there is no record yet.
   */
  (fetchPolicy: Policy = 'cache-first', isPage = false) => {
    const id = useAuth().userDetails?.id;
    const variables = { [name]: id } as Vars;
    const rules = { whole: isPage, orNull: true, steady: !isPage };
    const { data, ...asked } = useAsk({ query, variables, skip: !id, fetchPolicy, ...rules });
    const record = data && read(data);
    // An answer without a record counts as a failure.
    return { ...asked, record, failed: !!id && !asked.loading && !record };
  };

export const useStudentRecord = ownRecord(GET_STUDENT_BY_ID, 'studentId', (data) => data.getStudentPersonalDetails);
export const useGuardianRecord = ownRecord(
  GET_PARENT_DETAILS_BY_AUTH_ID,
  'authId',
  (data) => data.getParentDetailsByAuthId?.data,
);
export const useTeacherRecord = ownRecord(GET_TEACHER_PROFILE, 'id', (data) => data.getTeacherProfileDetails?.data);
export const usePrincipalRecord = ownRecord(
  GET_PRINCIPAL_PROFILE,
  'id',
  (data) => data.getPrincipalProfileDetails?.data,
);
