/*
 * A new sign-in must empty the dialog list and settle both promises, with an unanswered question
 * counting as no.
 */
import { confirm, tell, useDialogs } from '@/ui/dialogs';
import { nextSignIn } from './signIn';

test('the next sign-in closes the dialogs of the last person unanswered', async () => {
  const answers = Promise.all([confirm('Delete it?', 'It is gone then.', 'Delete'), tell('Saved')]);
  nextSignIn();
  expect(useDialogs.getState().open).toEqual([]);
  expect(await answers).toEqual([false, undefined]);
});
