import { confirm, tell, useDialogs } from '@/ui/dialogs';
import { nextSignIn } from './signIn';

test('nobody reads or answers what the person before was asked', async () => {
  const answers = Promise.all([confirm('Delete it?', 'It is gone then.', 'Delete'), tell('Saved')]);
  nextSignIn();
  expect(useDialogs.getState().open).toEqual([]);
  expect(await answers).toEqual([false, undefined]);
});
