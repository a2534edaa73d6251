import { useWindowDimensions, View } from 'react-native';
import Svg, { Circle, Path } from 'react-native-svg';
import { withDecimals } from '@/core/money';
import { Card, Line } from '@/ui/Card';
import { Colors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { dayColors } from './marks';

export type MonthAttendanceSummary = {
  /** The title above the pie, such as "Jestha 2082". */
  month: string;
  present: number;
  absent: number;
  late: number;
  others: number;
  total: number;
  /** The month's attendance as the server has worked it out. It may differ from the slice of the present days. */
  percentage: number;
};

const SLICES = [
  ['Present', 'present', dayColors.present[0], Colors.surface],
  ['Absent', 'absent', dayColors.absent[0], Colors.surface],
  ['Late', 'late', dayColors.late[0], Colors.surface],
  ['Others', 'others', dayColors.none[0], '#000000'],
] as const;

/** The slices that aren't empty. Each begins where the last one ends: `from` and `to` are shares of the circle, such as 0.25. */
function slicesOf(data: MonthAttendanceSummary) {
  let before = 0;
  return SLICES.flatMap(([label, key, color, ink]) => {
    const value = data[key];
    if (!data.total || !value) return [];
    const share = value / data.total;
    const from = before;
    before += share;
    return [{ label, value, color, ink, share, from, to: before, percent: `${withDecimals(share * 100, 1)}%` }];
  });
}

/** A pie chart with the days of a month on which a student was present, absent and late, and the other days. */
export function AttendancePieChart({ data }: { data?: MonthAttendanceSummary }) {
  const { width } = useWindowDimensions();
  if (!data)
    return (
      <Card style={{ alignItems: 'center' }}>
        <Words quiet>No attendance data available</Words>
      </Card>
    );

  const size = Math.min(width * 0.8, 400);
  const middle = size / 2;
  const radius = middle - 40;
  /** A point of the pie: its share of the circle, clockwise from the top, and its distance from the centre. */
  const point = (share: number, far = radius) =>
    [Math.sin(share * 2 * Math.PI) * far + middle, middle - Math.cos(share * 2 * Math.PI) * far] as const;

  const slices = slicesOf(data);
  return (
    <Card style={{ alignItems: 'center', gap: Spacing.md }}>
      <Words heading size="lg" bold>
        {data.month}
      </Words>
      <View style={{ width: size, height: size, margin: -24, alignItems: 'center', justifyContent: 'center' }}>
        <Svg width={size} height={size} style={{ position: 'absolute' }}>
          {slices.length ? null : <Circle cx={middle} cy={middle} r={radius} fill={dayColors.none[0]} />}
          {slices.map(({ label, share, from, to, color }) =>
            share >= 1 ? (
              <Circle key={label} cx={middle} cy={middle} r={radius} fill={color} />
            ) : (
              <Path
                key={label}
                d={`M${middle} ${middle} L${point(from)} A${radius} ${radius} 0 ${share > 0.5 ? 1 : 0} 1 ${point(to)} Z`}
                fill={color}
                stroke={Colors.surface}
                strokeWidth={2}
              />
            ),
          )}
          {slices.length ? <Circle cx={middle} cy={middle} r={radius * 0.36} fill={Colors.surface} /> : null}
        </Svg>
        {/* These words ignore the font size that is set on the phone, since the pie doesn't grow with it. */}
        {slices.map(({ label, from, to, ink, percent }) => {
          const [x, y] = point((from + to) / 2, radius * 0.6);
          const place = { position: 'absolute', left: x - 30, top: y - 8, width: 60 } as const;
          return Number.parseFloat(percent) > 5 ? (
            <Words key={label} aria-hidden allowFontScaling={false} size="sm" bold centred color={ink} style={place}>
              {percent}
            </Words>
          ) : null;
        })}
        {slices.length ? (
          <>
            <Words allowFontScaling={false} size="lg" bold>
              {withDecimals(data.percentage, 1)}%
            </Words>
            <Words allowFontScaling={false} size="sm">
              Present
            </Words>
          </>
        ) : (
          <Words size="md" strong>
            No Data
          </Words>
        )}
      </View>
      <Line wrap gap="md" style={{ justifyContent: 'center' }}>
        {slices.map(({ label, value, color, percent }) => (
          <Line key={label} style={{ gap: 6 }}>
            <View style={{ width: 12, height: 12, borderRadius: 6, backgroundColor: color }} />
            <Words size="sm" quiet>
              {`${label}: ${value} (${percent})`}
            </Words>
          </Line>
        ))}
      </Line>
    </Card>
  );
}
