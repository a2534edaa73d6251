/*
 * Queues three dialogs before any host is mounted, then answers them through the rendered host and
 * compares what their promises gave. The queue is module-wide state, so it outlives the unmounting
 * halfway.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';
import { press } from '@/common/testing';
import { DialogHost } from './DialogHost';
import { choose, confirm, tell } from './dialogs';

test('dialogs are shown one after the other, also after the screens were mounted again, and give their answers', async () => {
  const outcomes: unknown[] = [];
  const keep = (outcome: unknown) => outcomes.push(outcome);
  tell('Saved').then(keep);
  confirm('Delete it?', 'It is gone then.', 'Delete').then(keep);
  choose('Photo', undefined, ['Camera', 'Files']).then(keep);
  const shown = () => screen.queryAllByRole('heading').map((title) => title.props.children);

  const { unmount } = await render(<DialogHost />);
  expect(shown()).toEqual(['Saved']);
  await press('OK');
  expect(shown()).toEqual(['Delete it?']);
  await unmount();
  await render(<DialogHost />);
  // Going back answers -1; `confirm` is true only for index 1, so its outcome here is false.
  await fireEvent(screen.getByRole('heading'), 'requestClose');
  expect(shown()).toEqual(['Photo']);
  await press('Files');
  expect([shown(), outcomes]).toEqual([[], [undefined, false, 'Files']]);
});
