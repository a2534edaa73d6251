// What the month views say about a student's whole year.
import CircleAlert from 'lucide-react-native/icons/circle-alert';
import { Text, View } from 'react-native';
import type { Icon } from '@/ui/Button';
import { Figures } from '@/ui/Figures';
import { Colors, FontSize, FontWeight, Radius, Shadow, Spacing } from '@/ui/tokens';

type Amount = string | number | null | undefined;
type Overall = { averageAttendance?: Amount; totalClassAttended?: Amount; totalClassMissed?: Amount } | undefined;

const card = {
  ...Shadow.sm,
  gap: Spacing.md,
  padding: Spacing.base,
  borderRadius: Radius.lg,
  backgroundColor: Colors.surface,
} as const;

/** For parents and principals. */
export const OverallCard = ({ overall }: { overall: Overall }) => (
  <View style={card}>
    <Text role="heading" style={{ fontSize: FontSize.md, fontWeight: FontWeight.bold, color: Colors.text }}>
      Overall Attendance
    </Text>
    <Figures
      items={[
        ['Average', `${overall?.averageAttendance || 'N/A'}%`],
        ['Attended', overall?.totalClassAttended || 'N/A', '#047857'],
        ['Missed', overall?.totalClassMissed || 'N/A', '#BE123C'],
      ]}
    />
  </View>
);

/** Only below 85 %. */
export const AttendanceWarning = ({ overall, text }: { overall: Overall; text: string }) =>
  Number.parseFloat(String(overall?.averageAttendance || '')) < 85 ? (
    <NoteCard icon={CircleAlert} title="Attendance Warning" text={text} colors={['#B91C1C', '#FEF2F2']} />
  ) : null;

type NoteCardProps = { icon: Icon; title: string; text: string; colors?: readonly [ink: string, ground: string] };

export const NoteCard = ({
  icon: Picture,
  title,
  text,
  colors: [ink, ground] = [Colors.primary, Colors.primaryLight],
}: NoteCardProps) => (
  <View role="note" style={{ ...card, flexDirection: 'row', backgroundColor: ground }}>
    <Picture size={22} color={ink} />
    <View style={{ flex: 1, gap: Spacing.xs }}>
      <Text style={{ fontSize: FontSize.base, fontWeight: FontWeight.bold, color: ink }}>{title}</Text>
      <Text style={{ fontSize: FontSize.base, lineHeight: 20, color: Colors.text }}>{text}</Text>
    </View>
  </View>
);
