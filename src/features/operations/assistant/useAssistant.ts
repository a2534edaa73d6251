import { useState } from 'react';
import type { ResultOf, VariablesOf } from '@/api/graphql';
import { useForm } from '@/core/form';
import { amount } from '@/core/money';
import { explain, failureOf, useAsk } from '@/data/ask';
import { type Outcome, report, useChange } from '@/data/send';
import { tell } from '@/ui/dialogs';
import { useAlone } from '@/ui/useAlone';
import { useIsHere } from '@/ui/useIsHere';
import { ASK_AI_QUESTION, GET_ACTIVE_AI_SKILLSETS, GET_MY_AI_TOKEN_ALLOCATION } from './documents';

type Skillsets = NonNullable<ResultOf<typeof GET_ACTIVE_AI_SKILLSETS>['getActiveAiSkillsets']>['skillsets'];
export type AiSkillset = NonNullable<Skillsets>[number];
export type AiChatMessage = {
  id: string;
  role: 'user' | 'assistant';
  content: string;
  tokensUsed?: number | null;
  /** A question that got no answer. */
  unanswered?: boolean;
};

/** How long to wait for an answer. It is longer than elsewhere, because the question has cost tokens already. */
const PATIENCE = 5 * 60_000;

const WORDS: Outcome = {
  refused: ['AI Error', 'Failed to get response'],
  failed: ['Error', 'Request failed'],
  reason: 'error',
};

/** The conversation with the assistant. It is forgotten when the screen is left. */
export function useAssistant() {
  const skillsets = useAsk({ query: GET_ACTIVE_AI_SKILLSETS, whole: true });
  const tokens = useAsk({ query: GET_MY_AI_TOKEN_ALLOCATION, whole: true });
  const allocation = tokens.data?.getMyAiTokenAllocation.allocation;
  const remaining = amount(allocation?.remainingTokens);
  const offered = skillsets.data?.getActiveAiSkillsets.skillsets ?? [];

  const [skillset, choose] = useState<AiSkillset>();
  // Chooses the first skillset at the beginning. Later answers don't change the choice.
  if (!skillset && offered[0]) choose(offered[0]);
  const [messages, setMessages] = useState<readonly AiChatMessage[]>([]);
  const { form, change } = useForm('question', { text: '' });
  const [alone, thinking] = useAlone();
  const send = useChange(ASK_AI_QUESTION, PATIENCE);
  const isHere = useIsHere();
  async function answerTo(input: VariablesOf<typeof ASK_AI_QUESTION>['input']) {
    const fate = await alone(() => send({ input }));
    // When the person has left the screen, no message about a failure appears.
    return fate ? report(fate, isHere.current ? WORDS : undefined) : null;
  }

  const messageOf = (role: AiChatMessage['role'], more: Omit<AiChatMessage, 'id' | 'role'>) => ({
    id: `${role}-${Date.now()}`,
    role,
    ...more,
  });
  const countAgain = () => void tokens.refetch().catch(() => {});
  /** Also true while the number of remaining tokens is unknown, since a question costs tokens. */
  const busy = thinking || (tokens.loading && !tokens.data);

  async function ask() {
    const question = form.text.trim();
    if (!question || busy) return;
    if (!skillset) return tell('Select Skillset', 'Please select a skillset before asking a question.');
    if (tokens.failed) {
      countAgain();
      return tell('Error', explain(tokens.error));
    }
    if (remaining <= 0) return tell('No Tokens', 'You have no AI tokens remaining. Contact your administrator.');

    const asked = messageOf('user', { content: question });
    // When a failed question is sent again, it replaces the failed one in the chat.
    setMessages((all) => [...all.filter((one) => !one.unanswered || one.content !== question), asked]);
    change({ text: '' });
    const answer = await answerTo({ question, skillsetId: skillset.skillsetId ?? '' });
    if (!answer) {
      // The question stands in the chat as well, so it isn't put before another one that was typed meanwhile.
      change(({ text }) => ({ text: text || question }));
      return setMessages((all) => all.map((one) => (one === asked ? { ...one, unanswered: true } : one)));
    }
    const { tokensUsed } = answer;
    const reply = messageOf('assistant', {
      content: answer.answer ?? 'No response generated.',
      tokensUsed: tokensUsed == null ? null : Number(tokensUsed),
    });
    setMessages((all) => [...all, reply]);
    countAgain();
  }

  return {
    skillsets: offered,
    loading: skillsets.loading && !skillsets.data,
    failure: failureOf(skillsets, tokens),
    skillset,
    choose,
    allocation: allocation && { remaining, allocated: amount(allocation.allocatedTokens) },
    messages,
    text: form.text,
    type: (typed: string) => change({ text: typed }),
    ask,
    thinking,
    busy,
  };
}
