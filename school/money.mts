// Fees and salaries. Everybody reads the same ledger, and the accounts office writes to it.
import { rounded, sumOf } from '../src/core/money.ts';
import type { Student } from './data.mts';
import { addDays, bsOf, chance, instant, principal, staff, students, teachers } from './data.mts';
import type { Answers } from './kit.mts';
import { fine, refused } from './kit.mts';

/**
 * Keeps fee charges, payments and salary payments in memory and answers questions about them. Each
 * call of `money` has two maps, one of ledgers by student and one of salary histories by person.
 * An entry is made on first use and then kept, so a payment booked by the accounts shows in the
 * next answer about that student or salary. A fee payment goes through its checks before the first
 * charge is changed. Charges hold only what was asked and what was paid, while the rest owed and
 * the state are worked out for each answer.
 */
type Charge = {
  chargeId: string;
  chargeName: string;
  /**
   * The ending decides how a charge is treated: with `_FINE` it is a fine, otherwise a fee.
   */
  sourceType: string;
  /**
   * Year and month, such as "2081-03", or null for a charge that belongs to no month.
   */
  periodKey: string | null;
  originalAmount: number;
  /**
   * Grows when createSchoolFee books a payment. The ledger has no other record of what is still
   * owed.
   */
  paidAmount: number;
  dueDate: string;
  description: string | null;
};
/**
 * `studentChargeId` must be the `chargeId` of a charge in the same student's ledger.
 */
type Line = { studentChargeId: string; amount: number };

/** The unpaid part of a charge. It is a text, as some amounts on real servers are. */
const owed = (one: Pick<Charge, 'originalAmount' | 'paidAmount'>) =>
  rounded(one.originalAmount - one.paidAmount).toFixed(2);
/**
 * `owed` gives a text, and "0.00" is truthy, so it has to become a number before it is tested.
 */
const isOpen = (one: Charge) => Number(owed(one)) > 0;
const isFine = (one: Charge) => one.sourceType.endsWith('_FINE');
/**
 * Works on a copy, so the derived fields never get into the ledger. 2500 asked with 1000 paid
 * gives a remaining amount of "1500.00" and the status "partial".
 */
const withState = (one: Charge) => ({
  ...one,
  approvedAmount: one.originalAmount,
  remainingAmount: owed(one),
  status: isOpen(one) ? (one.paidAmount ? 'partial' : 'unpaid') : 'paid',
});

/** What a student owes and has paid: the last months' fees and a fine. The students in the tenth class owe nothing. */
function openLedger({ studentId, classId }: Student, today: string) {
  const { year, month } = bsOf(today);
  const period = (more: number) => {
    // Counts months from zero, so that a step over the new year needs no special case. For 2081,
    // month 1 and `more` -2 this is 24970, which becomes "2080-11".
    const months = year * 12 + month - 1 + more;
    return `${Math.floor(months / 12)}-${String((months % 12) + 1).padStart(2, '0')}`;
  };
  const isClear = classId === 'class-10';
  // Each row holds the name, source, period, amount asked, amount paid, days from today until it
  // is due, and description.
  const rows: [string, string, string | null, number, number, number, string | null][] = [
    ['Tuition fee', 'tuition_fee', period(-2), 2500, 2500, -50, null],
    ['Tuition fee', 'tuition_fee', period(-1), 2500, 1000, -20, null],
    ['Examination fee', 'exam_fee', null, 850.25, 0, 5, 'Second terminal examination'],
    ['Tuition fee', 'tuition_fee', period(0), 2500.5, 0, 10, null],
    ['Late return: Muna Madan', 'LIBRARY_FINE', null, 35, 0, -3, 'Seven days late'],
    ['Broken test tube', 'LAB_FINE', null, 120, 120, -30, null],
  ];
  const charges = rows.map(
    ([chargeName, sourceType, periodKey, originalAmount, paid, due, description], at): Charge => {
      const paidAmount = isClear ? originalAmount : paid;
      // A due date is midnight in Nepal, which is still the day before in UTC.
      const dueDate = instant(addDays(today, due), '00:00');
      // The student's id is part of the charge's id, so a charge of one student is not found in
      // the ledger of another.
      const chargeId = `charge-${studentId}-${at + 1}`;
      return { chargeId, chargeName, sourceType, periodKey, originalAmount, paidAmount, dueDate, description };
    },
  );
  const next = { categoryId: 'tuition', categoryName: 'Tuition fee', periodicity: 'monthly', amount: 2500.5 };
  const upcoming = [1, 2].map((more) => ({
    ...next,
    period: period(more),
    // Only the first period has a label, so the app must do without one.
    periodLabel: more === 1 ? `Month ${period(more)}` : null,
    dueDate: instant(addDays(today, 10 + 30 * more), '00:00'),
    sourceType: 'tuition_fee',
    description: null,
  }));
  const ledger = { charges, upcoming, payments: [] as ReturnType<typeof record>[] };
  // Copies, so that a later payment on a charge leaves these lines alone. Each charge with
  // something paid becomes one payment. A student who still owes has three, made 50, 38 and 26
  // days ago, and the first is 250 lower by its discount.
  const before = charges.filter((one) => one.paidAmount).map((one) => ({ ...one, amount: one.paidAmount }));
  for (const [at, paid] of before.entries()) {
    const paymentDate = `${addDays(today, at * 12 - 50)}T06:15:00.000Z`;
    const discount = at ? 0 : 250;
    ledger.payments.unshift(
      record(`${studentId}-${at + 1}`, [paid], paid.amount - discount, 'cash', paymentDate, discount),
    );
  }
  return ledger;
}

