/*
 * Runs both chat screens against scripted answers to three requests: the skillsets, the tokens and
 * the question itself. The answers are functions that read variables of the test, so a test can
 * let a request fail first and succeed later. `said` collects the messages shown to the person,
 * and `asked` the variables that were sent. The tests mostly follow what becomes of the typed text
 * when a question is refused, fails or is answered.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { isDisabled, later, open, press, said } from '@/common/classes/testing';
import { PrincipalAiScreen, TeacherAiScreen } from './AiChat';

jest.mock('expo-router', () => ({ router: {} }));

/**
 * The name is also the id, so a test can recognise the skillset in the variables that were sent.
 */
const skills = (...names: string[]) => ({
  getActiveAiSkillsets: {
    success: true,
    message: null,
    skillsets: names.map((name) => ({ skillsetId: name, name, description: null, active: true })),
  },
});
/**
 * Nothing is allocated, so the teacher's sentence ends without the part in brackets.
 */
const tokens = (remainingTokens: number) => ({
  getMyAiTokenAllocation: {
    success: true,
    message: null,
    allocation: { aiUserTokenId: 'mine', allocatedTokens: 0, usedTokens: 1, remainingTokens },
  },
});
const answer = (more: object) => ({
  askAiQuestion: {
    success: true,
    message: null,
    answer: null,
    tokensUsed: null,
    remainingTokens: 0,
    error: null,
    ...more,
  },
});
/**
 * Looks the field up again on each call, so that `typed` reads the current value and not an old
 * one.
 */
const box = () => screen.getByLabelText('Question');
const typed = () => box().props.value;
async function ask(question: string) {
  await fireEvent.changeText(box(), question);
  await press('Send');
}

test('no question is sent without a skillset or without tokens', async () => {
  let broken = true;
  const lost = new Error('The school is closed');
  const { asked } = await open(<PrincipalAiScreen />, {
    GetActiveAiSkillsets: () => (broken ? lost : skills('Letters', 'Plans')),
    GetMyAiTokenAllocation: () => (broken ? lost : tokens(0)),
    AskAiQuestion: () => answer({ tokensUsed: 0 }),
  });
  await screen.findByText('The school is closed');
  // Spaces alone do not count as a question.
  await fireEvent.changeText(box(), '   ');
  expect(isDisabled('Send')).toBe(true);
  await ask('Why?');
  // `splice(0)` also empties the list, so the next check sees only newer messages.
  expect(said.splice(0)).toEqual(['Select Skillset: Please select a skillset before asking a question.']);

  broken = false;
  await press('Try Again');
  await screen.findByText('0 tokens remaining');
  await press('Send');
  expect(said.splice(0)).toEqual(['No Tokens: You have no AI tokens remaining. Contact your administrator.']);
  // The refused question stays in the field, and no request has left the app.
  expect([typed(), asked('AskAiQuestion')]).toEqual(['Why?', []]);
});

test('when the tokens could not be loaded, "Send" loads them again and does not say that there are none', async () => {
  let broken = true;
  const { asked } = await open(<TeacherAiScreen />, {
    GetActiveAiSkillsets: () => skills('Letters'),
    GetMyAiTokenAllocation: () => (broken ? new Error('The school is closed') : tokens(1)),
    AskAiQuestion: () => answer({ tokensUsed: 0 }),
  });
  await screen.findByText('The school is closed');
  broken = false;
  await ask(' Why? ');
  expect(said).toEqual(['Error: The school is closed']);
  // The field keeps the spaces as typed; they are cut off only in the question that is sent.
  expect(typed()).toBe(' Why? ');
  await screen.findByText('You have 1 tokens remaining');
  await fireEvent(box(), 'submitEditing');
  await screen.findByText('No response generated.');
  // A cost of 0 is shown, unlike a cost of null.
  screen.getByText('0 tokens');
  expect(asked('AskAiQuestion')).toEqual([{ input: { question: 'Why?', skillsetId: 'Letters' } }]);
  // The three requests are the failed one, the one started by "Send", and one more after the
  // answer.
  await waitFor(() => expect(asked('GetMyAiTokenAllocation')).toHaveLength(3));
});

test('a question without an answer is in the text field again, unless another one was typed meanwhile', async () => {
  const first = later(answer({ success: false, message: 'Not answered', error: 'Too long' }));
  const second = later(answer({ success: false, message: 'Not answered', error: '' }));
  // The second try gets the same reply, which has already come by then. A fourth question finds
  // the list empty and fails with "No line".
  const replies = [first, first, second];
  await open(<PrincipalAiScreen />, {
    GetActiveAiSkillsets: () => skills('Letters', 'Plans'),
    GetMyAiTokenAllocation: () => tokens(100),
    AskAiQuestion: () => replies.shift()?.promise ?? new Error('No line'),
  });
  await screen.findByText('100 tokens remaining');
  // Not awaited yet, because the checks below need the moment before the reply comes.
  const one = ask('One?');
  await screen.findByText('Thinking…');
  expect([typed(), isDisabled('Send')]).toEqual(['', true]);
  first.come();
  await one;
  await waitFor(() => expect(typed()).toBe('One?'));
  screen.getByText('No answer');
  await press('Send');
  // After a second failure the question is in the chat only once, and in the text field again.
  await waitFor(() => expect(typed()).toBe('One?'));
  expect([screen.getAllByText('One?'), screen.getAllByText('No answer')].map((all) => all.length)).toEqual([1, 1]);

  const two = ask('Two?');
  await screen.findByText('Thinking…');
  await fireEvent.changeText(box(), 'Three?');
  second.come();
  await two;
  await waitFor(() => expect(isDisabled('Send')).toBe(false));
  expect(typed()).toBe('Three?');
  await press('Send');
  // A refusal by the assistant is titled "AI Error" and gives `error`, or `message` when `error`
  // is empty. A request that fails is titled "Error".
  await waitFor(() =>
    expect(said).toEqual(['AI Error: Too long', 'AI Error: Too long', 'AI Error: Not answered', 'Error: No line']),
  );
  // "Two?" was not put back, since "Three?" was in the field, but it can still be read in the
  // chat.
  expect([typed(), screen.queryByText('Two?') !== null]).toEqual(['Three?', true]);
});

test('a question that fails after the person has left shows no message, and is in the text field again later', async () => {
  const reply = later(answer({ success: false, error: 'Too long' }));
  const answers = {
    GetActiveAiSkillsets: () => skills('Letters'),
    GetMyAiTokenAllocation: () => tokens(100),
    AskAiQuestion: () => reply.promise,
  };
  const { unmount } = await open(<PrincipalAiScreen />, answers);
  await screen.findByText('100 tokens remaining');
  ask('Why?');
  await screen.findByText('Thinking…');
  await unmount();
  reply.come();
  await open(<PrincipalAiScreen />, answers);
  // The screen was opened anew, so the question must have been kept outside the component that was
  // removed.
  await waitFor(() => expect(typed()).toBe('Why?'));
  expect(said).toEqual([]);
});
