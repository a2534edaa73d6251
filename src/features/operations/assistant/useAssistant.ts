import { useState } from 'react';
import type { ResultOf } from '@/api/graphql';
import { amount } from '@/core/money';
import { explain, failureOf, useAsk } from '@/data/ask';
import { useSend } from '@/data/send';
import { tell } from '@/ui/dialogs';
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

/** By then an answer has cost its tokens, so it is worth waiting for. */
const PATIENCE = 5 * 60_000;

/** One conversation, which lasts as long as its screen. */
export function useAssistant() {
  const skillsets = useAsk({ query: GET_ACTIVE_AI_SKILLSETS, whole: true });
  const tokens = useAsk({ query: GET_MY_AI_TOKEN_ALLOCATION, whole: true });
  const allocation = tokens.data?.getMyAiTokenAllocation?.allocation;
  const remaining = amount(allocation?.remainingTokens);
  const offered = skillsets.data?.getActiveAiSkillsets?.skillsets ?? [];

  const [skillset, choose] = useState<AiSkillset>();
  // Once: no later answer replaces what is chosen.
  if (!skillset && offered[0]) choose(offered[0]);
  const [messages, setMessages] = useState<readonly AiChatMessage[]>([]);
  const [text, type] = useState('');
  const [send, thinking] = useSend(ASK_AI_QUESTION, {
    refused: ['AI Error', 'Failed to get response'],
    failed: ['Error', 'Request failed'],
    reason: 'error',
    patience: PATIENCE,
  });

  const messageOf = (role: AiChatMessage['role'], more: Omit<AiChatMessage, 'id' | 'role'>) => ({
    id: `${role}-${Date.now()}`,
    role,
    ...more,
  });
  const countAgain = () => void tokens.refetch().catch(() => {});
  /** Nothing is asked before it is known whether it can be paid for. */
  const busy = thinking || (tokens.loading && !tokens.data);

  async function ask() {
    const question = text.trim();
    if (!question || busy) return;
    if (!skillset) return tell('Select Skillset', 'Please select a skillset before asking a question.');
    if (tokens.failed) {
      countAgain();
      return tell('Error', explain(tokens.error));
    }
    if (remaining <= 0) return tell('No Tokens', 'You have no AI tokens remaining. Contact your administrator.');

    const asked = messageOf('user', { content: question });
    // Asked again, it stands there once.
    setMessages((all) => [...all.filter((one) => !one.unanswered || one.content !== question), asked]);
    type('');
    const input = { question, skillsetId: skillset.skillsetId ?? '' };
    const answer = await send({ input }, { refresh: 'none' });
    if (!answer) {
      setMessages((all) => all.map((one) => (one === asked ? { ...one, unanswered: true } : one)));
      // Nothing that was written meanwhile gives way.
      return type((next) => (next.trim() ? next : question));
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
    text,
    type,
    ask,
    thinking,
    busy,
  };
}
