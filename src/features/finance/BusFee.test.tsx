/*
 * Follows one bus fee card through a series of answers: a fee, a lost connection, a refusal, then
 * another lost connection and an answer that never comes. The order matters, because what the card
 * shows depends on the answers before.
 */
import { act, screen } from '@testing-library/react-native';
import { GET_STUDENT_TRANSPORT_OVERVIEW } from '@/api/shared';
import { open, setNow, settled } from '@/common/classes/testing';
import { useAsk } from '@/data/ask';
import { Page } from '@/ui/Page';
import { BusFee } from './BusFee';

/**
 * BusFee takes a question that is already asked, so this small page asks it.
 */
const Bus = () => (
  <Page>
    <BusFee asked={useAsk({ query: GET_STUDENT_TRANSPORT_OVERVIEW, variables: { studentId: 's1' }, orNull: true })} />
  </Page>
);

test('the fee disappears when the student no longer takes the bus, and does not come back when a later question fails', async () => {
  setNow('2027-01-03T06:00:00Z');
  const rides = { success: true, message: null, paymentHistory: [] };
  const enrollment = {
    enrollmentId: 'e1',
    studentId: 's1',
    studentName: 'Asha',
    routeName: 'Route 1',
    monthlyFee: 2500,
    pickupPoint: null,
    dropPoint: null,
    pickupTime: null,
    dropTime: null,
    paymentStatus: null,
    status: 'active',
  };
  let answer: object = { getParentTransportOverview: { ...rides, enrollment } };
  const { client } = await open(<Bus />, { GetStudentTransportOverview: () => answer });
  const again = async () => {
    await act(async () => void client.reFetchObservableQueries().catch(() => {}));
    await settled();
  };
  await again();
  screen.getByText('NPR 2500.00');

  // A lost connection says nothing about the bus, so the known fee stays, with a line that the
  // details could not be had.
  answer = new TypeError('Network request failed');
  await again();
  screen.getByText('NPR 2500.00');
  screen.getByText('Bus fee details are not available for this student login yet.');

  answer = {
    getParentTransportOverview: { ...rides, success: false, message: 'You walk to school.', enrollment: null },
  };
  await again();
  screen.getByText('You walk to school.');
  expect(screen.queryByText('NPR 2500.00')).toBeNull();

  // The loop assigns the outer variable that the fake operation reads. The promise that never
  // settles keeps the card loading, and even then the old fee must not return.
  for (answer of [new TypeError('Network request failed'), new Promise(() => {})]) {
    await again();
    screen.getByText('You walk to school.');
    expect(screen.queryByText('NPR 2500.00')).toBeNull();
  }
});
