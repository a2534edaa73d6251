import type { NormalizedCacheObject } from '@apollo/client';
import type { ComponentProps, ReactElement } from 'react';
import { open } from '@/common/testing';
import { AuthContext } from '@/core/auth';
import { RefreshProvider } from '@/core/refresh';

type Auth = NonNullable<ComponentProps<typeof AuthContext>['value']>;
export type Answers = Record<string, unknown>;
type Visit = { user?: object; saved?: NormalizedCacheObject };

/**
 * Shows a home, or a part of its frame, to a signed-in person. `answers` has the server's answer for each root field, and a test may
 * change it later. An `Error` means that the server refuses; a field without an answer means that the connection is broken.
 */
export const openHome = (home: ReactElement, answers: Answers, { user = {}, saved }: Visit = {}) =>
  open(
    <AuthContext value={{ isAuthenticated: true, userDetails: user } as unknown as Auth}>
      <RefreshProvider>{home}</RefreshProvider>
    </AuthContext>,
    async ({ query: { definitions } }) => {
      const [operation] = definitions;
      const [root] = operation?.kind === 'OperationDefinition' ? operation.selectionSet.selections : [];
      const name = root?.kind === 'Field' ? root.name.value : '';
      const given = await answers[name];
      if (given === undefined) throw new TypeError('Network request failed');
      if (given instanceof Error) return { data: null, errors: [{ message: given.message }] };
      return { data: { [name]: given } };
    },
    saved,
  );
