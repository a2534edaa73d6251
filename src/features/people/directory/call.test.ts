/*
 * Checks, with the dialer and the dialogs mocked, which written numbers `call` passes on and which
 * it refuses.
 */
import { dial } from '@/core/links';
import { tell } from '@/ui/dialogs';
import { call } from './CallButton';

jest.mock('@/core/links', () => ({ dial: jest.fn() }));
jest.mock('@/ui/dialogs', () => ({ tell: jest.fn() }));

test('a number is dialled without blanks, dashes and brackets, and needs at least five digits', () => {
  for (const phone of ['+977 98-41', '98-41', '+9841', 'none', '(01) 4480', '९८४१-२३']) call(phone);
  expect(jest.mocked(dial).mock.calls.map(([number]) => number)).toEqual(['+9779841', '014480', '984123']);
  // The refused ones are "98-41" and "+9841" with four digits each, and "none" with no digit.
  expect(jest.mocked(tell)).toHaveBeenCalledTimes(3);
  expect(jest.mocked(tell)).toHaveBeenLastCalledWith('Phone unavailable', 'A valid phone number is not available.');
});
