// The parts of the month views that show a student's whole year.
import CircleAlert from 'lucide-react-native/icons/circle-alert';
import type { Icon } from '@/ui/Button';
import { Card, Column, Line } from '@/ui/Card';
import { Figures } from '@/ui/Figures';
import { Colors, Deep, inkOf, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { presence } from '../colors';

/**
 * Figures come as numbers or as text, such as 90 or "84.9", so they are parsed before they are
 * compared.
 */
type Amount = string | number | null | undefined;
/**
 * Undefined stands for a year without figures, and both parts accept it. OverallCard then writes
 * N/A, and the warning stays away because an empty text parses to NaN, which is not below 85. An
 * average of "84.9" brings the warning, 85 does not.
 */
type Overall = { averageAttendance?: Amount; totalClassAttended?: Amount; totalClassMissed?: Amount } | undefined;

/** The figures of the year for parents and principals. */
export const OverallCard = ({ overall }: { overall: Overall }) => (
  <Card style={{ gap: Spacing.md }}>
    <Words heading size="md" bold>
      Overall Attendance
    </Words>
    <Figures
      items={[
        ['Average', `${overall?.averageAttendance || 'N/A'}%`],
        ['Attended', overall?.totalClassAttended || 'N/A', inkOf(presence.present)],
        ['Missed', overall?.totalClassMissed || 'N/A', presence.absent],
      ]}
    />
  </Card>
);

/** A warning that is shown if the average attendance is below 85 %. */
export const AttendanceWarning = ({ overall, text }: { overall: Overall; text: string }) =>
  Number.parseFloat(String(overall?.averageAttendance || '')) < 85 ? (
    <NoteCard icon={CircleAlert} title="Attendance Warning" text={text} colors={[Deep.red, Colors.errorLight]} />
  ) : null;

/**
 * The order in the pair matters: the first colour is for the icon and title, the second for the
 * card behind them.
 */
type NoteCardProps = { icon: Icon; title: string; text: string; colors?: readonly [ink: string, ground: string] };

/**
 * The default replaces the pair as a whole, so a caller gives both colours or none. The body text
 * keeps its usual colour in either case.
 */
export const NoteCard = ({
  icon: Picture,
  title,
  text,
  colors: [ink, ground] = [Colors.primary, Colors.primaryLight],
}: NoteCardProps) => (
  <Card role="note" style={{ backgroundColor: ground }}>
    <Line top gap="md">
      <Picture size={22} color={ink} />
      <Column gap={Spacing.xs}>
        <Words bold color={ink}>
          {title}
        </Words>
        <Words style={{ lineHeight: 20 }}>{text}</Words>
      </Column>
    </Line>
  </Card>
);
