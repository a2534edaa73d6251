/*
 * Loads the school's feedback settings, lets the user change them, and saves them as one input.
 * `read` turns the server's list of days into one field per day, the form works on that shape, and
 * `pack` turns it back into a list for the request. `SettingsTab` waits for a fresh answer without
 * an error before it shows the form. From then on the form keeps two copies: `form` with the
 * user's changes, and `saved` with the state from which the next save starts.
 */
import CalendarDays from 'lucide-react-native/icons/calendar-days';
import MessageSquare from 'lucide-react-native/icons/message-square';
import { useState } from 'react';
import { View } from 'react-native';
import type { ResultOf, VariablesOf } from '@/api/graphql';
import {
  PRINCIPAL_GET_FEEDBACK_CATEGORIES,
  PRINCIPAL_GET_FEEDBACK_SETTINGS,
  PRINCIPAL_SET_FEEDBACK_SETTINGS,
} from '@/api/principal';
import { explain, useAsk } from '@/data/ask';
import { useBegin } from '@/data/begin';
import { useEdit } from '@/data/edit';
import { Button } from '@/ui/Button';
import { ChipRow } from '@/ui/ChipRow';
import { ErrorScreen } from '@/ui/ErrorScreen';
import { IconRows } from '@/ui/IconRows';
import { Page } from '@/ui/Page';
import { Placeholder } from '@/ui/Placeholder';
import { useScreenColors } from '@/ui/palette';
import { Section } from '@/ui/Section';
import { Colors, Spacing, tint } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { UNEXPLAINED, useCategories } from './pages';

/**
 * The names are compared exactly with the `day` of the stored settings, and are sent back in the
 * same spelling. The order is that of the rows on the screen and of the list in the request.
 */
const WEEK = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday'] as const;

type Input = VariablesOf<typeof PRINCIPAL_SET_FEEDBACK_SETTINGS>['input'];
/**
 * What the server takes for one day, without its name, which is the key here.
 */
type Days = Record<(typeof WEEK)[number], Omit<Input['daySettings'][number], 'day'>>;
/** The settings, with a field for each day. So two people can change different days at the same time, and both changes stay. */
type Settings = Omit<Input, 'daySettings'> & Days;

const SCHEDULES = [
  { value: 'EveryTime', label: 'Every Time', text: 'All categories always available' },
  { value: 'CustomByDay', label: 'Custom by Day', text: 'Different categories per day of week' },
];

/** Reads the stored settings, and adds the days that the school hasn't set. */
function read({ getFeedbackSettings: stored }: ResultOf<typeof PRINCIPAL_GET_FEEDBACK_SETTINGS>): Settings {
  return {
    isEnabled: stored?.isEnabled ?? true,
    scheduleType: stored?.scheduleType ?? 'EveryTime',
    ...(Object.fromEntries(
      WEEK.map((day) => {
        // A day without a stored entry is found as `undefined`. The next lines then make it a day
        // that is off and has no categories, so the form can read `form[day]` for all seven days.
        const found = stored?.daySettings?.find((one) => one.day === day);
        // The server answers with category objects but takes ids, so just the ids are kept.
        const categoryIds = found?.categories?.map((one) => one.feedbackCategoryId ?? '') ?? [];
        return [day, { isEnabled: found?.isEnabled ?? false, categoryIds }];
      }),
    ) as Days),
  };
}

/**
 * The reverse of `read`. The field Monday with `{ isEnabled: true, categoryIds: ['a'] }` becomes
 * `{ day: 'Monday', isEnabled: true, categoryIds: ['a'] }`. All seven days are sent, also when the
 * schedule is "Every Time", so a plan by day isn't lost by switching the schedule.
 */
const pack = ({ isEnabled, scheduleType, ...days }: Settings) => ({
  input: { isEnabled, scheduleType, daySettings: WEEK.map((day) => ({ day, ...days[day] })) },
});

