import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { MAP_ATTRIBUTION, MAP_TILES } from '@/core/config';
import { Waiting } from '@/data/ask';
import { appVersion } from '@/platform/device';
import { FailureLine } from '@/ui/ErrorScreen';
import { Colors, Radius } from '@/ui/tokens';
import type { Point } from './point';

type PinMapProps = { point: Point; onMove: (point: Point) => void };

/** Loads `HomeMap`, which is a file of its own in browsers, and offers another try when that failed. */
export function PinMap({ point, onMove }: PinMapProps) {
  const [HomeMap, setHomeMap] = useState<typeof import('./HomeMap').default | 'lost'>();
  const load = () =>
    import('./HomeMap').then(
      (file) => setHomeMap(() => file.default),
      () => setHomeMap('lost'),
    );
  useEffect(() => void load(), []);
  if (HomeMap === 'lost') return <FailureLine text="The map could not be loaded." onRetry={load} />;
  return (
    <View style={{ height: 330, overflow: 'hidden', borderRadius: Radius.lg, backgroundColor: Colors.surfaceAlt }}>
      {HomeMap ? (
        <HomeMap
          {...point}
          onMove={async (latitude, longitude) => onMove({ latitude, longitude })}
          tiles={MAP_TILES}
          attribution={MAP_ATTRIBUTION}
          dom={WEB_VIEW}
        />
      ) : (
        <Waiting />
      )}
    </View>
  );
}

const WEB_VIEW = {
  useExpoDOMWebView: false,
  // The tile service wants to know which app asks.
  userAgent: `KelvraSchool/${appVersion ?? '1.0.0'}`,
  // Dragging the pin must not scroll the sheet around the map.
  nestedScrollEnabled: true,
  scrollEnabled: false,
  setBuiltInZoomControls: false,
};
