import ExternalLink from 'lucide-react-native/icons/external-link';
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { openMap } from '@/core/links';
import { Button } from '@/ui/Button';
import { Words } from '@/ui/Words';

export type Home = { latitude?: unknown; longitude?: unknown };

/** Latitude and longitude of a home, or undefined when one is missing. 0 is a valid number. */
export const placeOf = ({ latitude, longitude }: Home) =>
  typeof latitude === 'number' && typeof longitude === 'number' ? ([latitude, longitude] as const) : undefined;

type HomePlaceProps = {
  home: Home;
  /** Shown above the position of a home that is known. */
  title?: string;
  /** Shown below "Location not recorded". */
  hint?: string;
  /** The button that changes the home. */
  children?: ReactNode;
};

/** Where a student lives, with a button that opens the place on a map. */
export function HomePlace({ home, title, hint, children }: HomePlaceProps) {
  const place = placeOf(home);
  const heading = place ? title : 'Location not recorded';
  const text = place ? place.map((number) => number.toFixed(6)).join(', ') : hint;
  return (
    <View style={{ gap: 8 }}>
      {heading ? <Words strong>{heading}</Words> : null}
      {text ? <Words quiet>{text}</Words> : null}
      {children}
      {place ? (
        <Button label="Open in Google Maps" icon={ExternalLink} look="plain" onPress={() => openMap(...place)} />
      ) : null}
    </View>
  );
}
