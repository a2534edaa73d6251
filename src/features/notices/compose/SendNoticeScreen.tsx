/*
 * Lets a principal or a member of staff write a notice with a category, a priority, an audience
 * and dates, and send it. All input lives in one form object, which the class picker also reads
 * and changes. Submitting runs `validate` first, then builds the input, sends it and leaves the
 * screen only after a success. The two exported screens differ in the role that they give to the
 * header.
 */
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import Megaphone from 'lucide-react-native/icons/megaphone';
import Send from 'lucide-react-native/icons/send';
import { View } from 'react-native';
import { QuickAccessHeader } from '@/common/headers/QuickAccessHeader';
import { useGoBack } from '@/common/headers/useGoBack';
import { useToday } from '@/core/clock';
import { useForm } from '@/core/form';
import { chosenOf } from '@/data/choices';
import { DateInput } from '@/platform/DateInput';
import { Button, CancelButton } from '@/ui/Button';
import { ButtonRow } from '@/ui/ButtonRow';
import { Card, Line } from '@/ui/Card';
import { ChipRow } from '@/ui/ChipRow';
import { tell } from '@/ui/dialogs';
import { Fact } from '@/ui/Fact';
import { Field } from '@/ui/Field';
import { IconTitle } from '@/ui/IconTitle';
import { Page } from '@/ui/Page';
import { useScreenColors } from '@/ui/palette';
import { Select } from '@/ui/Select';
import { toast } from '@/ui/toast';
import { Colors, Spacing, tint } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { useNoticeCategories } from '../useNotices';
import { ClassRecipients } from './ClassRecipients';
import { buildClassSectionMap, isAmong, nameOf, type Recipient } from './recipients';
import { useSendNotice } from './useSendNotice';

/**
 * Both a chip's value and the switch for the class picker. It also goes to the server within
 * `targetAudience`.
 */
const SPECIFIC = 'Specific Class';
const audiences = ['All', 'All Students', 'All Staff', 'All Parents', SPECIFIC, 'Teaching Staff'].map((value) => ({
  value,
  label: value,
}));
const priorities = ['Low', 'Medium', 'High'];

/**
 * The audience starts empty, so the sender has to choose one. `recipients`, `classId` and `chosen`
 * bear the names of the props of `ClassRecipients`, because the whole form is spread into it.
 */
const EMPTY = {
  title: '',
  content: '',
  category: '',
  priority: 'medium',
  audience: [] as readonly string[],
  recipients: [] as readonly Recipient[],
  classId: '',
  chosen: undefined as Recipient | undefined,
  // Without these two the notice is for the day on which it is sent.
  startDate: undefined as string | undefined,
  endDate: undefined as string | undefined,
};

