/*
 * A form that books either a fee or a salary, with two buttons to switch between them. Both modes
 * share one form state, where the student and the employee ID sit side by side, so switching loses
 * neither. The chosen student drives the loading of open charges, which are listed under the
 * student. Saving first checks the fields, then hands the payment to the function of the current
 * mode, and the form's deliver awaits the outcome.
 */
import { useLocalSearchParams } from 'expo-router';
import DollarSign from 'lucide-react-native/icons/dollar-sign';
import Info from 'lucide-react-native/icons/info';
import Wallet from 'lucide-react-native/icons/wallet';
import { useState } from 'react';
import { ModuleHeader } from '@/common/headers/ModuleHeader';
import { useForm } from '@/core/form';
import { readSum, rs } from '@/core/money';
import { Button } from '@/ui/Button';
import { ButtonRow } from '@/ui/ButtonRow';
import { Card } from '@/ui/Card';
import { FailureLine } from '@/ui/ErrorScreen';
import { Field } from '@/ui/Field';
import { IconRows } from '@/ui/IconRows';
import { IconWords, Spinner } from '@/ui/IconWords';
import { Page } from '@/ui/Page';
import { latinDigits } from '@/ui/text';
import { toast } from '@/ui/toast';
import { Colors, RoleColors } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { dueOf } from './payments';
import { type ChosenStudent, StudentPick } from './StudentPick';
import { useFeePayment, useSalaryPayment } from './usePayments';

const { primary } = RoleColors.Admin;

/**
 * The keys serve as the modes and their order is the order of the buttons. A third entry would get
 * a button, but the code below treats everything other than "fee" as a salary.
 */
const MODES = {
  fee: { label: 'Fee', icon: DollarSign, title: 'Fee Payment' },
  salary: { label: 'Salary', icon: Wallet, title: 'Salary Payment' },
} as const;
type Mode = keyof typeof MODES;

/**
 * The cast is needed because a bare null would give the field a type that accepts no student. The
 * amount is kept as typed text and becomes a number only on saving.
 */
const EMPTY = { student: null as ChosenStudent | null, employeeId: '', amount: '', method: 'Cash', remarks: '' };

