import { Line } from '@/ui/Card';
import { Press } from '@/ui/Press';
import { joinParts } from '@/ui/text';
import { Colors, Deep } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { formatKathmanduDateKey, formatKathmanduDateTime, formatKathmanduTime, kathmanduTodayKey } from './schoolTime';

type KeptLineProps = { began: number; sending: boolean; onRestart: () => void };

/**
 * Says that a form came back as it was left, or that it is still being sent. It doesn't say whether the form was sent before: after a lost
 * answer nobody knows.
 */
export function KeptLine({ began, sending, onRestart }: KeptLineProps) {
  const isToday = formatKathmanduDateKey(began) === kathmanduTodayKey();
  const day = isToday ? '' : formatKathmanduDateTime(began, { month: 'long', day: 'numeric' });
  return (
    <Line apart style={{ minHeight: 44 }}>
      <Words size="sm" strong color={Deep.amber} role="status" style={{ flexShrink: 1 }}>
        {sending ? 'This is being sent' : `Kept from ${joinParts([day, formatKathmanduTime(began)], ', ')}`}
      </Words>
      {sending ? null : (
        <Press role="button" onPress={onRestart} style={{ minHeight: 44, justifyContent: 'center' }}>
          <Words size="sm" strong color={Colors.primary}>
            Begin Anew
          </Words>
        </Press>
      )}
    </Line>
  );
}
