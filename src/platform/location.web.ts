/** The browser asks for the permission itself. */
export const locate = (_rough = false) =>
  new Promise<GeolocationCoordinates | 'rough' | null>((found, failed) => {
    navigator.geolocation.getCurrentPosition(
      ({ coords }) => found(coords),
      (error) => (error.code === error.PERMISSION_DENIED ? found(null) : failed(error)),
      { enableHighAccuracy: true, maximumAge: 0 },
    );
  });

/** A browser only tells by failing. */
export const locationOn = async () => true;