/** A payment as the history shows it. */
function record(
  number: string,
  paid: (Charge & { amount: number })[],
  amountPaid: number,
  paymentMethod: string,
  paymentDate: string,
  totalDiscount = 0,
) {
  // `owed` and `isOpen` are read here once and kept, so the charges passed in must already include
  // this payment. The history then shows what was left at that time.
  const details = paid.map((one) => ({
    feeCategoryId: one.sourceType,
    categoryName: one.chargeName,
    period: one.periodKey,
    type: 'fee',
    amount: one.amount,
    remainingAmount: owed(one),
    isPartialPayment: isOpen(one),
  }));
  // The number "student-5-4" becomes the id "payment-student-5-4" and the receipt number "R-5-4".
  return {
    paymentId: `payment-${number}`,
    paymentNo: `R-${number.replace('student-', '').toUpperCase()}`,
    paymentDate,
    amountPaid,
    paymentMethod,
    totalAmount: amountPaid,
    totalDiscount,
    remainingCredit: 0,
    isPartialPayment: details.some((one) => one.isPartialPayment),
    details,
  };
}

/** Everybody who gets a salary. */
const salaried = () => [
  ...teachers.map((one) => ({ userId: one.teacherId, code: one.customId, userName: one.fullName, role: 'Teacher' })),
  ...staff.map((one) => ({ userId: one.staffId, code: one.customId, userName: one.fullName, role: 'Staff' })),
  { userId: principal.principalId, code: principal.generatedId, userName: principal.fullName, role: 'Principal' },
];
const allowances = [
  { name: 'Dearness allowance', amount: 2000, type: 'fixed' },
  { name: 'Transport allowance', amount: 1500.5, type: 'fixed' },
];
const deductions = [{ name: 'Provident fund', amount: 3200, type: 'fixed' }];

/**
 * Both getMySalaryHistory and `paidTo` call this, so their amounts agree only as long as `chance`
 * gives the same number for the same id. If it gives 5, the basic salary is 33,000 and the net
 * salary 33,000 + 3500.5 - 3200 = 33,300.5.
 */
function salaryOf(id: string) {
  const basicSalary = 28_000 + 1000 * chance(id, 12);
  const [more, less] = [sumOf(allowances, (one) => one.amount), sumOf(deductions, (one) => one.amount)];
  return { basicSalary, allowances: more, deductions: less, netSalary: rounded(basicSalary + more - less) };
}

