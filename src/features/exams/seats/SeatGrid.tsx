import { View } from 'react-native';
import { usePageWidth } from '@/ui/pageEnd';
import { Colors, Radius, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { type Arrangement, type Seat, seatRows, seatSide, seatSize } from './seats';

/** The space to the left and to the right of the seats together: inside a card, and on the full screen. */
const AROUND = { card: 64, screen: 48 };

type SeatGridProps = { arrangement: Arrangement; minimised?: boolean; fullScreen?: boolean };

/** Who sits where in a room. */
export function SeatGrid({ arrangement, minimised = false, fullScreen = false }: SeatGridProps) {
  const width = usePageWidth();
  const { columns } = seatSize(arrangement);
  const { side, margin } = seatSide(columns, width - AROUND[fullScreen ? 'screen' : 'card'], minimised);
  return (
    <View style={{ alignSelf: 'center' }}>
      {seatRows(arrangement).map((row, at) => (
        <View key={at} style={{ flexDirection: 'row', flexWrap: 'wrap' }}>
          {row.map((seat, index) => (
            <View key={seat.roomSeatId ?? index} style={{ margin }}>
              <SeatSquare student={seat.student} side={side} minimised={minimised} />
            </View>
          ))}
        </View>
      ))}
    </View>
  );
}

type SeatSquareProps = { student: Seat['student']; side: number; minimised: boolean };

function SeatSquare({ student, side, minimised }: SeatSquareProps) {
  const roll = student?.rollNumber ?? '';
  const name = minimised || side <= 40 ? '' : (student?.name?.split(' ')[0] ?? '');
  return (
    <View
      accessible
      role="img"
      aria-label={student ? `${student.name ?? ''}, roll number ${roll}` : 'Empty seat'}
      style={{
        width: side,
        height: side,
        alignItems: 'center',
        justifyContent: 'center',
        borderWidth: 1,
        borderRadius: Radius.sm,
        borderColor: student ? Colors.borderFocus : Colors.border,
        backgroundColor: student ? Colors.infoLight : Colors.surfaceAlt,
      }}
    >
      {student ? (
        <>
          <Words bold lines={1} style={{ fontSize: fontSizeFor(roll, side, minimised ? 11 : 14) }}>
            {roll}
          </Words>
          {name ? (
            <Words lines={1} style={{ fontSize: fontSizeFor(name, side, 10) }}>
              {name}
            </Words>
          ) : null}
        </>
      ) : (
        <View style={{ width: Spacing.xs, height: Spacing.xs, borderRadius: 2, backgroundColor: Colors.textMuted }} />
      )}
    </View>
  );
}

/** The font size at which a text fits into a seat, but at most `most`. Letters are about 0.62 times as wide as high. */
const fontSizeFor = (text: string, side: number, most: number) =>
  Math.min(most, (side - 4) / (0.62 * (text.length || 1)));
