/*
 * Checks how a payment is built and recognised again, and how the sums and words of a ledger are
 * written. The functions are called directly with made-up rows and a fixed moment, so no screen or
 * server is involved. The payment tests build their rows with `charge` and `charges`; the ledger
 * tests write theirs out.
 */
import { buildPaymentDetails, feeInput, isBooked, salaryInput } from './account/payments';
import { paidShare, periodText, spaced, sumsOf, titled } from './ledger';

const charge = (chargeId: string, remainingAmount: number | string) => ({
  chargeId,
  chargeName: 'Fee',
  remainingAmount,
  status: null,
});
/**
 * IDs follow the position, so a charge has the same ID in the lists before and after a payment.
 */
const charges = (...amounts: (number | string)[]) => amounts.map((one, at) => charge(`c${at}`, one));

test.each([
  [
    300,
    [200, '500'],
    [
      [200, false, 0],
      [100, true, 400],
    ],
  ],
  [
    150.15,
    [100.1, 50.05, 500],
    [
      [100.1, false, 0],
      [50.05, false, 0],
    ],
  ],
  [
    0.3,
    [0.1, 0.2],
    [
      [0.1, false, 0],
      [0.2, false, 0],
    ],
  ],
  [
    1000,
    [200, 500],
    [
      [200, false, 0],
      [500, false, 0],
    ],
  ],
  [0.1, [0.3], [[0.1, true, 0.2]]],
])('a payment of %p is spread over charges of %p', (sum, owed, lines) => {
  const made = buildPaymentDetails(sum, charges(...owed));
  expect(made.map((one) => [one.amount, one.isPartialPayment, one.remainingAmount])).toEqual(lines);
});

test.each<[string, number[], boolean | undefined]>([
  ['nothing has changed', [200.1, 500, 50], false],
  ['what it paid in full is gone', [0, 400.1], true],
  ['a colleague has booked another one besides', [0, 300.1, 50], undefined],
])('what is left of the charges tells whether a payment was booked: %s', (_, now, outcome) => {
  // 300 covers the 200.1 and 99.9 of the 500, so 400.1 should remain there. A remainder of 300.1
  // fits neither the old state nor this one, hence `undefined`.
  const lines = buildPaymentDetails(300, charges('200.1', 500, '50.00'));
  expect(isBooked(charges(...now), lines)).toBe(outcome);
  // An empty list means that the only charge is paid, while null says nothing about it.
  const all = buildPaymentDetails(300, charges(300));
  expect([isBooked([], all), isBooked(null, all)]).toEqual([true, undefined]);
});

test('a payment is sent with the fields that the school expects', () => {
  // At this moment it is 1 January in Kathmandu, and still 31 December in UTC.
  const now = new Date('2025-12-31T18:30:00.000Z');
  const typed = { sum: 300, method: ' Bank ', remarks: ' ', academicYearId: '' };
  const info = { success: true, message: null, student: null, outstandingCharges: charges(0, 200, 500) };
  // The charge of 0 gets no line. 300 then pays `c1` in full and 100 of `c2`, which makes the
  // whole fee partial.
  const fee = feeInput('s1', info, { ...typed, fiscalYearId: 'f1' }, now);
  expect(fee).toMatchObject({
    classId: '',
    amountPaid: 300,
    totalAmount: 300,
    paymentMethod: 'bank',
    fiscalYearId: 'f1',
  });
  // Blank remarks and an empty year must leave out the key itself, so `in` is used.
  expect([fee.isPartialPayment, 'notes' in fee, 'academicYearId' in fee]).toEqual([true, false, false]);
  expect(fee.paymentDetails.map((one) => one.studentChargeId)).toEqual(['c1', 'c2']);
  // Month and year follow the day in Kathmandu, while `paymentDate` stays the exact moment in UTC.
  // An empty method becomes cash.
  expect(salaryInput('KT-1', { ...typed, method: '' }, now)).toMatchObject({
    paymentMonth: 'January',
    paymentYear: '2026',
    paymentDate: '2025-12-31T18:30:00.000Z',
    paymentMethod: 'cash',
    remarks: '',
    netSalary: 300,
  });
});

// In a monthly period the last part must be a month. 13 and 15 are none, so those texts stay as
// they are.
test.each([
  ['monthly', '2082-1', 'Jan 2082'],
  ['monthly', '2082-13', '2082-13'],
  ['monthly', '2082-01-15', '2082-01-15'],
  ['monthly', '2082', '2082'],
  ['yearly', 'first-term', 'First Term'],
])('writes the %s period %p as %p', (periodicity, period, text) =>
  expect(periodText({ periodicity, period, periodLabel: null })).toBe(text),
);

test('the sums of a ledger come from the school or else from the charges, and are unknown when a part failed', () => {
  const ledger = {
    summary: { totalAmountDue: 0, totalAmountPaid: null },
    outstandingCharges: [
      { originalAmount: 0, approvedAmount: 400, remainingAmount: '300' },
      { originalAmount: '200.1', approvedAmount: 1, remainingAmount: 100.2 },
    ],
    existingPaymentHistory: [{ amountPaid: 100, totalDiscount: '50' }],
    appliedFines: [{ remainingAmount: 35 }],
  };
  // The due total of 0 gives way to the rows, 300 + 100.2. In `bills` the original amount of 0 is
  // replaced by the approved 400, which gives 400 + 200.1.
  const sums = { receivable: 400.2, bills: 600.1, fines: 35, paid: 0, payments: 100, discount: 50 };
  expect(sumsOf(ledger, undefined)).toEqual(sums);
  expect(sumsOf(ledger, new Error())).toEqual(sums);
  expect(sumsOf({ ...ledger, summary: { totalAmountDue: 800, totalAmountPaid: 0 } }, undefined)?.receivable).toBe(800);
  expect(sumsOf({ ...ledger, outstandingCharges: null }, new Error())).toBeUndefined();
  // A total that can't be read must not say that nothing is owed.
  const unread = { ...ledger, summary: { totalAmountDue: 'about 500', totalAmountPaid: 'some' } };
  // Without rows there is nothing to fall back on, so the sum stays NaN. With rows, as in the next
  // check, their 400.2 is used.
  expect(sumsOf({ ...unread, outstandingCharges: [] }, undefined)).toMatchObject({ receivable: NaN, paid: NaN });
  expect(sumsOf(unread, undefined)?.receivable).toBe(400.2);
  // 1 of 8 is 12.5 per cent and is rounded up to 13. 0 of 0 gives 0 instead of a division by zero.
  expect([paidShare(1, 7), paidShare(1, 2), paidShare(0, 0), paidShare(1, NaN)]).toEqual([13, 33, 0, undefined]);
  expect(['tuition_fee', 'LIBRARY_FINE'].map((one) => titled(spaced(one)))).toEqual(['Tuition Fee', 'LIBRARY FINE']);
});
