import type { Locating } from './location';

/** The browser itself asks for the permission. The time limit of 30 seconds begins only after that. */
export const locate = (_how: Locating = {}) =>
  new Promise<GeolocationCoordinates | 'rough' | null>((found, failed) => {
    navigator.geolocation.getCurrentPosition(
      ({ coords }) => found(coords),
      (error) => {
        if (error.code === error.PERMISSION_DENIED) found(null);
        else failed(error.code === error.TIMEOUT ? new Error() : error);
      },
      { enableHighAccuracy: true, maximumAge: 0, timeout: 30_000 },
    );
  });

/** Browsers don't tell whether location is switched on: `locate` fails where it is off. */
export const locationOn = async () => true;
