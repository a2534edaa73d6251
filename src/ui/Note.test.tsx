/*
 * Mounts notes for two screens, all kept in one shared store, and checks that a page shows only
 * its own, failures first, and none once they unmount.
 */
import { render, screen } from '@testing-library/react-native';
import { press } from '@/common/testing';
import { NavigationContext } from '@/platform/router';
import { Note } from './Note';
import { Page } from './Page';

jest.mock('react-native-safe-area-context', () => require('react-native-safe-area-context/jest/mock').default);

test('one note is shown for everything that failed on a screen, and its button tries all of it again', async () => {
  // Notes are matched to their screen by identity, so two distinct empty objects are enough.
  const [here, below] = [{}, {}] as never[];
  const [rows, sums] = [jest.fn(), jest.fn()];
  const { rerender } = await render(
    <>
      <NavigationContext value={below}>
        <Note text="The line was cut" onRetry={() => {}} />
      </NavigationContext>
      <NavigationContext value={here}>
        <Note text="Loading events..." />
        <Note text="No rows" onRetry={rows} />
        <Page>
          <Note text="No sums" onRetry={sums} />
        </Page>
      </NavigationContext>
    </>,
  );
  // The loading note comes first in the store, yet a failure goes before it, and `getByRole` would
  // throw on a second alert.
  expect(screen.getByRole('alert')).toHaveTextContent('No rows');
  await press('Try Again');
  for (const retry of [rows, sums]) expect(retry).toHaveBeenCalledTimes(1);

  await rerender(
    <NavigationContext value={here}>
      <Page />
    </NavigationContext>,
  );
  expect(screen.queryByRole('alert')).toBeNull();
});
