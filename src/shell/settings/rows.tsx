import Check from 'lucide-react-native/icons/check';
import ChevronRight from 'lucide-react-native/icons/chevron-right';
import ExternalLink from 'lucide-react-native/icons/external-link';
import type { ReactNode } from 'react';
import { Pressable, Switch, Text, View, type ViewProps } from 'react-native';
import { palettes } from '@/core/preferences';
import { type Icon, usePress } from '@/ui/Button';
import { Colors, FontSize, FontWeight, Radius, Spacing } from '@/ui/tokens';
import { usePalette } from './palette';

/** The square behind a small picture, and the picture itself. */
export type Tone = readonly [light: string, color: string];

/** A note in small grey type takes the room of longer texts above it. */
type Line = { icon: Icon; tone?: Tone; title: string; description?: string; note?: string };
type Toggle = Line & {
  value: boolean;
  onChange: (value: boolean) => unknown;
  disabled?: boolean;
  look?: { off: string; on: string; thumb: string };
};
type Option = Line & { selected: boolean; onPress: () => unknown };
/** Leads on to the next screen, or out of the app; a null doesn't say where. */
type Action = Line & { onPress: () => unknown; leads?: 'on' | 'out' | null };

/** A switch, one choice of several, something to press, or something to read: what it holds says which. */
export type RowData = Toggle | Option | Action | Line;

/** A title over a card of rows, or over something else. */
export const Section = ({ title, rows, children }: { title: string; rows?: RowData[]; children?: ReactNode }) => (
  <View style={{ gap: Spacing.sm }}>
    <Text
      role="heading"
      style={{
        paddingHorizontal: Spacing.xs,
        fontSize: FontSize.sm,
        fontWeight: FontWeight.bold,
        textTransform: 'uppercase',
        color: usePalette().secondaryText,
      }}
    >
      {title}
    </Text>
    {rows ? <Rows rows={rows} /> : children}
  </View>
);

export function Rows({ rows }: { rows: RowData[] }) {
  const { border } = usePalette();
  return (
    <Card role={rows.every((row) => 'selected' in row) ? 'radiogroup' : undefined}>
      {rows.map((row, at) => (
        <View key={row.title} style={at > 0 && { borderTopWidth: 1, borderColor: border }}>
          <Row {...row} />
        </View>
      ))}
    </Card>
  );
}

export function Card({ style, ...rest }: ViewProps) {
  const { surface, border } = usePalette();
  const card = { backgroundColor: surface, borderColor: border, borderWidth: 1, borderRadius: Radius.lg };
  return <View style={[card, { overflow: 'hidden' }, style]} {...rest} />;
}

function Row(row: RowData) {
  if ('value' in row) return <ToggleRow {...row} />;
  if ('selected' in row) return <Choice {...row} />;
  if ('onPress' in row) return <ActionRow {...row} />;
  return <InfoRow {...row} />;
}

/** What every row shows; they differ in their end. */
function InfoRow({
  icon,
  tone = [Colors.primaryLight, Colors.primary],
  title,
  description,
  note,
  end,
}: Line & { end?: ReactNode }) {
  const colors = usePalette();
  return (
    <View
      style={{
        minHeight: 68,
        flexDirection: 'row',
        alignItems: 'center',
        gap: Spacing.md,
        paddingHorizontal: Spacing.base,
        paddingVertical: Spacing.md,
      }}
    >
      <IconSquare icon={icon} tone={tone} />
      <View style={{ flex: 1, gap: 2 }}>
        <Text
          numberOfLines={note ? 1 : undefined}
          style={{ fontSize: FontSize.md, fontWeight: FontWeight.medium, color: colors.text }}
        >
          {title}
        </Text>
        {description ? (
          <Text
            numberOfLines={note ? 2 : undefined}
            style={{ fontSize: FontSize.base, lineHeight: 20, color: colors.secondaryText }}
          >
            {description}
          </Text>
        ) : null}
        {note ? (
          <Text numberOfLines={1} style={{ fontSize: FontSize.xs, color: colors.secondaryText }}>
            {note}
          </Text>
        ) : null}
      </View>
      {end}
    </View>
  );
}

export const IconSquare = ({ icon: Picture, tone, size = 36 }: { icon: Icon; tone: Tone; size?: number }) => (
  <View
    style={{
      width: size,
      height: size,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: size / 3.6,
      backgroundColor: tone[0],
    }}
  >
    <Picture size={size / 2} color={tone[1]} />
  </View>
);

/** What a row changes shows at once; a change that can't be stored lasts until the app is closed. */
const quietly = (work: unknown) =>
  void Promise.resolve(work).catch((error) => console.warn('Could not keep the preferences:', error));

const SWITCH = { off: '#64748B', on: Colors.primaryMid, thumb: Colors.primary };

function ToggleRow({ value, onChange, disabled, look = SWITCH, ...line }: Toggle) {
  const thumb = value ? look.thumb : '#FFFFFF';
  // Browsers know the colour of a thumb that is on by another name.
  const browser = { activeThumbColor: thumb };
  return (
    <InfoRow
      {...line}
      end={
        <Switch
          accessibilityLabel={line.title}
          value={value}
          onValueChange={(on) => quietly(onChange(on))}
          disabled={disabled}
          trackColor={{ false: look.off, true: look.on }}
          thumbColor={thumb}
          {...browser}
        />
      }
    />
  );
}

/** The square behind the picture is light in both schemes, so what lies on it is dark. */
const UNCHOSEN: Tone = [Colors.primaryLight, palettes.light.secondaryText];

function Choice({ selected, onPress, ...line }: Option) {
  const { border } = usePalette();
  return (
    <Pressable role="radio" aria-checked={selected} onPress={() => quietly(onPress())} style={pressedLook}>
      <InfoRow
        {...line}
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
    </Pressable>
  );
}

function ActionRow({ onPress, leads = 'out', ...line }: Action) {
  const { muted } = usePalette();
  const [press] = usePress(onPress);
  const Mark = leads === 'on' ? ChevronRight : ExternalLink;
  return (
    <Pressable role="button" onPress={press} style={pressedLook}>
      <InfoRow {...line} end={leads && <Mark size={18} color={muted} />} />
    </Pressable>
  );
}

const pressedLook = ({ pressed }: { pressed: boolean }) => ({ opacity: pressed ? 0.6 : 1 });
