import type { NormalizedCacheObject } from '@apollo/client';
import type { ComponentProps, ReactElement } from 'react';
import { open } from '@/common/testing';
import { AuthContext } from '@/core/auth';
import { RefreshProvider } from '@/core/refresh';

type Auth = NonNullable<ComponentProps<typeof AuthContext>['value']>;
export type Answers = Record<string, unknown>;
type Visit = { user?: object; saved?: NormalizedCacheObject };

/**
 * A home, or what stands around it, in front of somebody who is signed in. Answers by root field, which may change while it is open.
 * An error is the server's own refusal, and where nothing stands the line is dead.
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