export function money(): Answers {
  const ledgers = new Map<string, ReturnType<typeof openLedger>>();
  // `today` matters only on the first call for a student. Later calls return the same ledger
  // object, and changes to it stay.
  const ledgerOf = (student: Student, today: string) => {
    const ledger = ledgers.get(student.studentId) ?? openLedger(student, today);
    ledgers.set(student.studentId, ledger);
    return ledger;
  };
  const fees: Answers[string] = (_, { about: [student], today }) => {
    if (!student) return refused('There is no such student.');
    const { charges, payments, upcoming } = ledgerOf(student, today);
    // Fines are left out here and go to `appliedFines`, so the amount due covers fees only.
    // getStudentPayment does list open fines, as the accounts take money for those too.
    const open = charges.filter((one) => !isFine(one) && isOpen(one));
    return {
      ...fine(),
      student,
      summary: {
        totalRequestedCategories: charges.length,
        alreadyPaidCount: charges.length - open.length,
        partiallyPaidCount: open.filter((one) => one.paidAmount).length,
        notPaidCount: open.filter((one) => !one.paidAmount).length,
        totalAmountDue: sumOf(open, owed),
        totalAmountPaid: sumOf(payments, (one) => one.amountPaid),
        canProceedWithPayment: open.length > 0,
      },
      outstandingCharges: open.map(withState),
      existingPaymentHistory: payments,
      upcomingPayments: upcoming,
      appliedFines: charges.filter(isFine).map((one) => ({
        ...withState(one),
        fineName: one.chargeName,
        chargeDate: one.dueDate,
        isPaid: !isOpen(one),
        baseReferenceLabel: null,
      })),
    };
  };

  const salaries = new Map<string, object[]>();
  const paidTo = (userId: string, today: string) => {
    const { basicSalary, allowances: more, deductions: less, netSalary } = salaryOf(userId);
    const history = salaries.get(userId) ?? [
      ...[1, 2].map((ago) => {
        // 28 days before the first of a month is always in the month before, and 56 days always in
        // the one before that. From 1 March in a common year this gives 1 February and 4 January.
        const date = addDays(`${today.slice(0, 7)}-01`, -28 * ago);
        // The newer payment is the partial one: 20,000 are paid and the rest of the net salary
        // remains as `debitRemain`.
        const isPart = ago === 1;
        return {
          paymentId: `salary-${userId}-${ago}`,
          basicSalary,
          allowanceAmount: more,
          deductionAmount: less,
          extraAllowanceAmount: isPart ? 0 : 5000,
          extraDeductionAmount: 0,
          netSalary,
          amountPaid: isPart ? 20_000 : netSalary + 5000,
          debitRemain: isPart ? rounded(netSalary - 20_000) : 0,
          paymentMonth: Number(date.slice(5, 7)),
          paymentYear: date.slice(0, 4),
          paymentDate: `${date}T09:00:00.000Z`,
          paymentMethod: 'bank',
          referenceNumber: `S-${date.slice(0, 7)}`,
          remarks: isPart ? null : 'With the Dashain allowance',
          isPartialPayment: isPart,
        };
      }),
    ];
    salaries.set(userId, history);
    return history;
  };

  /** Makes an answer that only the accounts office gets. Its people sign in as administrators. */
  const accounts =
    (answer: Answers[string]): Answers[string] =>
    (asked, context) =>
      context.me?.role === 'Admin' ? answer(asked, context) : refused('Only the accounts may do this.');

  return {
    getMyApprovedStudentPayment: fees,
    getApprovedStudentPaymentForParent: fees,
    getStudentPayment: accounts(({ studentId }, { today }) => {
      const student = students.find((one) => one.studentId === studentId);
      if (!student) return refused('There is no such student.');
      return { ...fine(), student, outstandingCharges: ledgerOf(student, today).charges.filter(isOpen).map(withState) };
    }),
    createSchoolFee: accounts(({ input }, { today }) => {
      const student = students.find((one) => one.studentId === input.studentId);
      if (!student) return refused('There is no such student.');
      const { charges, payments } = ledgerOf(student, today);
      const lines: Line[] = input.paymentDetails;
      const paid = lines.map((line) => ({
        ...line,
        charge: charges.find((one) => one.chargeId === line.studentChargeId),
      }));
      if (paid.some(({ charge }) => !charge)) return refused(`These charges are not those of ${student.name}.`);
      // Written as `!(amount > 0)` so that NaN is refused along with zero and negative amounts.
      if (paid.some(({ charge, amount }) => !(amount > 0) || (charge && amount > Number(owed(charge)))))
        return refused('More is paid than was owed.');
      if (sumOf(lines, (one) => one.amount) > input.amountPaid) return refused('The lines come to more than was paid.');
      // Changes the charge in the ledger first and copies it afterwards, since `record` reads the
      // new remainder. With 1000 of 2500 paid, an amount of 500 gives `paidAmount` 1500 and a
      // remainder of "1000.00". Missing charges were refused above, so the empty list only
      // satisfies the type check.
      const booked = paid.flatMap(({ charge, amount }) => {
        if (!charge) return [];
        charge.paidAmount = rounded(charge.paidAmount + amount);
        return { ...charge, amount };
      });
      const number = `${student.studentId}-${payments.length + 1}`;
      const payment = record(number, booked, input.amountPaid, input.paymentMethod, input.paymentDate);
      payments.unshift(payment);
      return { ...fine(`Receipt ${payment.paymentNo}`), feePaymentId: payment.paymentId };
    }),

    getMySalaryHistory: (_, { me, today }) =>
      me && {
        ...salaryOf(me.id),
        allowancesList: allowances,
        deductionsList: deductions,
        paymentHistory: paidTo(me.id, today),
      },
    saveSalaryPayment: accounts(({ input }, { today }) => {
      // The accounts may send either the internal id or the code of a person.
      const person = salaried().find((one) => one.userId === input.userId || one.code === input.userId);
      if (!person) return refused('Nobody who works here has this ID.');
      const history = paidTo(person.userId, today);
      const paymentId = `salary-${person.userId}-${history.length + 1}`;
      // The order of the spreads matters. The input may replace the two zeros, but `person` comes
      // later, so `userId` is the internal id even when a code was sent.
      history.unshift({ extraAllowanceAmount: 0, extraDeductionAmount: 0, ...input, ...person, paymentId });
      return fine(`Paid to ${person.userName}`);
    }),
  };
}
