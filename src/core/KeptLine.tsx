import { Line } from '@/ui/Card';
import { Press } from '@/ui/Press';
import { joinParts } from '@/ui/text';
import { Colors, Deep } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { formatKathmanduDateKey, formatKathmanduDateTime, formatKathmanduTime, kathmanduTodayKey } from './schoolTime';

type KeptLineProps = { began: number; isOut?: boolean; onRestart: () => void };

/** Says that a form came back as it was left, or that it is still being sent. */
export function KeptLine({ began, isOut, onRestart }: KeptLineProps) {
  const isToday = formatKathmanduDateKey(began) === kathmanduTodayKey();
  const day = isToday ? '' : formatKathmanduDateTime(began, { month: 'long', day: 'numeric' });
  return (
    <Line apart style={{ minHeight: 44 }}>
      <Words size="sm" strong color={Deep.amber} role="status" style={{ flexShrink: 1 }}>
        {isOut ? 'This is being sent' : `From ${joinParts([day, formatKathmanduTime(began)], ', ')}, not sent yet`}
      </Words>
      {isOut ? null : (
        <Press role="button" onPress={onRestart} style={{ minHeight: 44, justifyContent: 'center' }}>
          <Words size="sm" strong color={Colors.primary}>
            Begin Anew
          </Words>
        </Press>
      )}
    </Line>
  );
}
