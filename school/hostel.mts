// The hostel: its rooms, its students and their payments.
import type { Options } from './accounts.mts';
import { addDays, dayKey, instant, type Student } from './data.mts';
import { type Answers, type Context, count, cut, fine, matches, percent, refused, studentsIn } from './kit.mts';

/**
 * The same number sizes the list of rooms, hands out the first beds and limits new ones, so these
 * always agree.
 */
const BEDS = 4;
/**
 * The rooms point to these very objects, and the report finds a block's rooms by comparing them
 * with `===`. Copies would match no room.
 */
const blocks = ['Annapurna', 'Sagarmatha'].map((name, at) => ({ id: `block-${at + 1}`, name: `${name} Block` }));

export function hostel({ now = () => new Date() }: Options = {}): Answers {
  // Uses the clock from the options and serves only the records made at the start. The mutations
  // take their time from the context.
  const before = (days: number) => instant(addDays(dayKey(now()), -days), '11:30');
  // The hostel's students are those of Class 8 A. The last nine have no bed, and the first page of a list doesn't show them.
  const boarders = studentsIn({ classId: 'class-8', sectionId: 'section-A' });
  // Enough rooms for all boarders and two more: 30 boarders give 8 + 2 = 10. Neighbouring rooms
  // alternate between the blocks, and every third one, beginning with the first, is "AC".
  const rooms = Array.from({ length: Math.ceil(boarders.length / BEDS) + 2 }, (_, at) => ({
    id: `room-${at + 1}`,
    name: `Room ${101 + at}`,
    block: blocks[at % blocks.length],
    floor: 1 + Math.floor(at / 10),
    roomType: at % 3 ? 'Non AC' : 'AC',
  }));
  // The only record of who sleeps where; occupancy is counted from it each time. Being keyed by
  // student, it allows one bed each. Rooms fill in order: the fifth student has place 4, and 1 +
  // floor(4 / 4) gives room-2.
  const beds = new Map(
    boarders
      .slice(0, -9)
      .map((one, at) => [one.studentId, { roomId: `room-${1 + Math.floor(at / BEDS)}`, assignedAt: before(90) }]),
  );
  // Every second amount is a text, which the app must read too.
  const payments = boarders.slice(0, 10).map((one, at) => ({
    paymentId: `hostel-payment-${10 - at}`,
    studentId: one.studentId,
    studentName: one.name,
    amount: at % 2 ? 8000 : '8500.50',
    year: Number(before(60).slice(0, 4)),
    month: Number(before(60).slice(5, 7)) - 1,
    paymentMethod: at % 3 ? 'cash' : 'online',
    paymentDate: before(60) as string | null,
    status: 'paid',
  }));

  const placed = (roomId: string) => boarders.filter((one) => beds.get(one.studentId)?.roomId === roomId);
  const free = (roomId: string) => BEDS - placed(roomId).length;
  // Three students in a room of 4 leave 1 bed available.
  const filled = (totalBeds: number, occupiedBeds: number) => ({
    totalBeds,
    occupiedBeds,
    availableBeds: totalBeds - occupiedBeds,
    occupancyRate: percent(occupiedBeds, totalBeds),
  });
  /** A student of the hostel with block and room; null without a bed. */
  function guest(one: Student) {
    const bed = beds.get(one.studentId);
    // Without a bed the id is undefined, which equals no room's id.
    const room = rooms.find((each) => each.id === bed?.roomId);
    if (!bed || !room) return null;
    return { ...one, customId: one.generatedId, blockName: room.block?.name, roomName: room.name, ...bed };
  }

  /** Makes an answer that only the staff get, who give beds and take money. */
  const keeper =
    (answer: Answers[string]): Answers[string] =>
    (asked, context) =>
      context.me?.role === 'Staff' ? answer(asked, context) : refused('Only the staff look after the hostel.');

  return {
    // Amounts go through `Number` before they are added, since `+` would join a text to the sum
    // instead. Boarders without a bed drop out of `students`, as `flatMap` removes the empty list
    // that replaces their null.
    hostelReportSummary: () => ({
      totals: {
        ...filled(rooms.length * BEDS, beds.size),
        totalBlocks: blocks.length,
        totalRooms: rooms.length,
        assignedStudents: beds.size,
        acRooms: count(rooms, (one) => one.roomType === 'AC'),
        nonAcRooms: count(rooms, (one) => one.roomType !== 'AC'),
        totalPaymentAmount: payments.reduce((sum, one) => sum + Number(one.amount), 0),
        totalPayments: payments.length,
      },
      blocks: blocks.map((block) => {
        const here = rooms.filter((one) => one.block === block);
        // Counts the students through the rooms, because a bed stores its room but not its block.
        const totalStudents = here.reduce((sum, one) => sum + placed(one.id).length, 0);
        return { ...block, totalRooms: here.length, totalStudents, ...filled(here.length * BEDS, totalStudents) };
      }),
      rooms: rooms.map((one) => ({
        ...one,
        blockName: one.block?.name,
        studentNames: placed(one.id).map((each) => each.name),
        ...filled(BEDS, placed(one.id).length),
      })),
      students: boarders.flatMap((one) => guest(one) ?? []),
      payments,
    }),
    getHostelStudents: ({ page, limit, search }) => {
      const found = boarders.filter((one) => matches(search, one.name, one.generatedId));
      const data = cut(found, page, limit).map((one) => {
        const room = rooms.find((each) => each.id === beds.get(one.studentId)?.roomId);
        const { studentId, generatedId: customId, name } = one;
        return {
          studentId,
          customId,
          name,
          class: one,
          section: one,
          hostel: room ? { blockId: room.block?.id, roomId: room.id } : null,
        };
      });
      // The total counts all matches of the search, not only this page, so that the app knows
      // whether more follow.
      return { data, total: found.length };
    },
    // A student without a bed is still listed, with `isAssigned` false and `hostel` null. Earlier
    // payments stay visible then.
    parentStudentHostelDetails: (_, { about }) =>
      about.map((one) => ({
        studentId: one.studentId,
        studentName: one.name,
        customId: one.generatedId,
        isAssigned: beds.has(one.studentId),
        hostel: guest(one),
        payments: payments
          .filter((each) => each.studentId === one.studentId)
          .map((each) => ({ ...each, studentName: null })),
      })),

    assignStudent: keeper(({ input: { blockId, roomId, studentIds } }, { now }) => {
      // The room must also lie in the chosen block, so a mismatched pair is refused.
      const room = rooms.find((one) => one.id === roomId && one.block?.id === blockId);
      if (!room) return refused('There is no such room.');
      const ids = boarders.filter((one) => studentIds.includes(one.studentId)).map((one) => one.studentId);
      // Fewer ids than were asked for means that one is unknown or was sent twice: the same id
      // twice finds 1 boarder for 2 entries.
      if (!ids.length || ids.length !== studentIds.length) return refused('Only students of the hostel get a bed.');
      if (free(roomId) < ids.length) return refused(`${room.name} is full.`);
      // Runs only after all checks, so either all of the students get a bed or none does. `set`
      // replaces an earlier bed, so moving a student frees the old one by itself.
      for (const id of ids) beds.set(id, { roomId, assignedAt: now.toISOString() });
      return fine(`${room.name} has a bed for ${ids.length === 1 ? 'this student' : 'these students'} now.`);
    }),
    deassignFromHostel: keeper(({ studentId }) =>
      beds.delete(studentId) ? fine('The bed is free again.') : refused('This student has no bed.'),
    ),
    makeHostelPayment: keeper(({ input }, { now, about: [one] }: Context) => {
      if (!one || !beds.has(one.studentId)) return refused('This student has no bed.');
      // Months count from 0, as in the first payments, where "04" in a date is stored as 3.
      if (input.amount <= 0 || input.month < 0 || input.month > 11) return refused('Enter an amount and a month.');
      // The input is spread first, so it can't set the name, id, date or status. The id is worked
      // out before the payment is added: after 10 payments comes hostel-payment-11. Payments are
      // never removed, so no number returns.
      payments.unshift({
        ...input,
        studentName: one.name,
        paymentId: `hostel-payment-${payments.length + 1}`,
        paymentDate: now.toISOString(),
        status: 'paid',
      });
      return fine('The payment was saved.');
    }),
  };
}
