/*
 * Shows one item of the landing page in a sheet, with its heading, badge, full text and ways to
 * close it. The parent owns whether it is open: a `payload` opens it, and `onClose` asks the
 * parent to set that back to null. A copy in state outlasts the `payload`, so the contents remain
 * while the sheet closes.
 */
import Calendar from 'lucide-react-native/icons/calendar';
import { useState } from 'react';
import { View } from 'react-native';
import { Button } from '@/ui/Button';
import { Column, Line } from '@/ui/Card';
import { IconWords } from '@/ui/IconWords';
import { Pill } from '@/ui/Pill';
import { CloseButton, Sheet } from '@/ui/Sheet';
import { ScrollView } from '@/ui/scrolling';
import { Colors, Radius, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import type { Item } from './items';
import { IconTile } from './parts';

/** All that the school says about an event, a holiday or an announcement. */
export function DetailModal({ payload, onClose }: { payload: Item | null; onClose: () => void }) {
  // While the sheet slides away, `payload` is null already, so the sheet shows the last item.
  const [item, keep] = useState(payload);
  // Setting state while rendering makes React render again at once, before anything old is shown.
  // The comparison ends that after one extra round, and the check for null protects the kept item.
  // For the payloads A, null, B the sheet holds A, A, B.
  if (payload && payload !== item) keep(payload);

  // `open` follows `payload` but the contents follow `item`, which is null until the first item
  // arrives. The text area may shrink but not grow, so a long text scrolls and leaves the button
  // under it in view.
  return (
    <Sheet
      title={item?.title ?? ''}
      titled={false}
      open={!!payload}
      onClose={onClose}
      height={0.82}
      backdrop="rgba(15, 23, 42, 0.55)"
    >
      {item ? (
        <>
          <Line gap="md" style={{ padding: Spacing.lg, paddingBottom: Spacing.md }}>
            <IconTile icon={item.icon} color={item.color} bg={item.bg} size={48} />
            <Column>
              <Words heading size="lg" bold lines={2}>
                {item.title}
              </Words>
              <Words size="sm" quiet>
                {item.date}
              </Words>
            </Column>
            <CloseButton onClose={onClose} />
          </Line>
          <Line wrap style={{ paddingHorizontal: Spacing.lg, paddingBottom: Spacing.base }}>
            <Pill small letters="uppercase" text={item.badge} colors={[item.bg, item.color]} />
            {item.kind === 'calendar' ? (
              <View
                style={{
                  paddingHorizontal: Spacing.sm,
                  paddingVertical: 3,
                  borderRadius: Radius.full,
                  backgroundColor: Colors.background,
                }}
              >
                <IconWords icon={Calendar} gap="xs" size="xs" quiet>
                  {item.date}
                </IconWords>
              </View>
            ) : null}
          </Line>
          <ScrollView
            style={{ flexGrow: 0, flexShrink: 1, borderTopWidth: 1, borderColor: Colors.border }}
            contentContainerStyle={{ gap: Spacing.sm, padding: Spacing.lg }}
          >
            <Words heading size="xs" bold quiet capitals>
              Details
            </Words>
            <Words style={{ lineHeight: 22 }}>{item.details}</Words>
          </ScrollView>
          <Button
            label="Close"
            color={item.color}
            onPress={onClose}
            style={{ marginTop: Spacing.sm, marginHorizontal: Spacing.lg }}
          />
        </>
      ) : null}
    </Sheet>
  );
}