/** The settings of feedback: on which days parents can write, and in which categories. */
export function SettingsTab() {
  // A school without stored settings is a valid answer: `read` then gives feedback switched on,
  // the schedule 'EveryTime' and seven days that are off.
  const { data, error, loading, refetch } = useAsk({
    query: PRINCIPAL_GET_FEEDBACK_SETTINGS,
    orNull: true,
    fetchPolicy: 'network-only',
  });
  // Ignores old settings from the cache, which may come together with an error: the next save would store them again.
  const [stored, setStored] = useState<Settings>();
  // Sets state during the render, which React allows when a condition ends it. Here `!stored` does
  // so: after the first good answer, this line does nothing more.
  if (!stored && data && !loading && !error) setStored(read(data));

  // Comes before the tests for loading and error, so a later request or failure can't replace the
  // form and lose unsaved changes.
  if (stored) return <SettingsForm stored={stored} />;
  if (loading) return <Placeholder text="Loading settings…" />;
  return <ErrorScreen text={explain(error)} onRetry={refetch} />;
}

/** The form begins with the stored settings. Later answers don't change it. */
function SettingsForm({ stored }: { stored: Settings }) {
  const { primary } = useScreenColors();
  const [form, setForm] = useState(stored);
  // Merges at the top level, so a change to one day must bring that day's complete object.
  const change = (changes: Partial<Settings>) => setForm({ ...form, ...changes });
  const { items, isLoading, error, onRetry } = useCategories(PRINCIPAL_GET_FEEDBACK_CATEGORIES);
  // The settings as last loaded or saved. They are kept apart from `form`, because the save needs
  // to know where the user's changes began.
  const [saved, setSaved] = useState(stored);
  const begin = useBegin();
  const [save, saving] = useEdit(
    PRINCIPAL_SET_FEEDBACK_SETTINGS,
    pack,
    { done: ['Saved', 'Settings saved successfully'], refused: ['Error', UNEXPLAINED] },
    {
      // Gives the server's present settings in the same shape as the form, so the two can be
      // compared day by day.
      read: async (_: Settings, server) => read(await server(PRINCIPAL_GET_FEEDBACK_SETTINGS, {})),
      // Nothing to convert: `read` has already filled the missing values, and the form uses the
      // same type.
      asSent: (settings) => settings,
    },
  );
  async function handleSave() {
    // Moves the starting point forward after a successful save and leaves it after a failed one,
    // so a second try still contains all changes. `form` is the value from the moment of the
    // press, so what the user changes during the save still counts as unsaved.
    if (await save(saved, form, { begin })) setSaved(form);
  }
  const look = { off: Colors.textTertiary, on: primary, thumb: Colors.surface };
  const tone = [tint(primary, '15'), primary] as const;

  return (
    <Page gap="lg">
      <IconRows
        rows={[
          {
            icon: MessageSquare,
            tone,
            title: 'Enable Feedback System',
            description: 'Allow parents to submit feedback to the school',
            value: form.isEnabled,
            onChange: (isEnabled) => change({ isEnabled }),
            look,
          },
        ]}
      />
      <Section title="Feedback Schedule">
        <Words quiet>Choose when feedback categories are available</Words>
        <ChipRow
          label="Feedback Schedule"
          items={SCHEDULES}
          value={form.scheduleType}
          onSelect={(scheduleType) => change({ scheduleType })}
          color={primary}
        />
      </Section>
      {form.scheduleType === 'CustomByDay' ? (
        <Section title="Day-wise Categories">
          <Words quiet>Configure which categories are active on each day</Words>
          {WEEK.map((day) => (
            <View key={day} style={{ gap: Spacing.sm }}>
              <IconRows
                rows={[
                  {
                    icon: CalendarDays,
                    tone,
                    title: day,
                    value: form[day].isEnabled,
                    // Spreading the day keeps its `categoryIds`. Switching a day off hides its
                    // chips, and switching it on again brings back the same choice.
                    onChange: (isEnabled) => change({ [day]: { ...form[day], isEnabled } }),
                    look,
                  },
                ]}
              />
              {form[day].isEnabled ? (
                <ChipRow
                  label={`Categories on ${day}`}
                  items={items}
                  value={form[day].categoryIds}
                  onSelect={(categoryIds) => change({ [day]: { ...form[day], categoryIds } })}
                  color={primary}
                  isLoading={isLoading}
                  empty="No categories available. Create some first."
                  error={error}
                  onRetry={onRetry}
                />
              ) : null}
            </View>
          ))}
        </Section>
      ) : null}
      <Button label="Save Settings" busy={saving} onPress={handleSave} />
    </Page>
  );
}
