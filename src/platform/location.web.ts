import type { Locating } from './location';

/** The browser asks for the permission itself, and its clock starts after that. */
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

/** A browser only tells by failing. */
export const locationOn = async () => true;
