import { initGraphQLTada } from 'gql.tada';
import type { introspection } from './graphql-env.d.ts';

export const graphql = initGraphQLTada<{
  introspection: introspection;
  scalars: { Moment: string | number; Amount: string | number; Json: unknown };
}>();
export type { ResultOf, VariablesOf } from 'gql.tada';
