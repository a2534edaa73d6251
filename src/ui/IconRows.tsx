import Check from 'lucide-react-native/icons/check';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import ExternalLink from 'lucide-react-native/icons/external-link';
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { type Icon, usePress } from './Button';
import { Card, Column, Line } from './Card';
import { Press, PressSwitch } from './Press';
import { palettes, usePalette } from './palette';
import { Colors, Deep, FontWeight, pairOf, Spacing, type Tones } from './tokens';
import { Words } from './Words';

/** The colours of an icon and the square behind it: one of the app's tones, or two colours of its own. */
export type IconTone = keyof typeof Tones | readonly [light: string, color: string];

/** What every row has. `note` is a small grey text at the end; with one, the title and the description are cut to one and two lines. */
type Fact = { icon: Icon; tone?: IconTone; title: string; description?: string; note?: string };
type Toggle = Fact & {
  value: boolean;
  onChange: (value: boolean) => unknown;
  disabled?: boolean;
  look?: { off: string; on: string; thumb: string };
};
type Option = Fact & { selected: boolean; onPress: () => unknown };
/** A row to press. The icon at its end tells whether it leads on to the next screen or out of the app. With null there is no icon. */
type Action = Fact & { onPress: () => unknown; leads?: 'on' | 'out' | null };

/** A row with a switch, an option, something to press, or only a text. `Row` knows the kind by the properties that it has. */
export type RowData = Toggle | Option | Action | Fact;

export function IconRows({ rows }: { rows: RowData[] }) {
  const { border } = usePalette();
  return (
    <Card
      framed
      role={rows.every((row) => 'selected' in row) ? 'radiogroup' : undefined}
      style={{ gap: 0, padding: 0, overflow: 'hidden' }}
    >
      {rows.map((row, at) => (
        <View key={row.title} style={at > 0 && { borderTopWidth: 1, borderColor: border }}>
          <Row {...row} />
        </View>
      ))}
    </Card>
  );
}

function Row(row: RowData) {
  if ('value' in row) return <ToggleRow {...row} />;
  if ('selected' in row) return <ChoiceRow {...row} />;
  if ('onPress' in row) return <ActionRow {...row} />;
  return <InfoRow {...row} />;
}

/** What all rows have in common. `end` is what they differ in, such as a switch. */
const InfoRow = ({
  icon,
  tone = [Colors.primaryLight, Colors.primary],
  title,
  description,
  note,
  end,
}: Fact & { end?: ReactNode }) => (
  <Line gap="md" style={{ minHeight: 68, paddingHorizontal: Spacing.base, paddingVertical: Spacing.md }}>
    <IconSquare icon={icon} tone={tone} />
    <Column>
      <Words size="md" lines={note ? 1 : undefined} style={{ fontWeight: FontWeight.medium }}>
        {title}
      </Words>
      {description ? (
        <Words quiet lines={note ? 2 : undefined} style={{ lineHeight: 20 }}>
          {description}
        </Words>
      ) : null}
      {note ? (
        <Words size="xs" quiet lines={1}>
          {note}
        </Words>
      ) : null}
    </Column>
    {end}
  </Line>
);

export function IconSquare({ icon: Picture, tone, size = 36 }: { icon: Icon; tone: IconTone; size?: number }) {
  const [light, color] = typeof tone === 'string' ? pairOf(tone) : tone;
  return (
    <View
      style={{
        width: size,
        height: size,
        alignItems: 'center',
        justifyContent: 'center',
        borderRadius: size / 3.6,
        backgroundColor: light,
      }}
    >
      <Picture size={size / 2} color={color} />
    </View>
  );
}

/** Runs a change of a preference. If it can't be stored, the person isn't told, since the change still works until the app is closed. */
const quietly = (work: unknown) =>
  void Promise.resolve(work).catch((error) => console.warn('Could not keep the preferences:', error));

const SWITCH = { off: Deep.grey, on: Colors.primaryMid, thumb: Colors.primary };

/** A row with a switch. A press anywhere on the row turns the switch, which is small for a finger. */
function ToggleRow({ value, onChange, disabled, look = SWITCH, ...fact }: Toggle) {
  const thumb = value ? look.thumb : Colors.textOnPrimary;
  // React Native for browsers has a property of its own for the colour of the switch's thumb when it is on.
  const browser = { activeThumbColor: thumb };
  const turn = (on: boolean) => quietly(onChange(on));
  return (
    <Press accessible={false} tabIndex={-1} disabled={disabled} onPress={() => turn(!value)}>
      <InfoRow
        {...fact}
        end={
          <PressSwitch
            accessibilityLabel={fact.title}
            value={value}
            onValueChange={turn}
            disabled={disabled}
            trackColor={{ false: look.off, true: look.on }}
            thumbColor={thumb}
            {...browser}
          />
        }
      />
    </Press>
  );
}

/** The icon of an option that isn't chosen. The square behind it is light even on dark screens, so the icon is always dark. */
const UNCHOSEN: IconTone = [Colors.primaryLight, palettes.light.secondaryText];

function ChoiceRow({ selected, onPress, ...fact }: Option) {
  const { border } = usePalette();
  return (
    <Press role="radio" aria-checked={selected} onPress={() => quietly(onPress())} style={pressedLook}>
      <InfoRow
        {...fact}
        tone={selected ? undefined : UNCHOSEN}
        end={
          <View
            style={{
              width: 22,
              height: 22,
              alignItems: 'center',
              justifyContent: 'center',
              borderRadius: 11,
              borderWidth: selected ? 0 : 2,
              borderColor: border,
              backgroundColor: selected ? Colors.primary : 'transparent',
            }}
          >
            {selected ? <Check size={14} strokeWidth={3} color={Colors.textOnPrimary} /> : null}
          </View>
        }
      />
    </Press>
  );
}

function ActionRow({ onPress, leads = 'out', ...fact }: Action) {
  const { muted } = usePalette();
  const [press] = usePress(onPress);
  const Mark = leads === 'on' ? ChevronRight : ExternalLink;
  return (
    <Press role="button" onPress={press} style={pressedLook}>
      <InfoRow {...fact} end={leads && <Mark size={18} color={muted} />} />
    </Press>
  );
}

const pressedLook = ({ pressed }: { pressed: boolean }) => ({ opacity: pressed ? 0.6 : 1 });
