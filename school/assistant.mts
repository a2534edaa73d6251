// The AI assistant, and the tokens that each person may spend on it.
import type { Answers, Context } from './kit.mts';
import { fine, refused } from './kit.mts';

const skillsets = [
  {
    skillsetId: 'lessons',
    name: 'Lesson plans',
    description: 'Plans, exercises and questions for a class',
    active: true,
  },
  {
    skillsetId: 'letters',
    name: 'Letters to parents',
    description: 'In Nepali or English, short and polite',
    active: true,
  },
  { skillsetId: 'general', name: 'General', description: null, active: true },
];
/** The tokens that an answer costs. The last answer costs only what is left. */
const PRICE = 45;
/**
 * Everyone whose role isn't `Teacher` gets 600. A teacher's 150 is enough for three full answers
 * and a smaller fourth.
 */
const allocated = ({ me }: Context) => (me?.role === 'Teacher' ? 150 : 600);

export function assistant(): Answers {
  // Lives as long as one `assistant()` result. `askAiQuestion` adds to it and `usedBy` reads it,
  // so the balance shown and the balance charged come from the same number.
  const spent = new Map<string, number>();
  const usedBy = ({ me }: Context) => spent.get(me?.id ?? '') ?? 0;

  return {
    getActiveAiSkillsets: () => ({ ...fine(), skillsets }),
    getMyAiTokenAllocation: (_, context) => ({
      ...fine(),
      allocation: {
        aiUserTokenId: `tokens-${context.me?.id}`,
        allocatedTokens: allocated(context),
        usedTokens: usedBy(context),
        remainingTokens: allocated(context) - usedBy(context),
      },
    }),
    askAiQuestion: ({ input: { question, skillsetId } }, context) => {
      const left = allocated(context) - usedBy(context);
      const skill = skillsets.find((one) => one.skillsetId === skillsetId);
      // Checked before the tokens, so a wrong skill set is refused without costing anything.
      if (!skill) return refused('There is no such skill set.');
      if (left <= 0) return { ...refused('Not answered.'), error: 'No tokens are left for this month.' };
      // The cap keeps the balance from falling below zero. A teacher with 150 pays 45 three times,
      // then 15 for the fourth answer, and the fifth is refused.
      const tokensUsed = Math.min(PRICE, left);
      spent.set(context.me?.id ?? '', usedBy(context) + tokensUsed);
      const answer = `${skill.name}: a first draft for “${question}”.\n\n1. Begin with what everybody knows.\n2. Let the class try it in pairs.\n3. End with one question for tomorrow.`;
      // `left` was read before the charge, so the cost must be taken off here.
      return { ...fine(), answer, tokensUsed, remainingTokens: left - tokensUsed, error: null };
    },
  };
}