/** The form for a notice to the whole school, to some roles or to some classes. */
function SendNoticeScreen({ colors }: { colors: 'Principal' | 'Staff' }) {
  const { primary: color } = useScreenColors();
  const header = { role: colors };
  const goBack = useGoBack();
  const { form, change, typed, kept, cancel, sending, begin, isOut, deliver } = useForm('notice', EMPTY);
  const { items, isLoading, error, onRetry } = useNoticeCategories();
  // The checks, the select and the notice use this value, which is worked out from the loaded
  // items, and not `form.category` itself.
  const category = chosenOf(items, form.category);
  const title = form.title.trim();
  const description = form.content.trim();
  const today = useToday();
  // A date that nobody picked stays undefined in the form and is read as today at each render. If
  // only an end three days ahead is picked, the notice runs from today to that day.
  const { priority, audience, startDate = today, endDate = today } = form;
  // Shows the class picker, demands recipients and adds the class map to the notice. When the chip
  // is taken away, the audience row also clears `recipients`, `classId` and `chosen`, so no old
  // class comes back with it later.
  const isSpecific = audience.includes(SPECIFIC);
  const { recipients, chosen } = form;
  // The second argument gives readable names for the text that describes the notice: class '8'
  // with section 'A' becomes '8 A'. The category is looked up for its label because the notice
  // carries its value.
  const [send] = useSendNotice(
    {
      refused: ['Could not send notice', 'Please try again.'],
      failed: ['Could not send notice', 'Please check your connection and try again.'],
    },
    {
      rooms: isSpecific ? recipients.map(({ className, sectionName }) => `${className} ${sectionName}`) : [],
      category: items.find(({ value }) => value === category)?.label,
    },
  );

  /** The message about what is missing in the form. */
  function validate(): [title: string, text: string] | undefined {
    // The checks go from the top of the form downwards and stop at the first gap. When nothing is
    // missing, the function ends without a value, which `submit` takes as leave to send.
    if (!title || !description) return ['Missing details', 'Please fill in the notice title and content.'];
    // With a list to choose from, the gap is the sender's to fill. With an empty list, the next
    // block tells apart a list that is still loading, one that is truly empty and one that failed.
    if (!category && items.length) return ['Missing details', 'Please select a category.'];
    if (!category) {
      if (isLoading)
        return ['Category unavailable', 'Notice categories are still loading. Please try again in a moment.'];
      if (!error)
        return ['Category unavailable', 'No active notice category is available. Please create or enable one first.'];
      // Starts a new load at once, so that the next press may find the categories. The empty catch
      // keeps a second failure from becoming an unhandled rejection, as the message below already
      // tells of the problem.
      onRetry().catch(() => {});
      return ['Category unavailable', 'Notice categories could not be loaded. Please try again.'];
    }
    if (!audience.length) return ['Select audience', 'Please choose at least one target audience.'];
    if (isSpecific && !recipients.length) return ['Select class', 'Please add at least one class and section.'];
    // The class map is built from `recipients` alone, so a section that is still in the field
    // would get no notice. It passes if the same pair is already in the list.
    if (isSpecific && chosen && !isAmong(recipients, chosen))
      return ['Select class', `${nameOf(chosen)} is chosen, but not added yet. Press "Add Class Section" first.`];
  }

  async function submit() {
    const missing = validate();
    if (missing) return void tell(...missing);
    // Spreading `false` adds no key, so `classSectionMap` is there only for specific classes.
    // Sections s1 and s2 of class c1 give '{"c1":["s1","s2"]}'.
    const notice = {
      title,
      description,
      category,
      priority,
      targetAudience: [...audience],
      startDate,
      endDate,
      ...(isSpecific && { classSectionMap: buildClassSectionMap(recipients) }),
    };
    const sent = await deliver(send(notice, begin));
    // Without a success the sender stays on the screen and can try again.
    if (!sent) return;
    toast('success', 'Notice sent', sent);
    goBack();
  }

  return (
    <Page header={<QuickAccessHeader {...header} title="Send Notice" subtitle="Create and notify your audience" />}>
      <Card framed style={{ backgroundColor: tint(color, '18'), borderColor: tint(color, '18') }}>
        <IconTitle
          icon={Megaphone}
          tone={[Colors.surface, color]}
          heading
          title="New school notice"
          text="This sends a notice and push notification to selected recipients."
        />
      </Card>
      <Card style={{ gap: Spacing.base }}>
        {kept}
        <Field label="Title" placeholder="Enter notice title" {...typed('title')} />
        <Field label="Content" placeholder="Write notice content" multiline {...typed('content')} />
        <Select
          look="filter"
          small={false}
          label="Category"
          placeholder={isLoading ? 'Loading categories...' : 'Select category'}
          items={items}
          value={category}
          onSelect={(category) => change({ category })}
          isLoading={isLoading}
          error={error}
          onRetry={onRetry}
          color={color}
        />
        <View style={{ gap: Spacing.xs }}>
          <Words size="sm" strong quiet>
            Priority
          </Words>
          <ButtonRow
            buttons={priorities.map((label) => {
              // The small letters make the button 'Medium' match the default 'medium'. The
              // `chosen` below belongs to this button and hides the form's field of the same name.
              const value = label.toLowerCase();
              const chosen = priority === value;
              return {
                label,
                chosen,
                colors: chosen ? [Colors.textOnPrimary, color, color] : [Colors.text, Colors.border, Colors.surface],
                onPress: () => change({ priority: value }),
              };
            })}
          />
        </View>
        <ChipRow
          labelled
          label="Target audience"
          color={color}
          items={audiences}
          value={audience}
          onSelect={(audience) =>
            change({
              audience,
              ...(!audience.includes(SPECIFIC) && { recipients: [], classId: '', chosen: undefined }),
            })
          }
        />
        {isSpecific ? <ClassRecipients {...form} onChange={change} /> : null}
        <Words size="sm" strong quiet>
          Notice dates
        </Words>
        <Line>
          <DateButton label="Start" value={startDate} onValue={(startDate) => change({ startDate })} />
          <DateButton label="End" value={endDate} onValue={(endDate) => change({ endDate })} />
        </Line>
      </Card>
      <Line>
        <CancelButton disabled={isOut} onPress={() => cancel(goBack)} />
        <Button
          label="Send Notice"
          icon={Send}
          busy={sending}
          busyLabel="Sending..."
          onPress={submit}
          style={{ flex: 2 }}
        />
      </Line>
    </Page>
  );
}

type DateButtonProps = { label: string; value: string; onValue: (day: string) => void };

/**
 * Both buttons take an equal share of the row. The day stands in the input's label too, after the
 * word "Start" or "End".
 */
const DateButton = ({ label, value, onValue }: DateButtonProps) => (
  <DateInput label={`${label}, ${value}`} value={value} onValue={onValue} style={{ flex: 1 }}>
    <Card framed style={{ paddingVertical: Spacing.md, paddingHorizontal: Spacing.sm }}>
      <Fact icon={CalendarDays} tint label={label} value={value} />
    </Card>
  </DateInput>
);

/**
 * The role reaches only the header; the colours of the page come from `useScreenColors`.
 */
export const PrincipalSendNoticeScreen = () => <SendNoticeScreen colors="Principal" />;
export const StaffSendNoticeScreen = () => <SendNoticeScreen colors="Staff" />;
