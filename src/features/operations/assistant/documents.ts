/*
 * Holds the GraphQL documents of the assistant: queries for the skillsets and the token
 * allocation, and the mutation that sends a question. The types in useAssistant are derived from
 * the fields selected here.
 */
import { graphql } from '@/api/graphql';

export const GET_ACTIVE_AI_SKILLSETS = graphql(`
  query GetActiveAiSkillsets {
    getActiveAiSkillsets { success message skillsets { skillsetId name description active } }
  }
`);

export const ASK_AI_QUESTION = graphql(`
  mutation AskAiQuestion($input: AskAiQuestionInput!) {
    askAiQuestion(input: $input) { success message answer tokensUsed remainingTokens error }
  }
`);

export const GET_MY_AI_TOKEN_ALLOCATION = graphql(`
  query GetMyAiTokenAllocation {
    getMyAiTokenAllocation {
      success message
      allocation { aiUserTokenId allocatedTokens usedTokens remainingTokens }
    }
  }
`);
