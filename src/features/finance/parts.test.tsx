/*
 * Renders `Records` with more rows than it shows at first, and presses its button to get the rest.
 */
import { screen } from '@testing-library/react-native';
import Receipt from 'lucide-react-native/icons/receipt';
import { open, press } from '@/common/testing';
import { Words } from '@/ui/Words';
import { Records } from './parts';

test('a long list shows 12 entries at first, and all of them after a press', async () => {
  const rows = Array.from({ length: 60 }, (_, at) => `Fee ${at + 1}`);
  await open(
    <Records rows={rows} of="Fines" icon={Receipt} empty="None">
      {(row) => <Words key={row}>{row}</Words>}
    </Records>,
  );
  // The pattern is tied to the start of the text, so the button's "Show all 60" is not counted as
  // a row.
  const shown = () => screen.getAllByText(/^Fee /).map((one) => one.props.children);
  expect(shown()).toEqual(rows.slice(0, 12));
  await press('Show all 60: Fines');
  expect(shown()).toEqual(rows);
  // Once everything is shown, the button must be gone.
  expect(screen.queryByRole('button')).toBeNull();
});