/** Where administrators book fees that students have paid, and salaries that were paid to employees. */
export function AdminAccountScreen() {
  const { mode: first } = useLocalSearchParams<{ mode?: string }>();
  // The route sets only the starting mode, as useState ignores later values. Anything but
  // "salary", even a missing parameter, opens the fee form.
  const [mode, setMode] = useState<Mode>(first === 'salary' ? 'salary' : 'fee');
  // Kept here and not in the search itself, so the text survives a switch to salaries and choose
  // can clear it.
  const [search, setSearch] = useState('');
  const isFee = mode === 'fee';
  const { form, change, typed, begin, deliver } = useForm(undefined, EMPTY);
  const { student, employeeId, amount, method, remarks } = form;
  // Called in both modes, because a hook can't depend on a condition. Without a student it sends
  // no query.
  const fees = useFeePayment(student);
  const paySalary = useSalaryPayment();

  function choose(next: ChosenStudent | null) {
    change({ student: next });
    setSearch('');
  }

  /** The message about what is missing in the form; undefined when it can be sent. */
  function missing(): [title: string, text: string] | undefined {
    // The checks run in order and the first gap wins, so the person is asked for before the
    // amount. Title and text come as a pair that handleSave spreads into the toast.
    if (isFee && !student) return ['Student required', 'Search and select a student first.'];
    if (!isFee && !employeeId.trim()) return ['Missing details', 'Teacher or Staff ID is required.'];
    if (!amount.trim()) return ['Missing details', 'Amount is required.'];
    // Every falsy result is turned down, so a typed 0 stops here as well.
    if (!readSum(amount)) return ['Invalid amount', 'Enter a valid payment amount.'];
  }

  async function handleSave() {
    const stop = missing();
    if (stop) return toast('error', ...stop, 5000);
    const payment = { sum: readSum(amount), method, remarks };
    // Not awaited here: deliver gets the running promise. Both functions give true once the
    // payment is booked, while a declined question about paying more than is owed gives undefined.
    const outcome = isFee ? fees.pay(payment, begin) : paySalary(latinDigits(employeeId).trim(), payment, begin);
    // The method stays for the next payment, and so does the person of the other mode.
    if (await deliver(outcome)) change({ method, ...(isFee ? { employeeId } : { student }) });
  }

  // In fee mode the save button waits for the charges, since pay sends nothing without them.
  // Salaries don't depend on that load.
  return (
    <Page header={<ModuleHeader kicker="Accounts" title={MODES[mode].title} />}>
      <ButtonRow
        buttons={Object.entries(MODES).map(([key, { label, icon }]) => ({
          label,
          icon,
          chosen: key === mode,
          // Object.entries types its keys as plain strings. The cast holds because they come
          // straight from MODES.
          onPress: () => setMode(key as Mode),
          colors:
            key === mode ? [Colors.textOnPrimary, primary, primary] : [Colors.text, Colors.border, Colors.surface],
        }))}
      />
      {isFee ? (
        <>
          <StudentPick student={student} onChoose={choose} text={search} onText={setSearch} />
          {student ? <ChargesBox fees={fees} /> : null}
        </>
      ) : (
        <Field
          label="Teacher or Staff ID"
          placeholder="Enter teacher or staff id"
          {...typed('employeeId')}
          autoCapitalize="none"
          autoCorrect={false}
        />
      )}
      <Field label="Amount" placeholder="Enter amount" inputMode="decimal" {...typed('amount')} />
      <Field label="Payment Method" placeholder="Cash, Bank, Online" {...typed('method')} />
      <Field label="Remarks" placeholder="Optional notes" multiline {...typed('remarks')} />
      <Button
        label={`Save ${MODES[mode].title}`}
        busyLabel="Saving..."
        disabled={isFee && fees.loading}
        onPress={handleSave}
      />
      <IconRows
        rows={[
          {
            icon: Info,
            tone: 'amber',
            title: 'Uses admin GraphQL',
            description:
              'Fee payments search the student list, load outstanding charges, and call createSchoolFee. Salary payments call saveSalaryPayment.',
          },
        ]}
      />
    </Page>
  );
}

/**
 * Limits only the charges listed by name; the total above them covers all.
 */
const SHOWN = 4;

/** What the chosen student owes. */
function ChargesBox({ fees: { charges, loading, problem, refetch } }: { fees: ReturnType<typeof useFeePayment> }) {
  // Six charges give 2, shown as "+ 2 more charge(s)". Four or fewer give 0 or less, and the line
  // is left out.
  const more = charges.length - SHOWN;
  // The order of the cases matters. A problem comes first, and charges at hand stay visible during
  // a load. "No outstanding charges" comes last, so an empty list is not taken for a paid-up
  // student while the answer is still on its way.
  return (
    <Card framed>
      {problem ? (
        <FailureLine text={problem} onRetry={refetch} />
      ) : charges.length ? (
        <>
          <Words strong>{`Outstanding charges · total ${rs(dueOf(charges))}`}</Words>
          {charges.slice(0, SHOWN).map((one, at) => (
            <Words key={one.chargeId ?? at} lines={1}>{`${one.chargeName ?? ''} — ${rs(one.remainingAmount)}`}</Words>
          ))}
          {more > 0 ? <Words>{`+ ${more} more charge(s)`}</Words> : null}
          <Words size="sm" quiet>
            Payment is applied to charges in order. Partial amounts are supported.
          </Words>
        </>
      ) : loading ? (
        <IconWords icon={Spinner} tint quiet aria-live="polite">
          Loading charges…
        </IconWords>
      ) : (
        <Words quiet>No outstanding charges.</Words>
      )}
    </Card>
  );
}
