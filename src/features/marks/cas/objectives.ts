// The three levels of learning objectives: themes, their key learning outcomes (KLOs), and the elaborations of those.
import type { TypedDocumentNode } from '@apollo/client';
import type { ResultOf } from '@/api/graphql';
import { isAlike } from '@/data/server';
import {
  CREATE_ELABORATION_MUTATION,
  CREATE_KLO_MUTATION,
  CREATE_THEME_MUTATION,
  DELETE_ELABORATION_MUTATION,
  DELETE_KLO_MUTATION,
  DELETE_THEME_MUTATION,
  type GET_THEMES_QUERY,
  UPDATE_ELABORATION_MUTATION,
  UPDATE_KLO_MUTATION,
  UPDATE_THEME_MUTATION,
} from '../documents';

type CasTheme = NonNullable<NonNullable<ResultOf<typeof GET_THEMES_QUERY>['getThemes']>['themes']>[number];
export type Level = 'theme' | 'klo' | 'elaboration';
/** The type of the nine mutations in `levels`. The fields of their inputs differ, so `levels` has the names of those too. */
type Change = TypedDocumentNode<
  Record<string, { success: boolean | null; message: string | null } | null>,
  { input: object }
>;
const change = (document: object) => document as Change;

export const levels = {
  theme: {
    name: 'Theme',
    id: 'themeId',
    text: 'name',
    label: 'Theme Name *',
    placeholder: 'Enter theme name',
    create: change(CREATE_THEME_MUTATION),
    update: change(UPDATE_THEME_MUTATION),
    remove: change(DELETE_THEME_MUTATION),
    warning: (name: string) =>
      `Are you sure you want to delete "${name}"? This will also delete all associated KLOs and elaborations.`,
  },
  klo: {
    name: 'KLO',
    id: 'kloId',
    text: 'description',
    label: 'KLO Description *',
    placeholder: 'Enter KLO description',
    create: change(CREATE_KLO_MUTATION),
    update: change(UPDATE_KLO_MUTATION),
    remove: change(DELETE_KLO_MUTATION),
    warning: () => 'Are you sure you want to delete this KLO? This will also delete all associated elaborations.',
  },
  elaboration: {
    name: 'Elaboration',
    id: 'elaborationId',
    text: 'description',
    label: 'Elaboration Description *',
    placeholder: 'Enter elaboration description',
    create: change(CREATE_ELABORATION_MUTATION),
    update: change(UPDATE_ELABORATION_MUTATION),
    remove: change(DELETE_ELABORATION_MUTATION),
    warning: () => 'Are you sure you want to delete this elaboration?',
  },
} as const;

/** The name of a level within a sentence, such as "theme" in "Failed to save theme". */
export const spoken = (level: Level) => (level === 'klo' ? 'KLO' : level);

/** All objectives of a level. KLOs and elaborations also get the id of the theme or KLO that they belong to. */
function allOf(level: Level, themes: readonly CasTheme[]): readonly Record<string, unknown>[] {
  const klos = themes.flatMap(({ themeId, keyLearningOutcomes }) =>
    (keyLearningOutcomes ?? []).map((klo) => ({ ...klo, themeId })),
  );
  const elaborations = klos.flatMap(({ kloId, elaborations }) =>
    (elaborations ?? []).map((one) => ({ ...one, kloId })),
  );
  return { theme: themes, klo: klos, elaboration: elaborations }[level];
}

/**
 * For `find` in `useSendOnce`: the id of each objective of a level, and whether it is the one that was sent. That one has the same text and
 * belongs to the same theme or KLO.
 */
export const compareWithSent = (level: Level, themes: readonly CasTheme[], sent: object) =>
  allOf(level, themes).map((one) => {
    const isSent = Object.entries(sent).every(([name, value]) => !(name in one) || isAlike(one[name], value));
    return [String(one[levels[level].id]), isSent] as const;
  });

/** The text of an objective; undefined if somebody has deleted it. */
export function textOf(level: Level, themes: readonly CasTheme[], id: string) {
  const { id: idField, text } = levels[level];
  const objective = allOf(level, themes).find((one) => one[idField] === id);
  return objective && String(objective[text] ?? '');
}
