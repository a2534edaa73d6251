/*
 * Drives the staff's hostel screen against a faked server, where each operation has a function
 * that gives its answer or a network error. The tests cover assigning a bed, freeing one and
 * booking a payment, and check both the requests that were sent and the messages that were said.
 * The shared report and the boarders are fixtures; tests that need a changing server swap the
 * answers through a local variable.
 */
import { fireEvent, screen, waitFor } from '@testing-library/react-native';
import { open, press, said, setNow, settled } from '@/common/classes/testing';
import { CHANGED } from '@/data/send';
import { StaffHostelScreen } from './HostelMobileScreen';

// This moment is already 1 February, 01:45, in Kathmandu, while UTC still has January. A month
// taken from UTC would show up as 0 in the payment form.
beforeEach(() => setNow('2027-01-31T20:00:00Z'));

/**
 * Given as an answer, it stands for a request that got no reply.
 */
const lost = new TypeError('Network request failed');
const guest = {
  studentId: 's1',
  customId: null,
  name: 'Asha',
  phone: null,
  className: '8',
  sectionName: null,
  blockName: 'East',
  roomName: '1',
  assignedAt: null,
};
/**
 * Room "Full" has no availableBeds and room "Free" has one, so only the second can be chosen.
 */
const report = {
  hostelReportSummary: {
    totals: { totalPayments: 0 },
    blocks: [{ id: 'b1', name: 'East' }],
    payments: [],
    students: [guest],
    rooms: [
      { id: 'r1', name: 'Full', blockName: 'East', floor: 1, roomType: 'AC', totalBeds: 2, occupiedBeds: 2 },
      { id: 'r2', name: 'Free', blockName: 'East', floor: 1, roomType: 'AC', totalBeds: 2, availableBeds: 1 },
    ],
  },
};
/** 65 boarders, of whom only the last has no bed. */
const boarders = ({ page, limit }: Record<string, unknown>) => ({
  getHostelStudents: {
    total: '65',
    data: Array.from({ length: 65 }, (_, at) => ({
      studentId: `s${at + 1}`,
      customId: null,
      name: `Boarder ${at + 1}`,
      class: null,
      section: null,
      hostel: at < 64 ? { blockId: 'b1', roomId: 'r1' } : null,
    })).slice((Number(page) - 1) * Number(limit), Number(page) * Number(limit)),
  },
});

test('a student without a bed is found even on the last page, and a failed page is not taken for an empty list', async () => {
  // Only page 3 fails while this is true; the pages before it answer normally.
  let down = true;
  const view = await open(<StaffHostelScreen />, {
    HostelReportSummary: () => report,
    GetHostelStudents: (sent) => (down && sent.page === 3 ? lost : boarders(sent)),
    // A refusal without a message makes the screen fall back on its own words.
    AssignStudentToHostel: () => ({ assignStudent: { success: false, message: null } }),
  });
  await screen.findByText('No connection. Please check the internet and try again.');
  expect(screen.queryByText('No unassigned hostel students found.')).toBeNull();
  // The server recovers before the retry, which must now reach the last boarder.
  down = false;
  await press('Try Again');
  await screen.findByText('Boarder 65');
  await press('Assign Boarder 65');
  // A room without free beds is still listed, but not as a button.
  expect(screen.queryByRole('button', { name: /^Full/ })).toBeNull();
  await press(/^Free/);
  await settled();
  // The chooser found block "b1" by the room's block name, and exactly one request went out.
  expect(view.asked('AssignStudentToHostel')).toEqual([
    { input: { blockId: 'b1', roomId: 'r2', studentIds: ['s65'] } },
  ]);
  expect(said).toEqual(['Hostel Assignment: Something went wrong. Please try again.']);
  // The report lists no room for s65, so the check after the refusal finds nothing changed and the
  // sheet stays open.
  screen.getByText('Assign Room');
});

test('a bed is freed for the guest whom the report shows, and for nobody else since', async () => {
  // The server's current row for Asha. Each report reads it anew, so changing it plays a move made
  // by somebody else.
  let now = guest;
  const { asked } = await open(<StaffHostelScreen />, {
    HostelReportSummary: () => ({ hostelReportSummary: { ...report.hostelReportSummary, students: [now] } }),
    GetHostelStudents: boarders,
    DeassignFromHostel: () => ({ deassignFromHostel: { success: true, message: null } }),
  });
  await screen.findByText('Asha');
  // The screen still shows room 1 while the server now says room 2.
  now = { ...guest, roomName: '2' };
  await press('Deassign Asha');
  await waitFor(() => expect(said[1]).toMatch(new RegExp(`${CHANGED}$`)));
  // The change was noticed before anything was sent.
  expect(asked('DeassignFromHostel')).toEqual([]);
  // Lets the screen catch up with room 2, so that the second press agrees with the server and goes
  // through.
  await settled();
  await press('Deassign Asha');
  await waitFor(() => expect(said[3]).toBe('Success: Hostel updated'));
});

test('only a payment with a valid amount, year and month is sent, and its texts stay until it is booked', async () => {
  const view = await open(<StaffHostelScreen />, {
    HostelReportSummary: () => report,
    GetHostelStudents: boarders,
    MakeHostelPayment: () => lost,
  });
  await screen.findByText('Asha');
  await press('Payment of Asha');
  // Replaces the given fields and presses save; fields not named keep their earlier text.
  const fill = async (values: Record<string, string>) => {
    for (const [name, text] of Object.entries(values)) await fireEvent.changeText(screen.getByLabelText(name), text);
    await press('Save Payment');
  };
  // Devanagari digits and outer blanks are valid input: these read as 250.5, 2027 and 11.
  const good = { Amount: ' २५०.५ ', Year: '२०२७', 'Month 0-11': '११' };
  // 15 cases, each with one bad field. They include the edges of the month's range, 12 and -1, and
  // an amount below one hundredth.
  const wrong = [
    ...['', '0', '-5', '1,000', '0x10', 'Infinity', '0.005'].map((Amount) => ({ Amount })),
    ...['', '0', '2027.5'].map((Year) => ({ Year })),
    ...['', '12', '-1', '1.5', 'May'].map((month) => ({ 'Month 0-11': month })),
  ];
  // The form suggests February (1), since that has begun in Kathmandu.
  expect(screen.getByLabelText('Month 0-11').props.value).toBe('1');
  // The good values are filled in again around each bad one, so a refusal can only come from that
  // field.
  for (const one of wrong) await fill({ ...good, ...one });
  // Taking the messages out with splice leaves the list empty, so the next message is again at
  // index 0.
  expect(said.splice(0)).toEqual(wrong.map(() => 'Hostel Payment: Enter a valid amount, year, and month.'));
  expect(view.asked('MakeHostelPayment')).toEqual([]);

  // Counted before the payment; a higher number afterwards shows that the report was asked again
  // once the answer was lost.
  const reports = view.asked('HostelReportSummary').length;
  // The blank method must arrive as "cash".
  await fill({ ...good, 'Payment method': '  ' });
  await settled();
  expect(view.asked('MakeHostelPayment')).toEqual([
    { input: { studentId: 's1', amount: 250.5, year: 2027, month: 11, paymentMethod: 'cash' } },
  ]);
  expect(said[0]).toMatch(/^Hostel Payment: No connection/);
  // The text stays as typed, with its blanks and Devanagari digits, not as the number that was
  // sent.
  expect(screen.getByLabelText('Amount').props.value).toBe(good.Amount);
  expect(view.asked('HostelReportSummary').length).toBeGreaterThan(reports);
});
