import * as Location from 'expo-location';

export const mayLocate = async () => (await Location.requestForegroundPermissionsAsync()).status === 'granted';

/** The package takes any older position of the browser for the one of now. */
export const locate = () =>
  new Promise<GeolocationCoordinates>((found, failed) => {
    navigator.geolocation.getCurrentPosition(({ coords }) => found(coords), failed, {
      enableHighAccuracy: true,
      maximumAge: 0,
    });
  });
