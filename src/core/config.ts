import Constants from 'expo-constants';
import { inBrowser } from '@/platform/browser';

type Build = { env?: string; apiUrl?: string; restApiUrl?: string; host?: string };

const PRODUCTION = 'https://api.kelvra-school.example';
const LOCAL = 'http://localhost:5000';
const EMULATOR = '10.0.2.2';

/** The addresses of the GraphQL endpoint and of the REST services, from what the build was given. */
export function resolveAddresses({ env, apiUrl, restApiUrl, host }: Build, browser = false) {
  const name = env || 'development';
  const server = name === 'production' || name === 'staging' ? PRODUCTION : LOCAL;
  const given = apiUrl && restApiUrl;
  const machine = host?.split(':')[0];
  const near = (address: string) => {
    // "/graphql" means the server that the page comes from, or on a phone the one that the development build comes from.
    if (address.startsWith('/')) return browser || !host ? address : `http://${host}${address}`;
    if (name !== 'development' || browser) return address;
    return address.replace('localhost', machine && machine !== 'localhost' ? machine : EMULATOR);
  };
  return {
    GRAPHQL_URL: near(given ? apiUrl : `${server}/graphql`),
    API_URL: near(given ? restApiUrl : server).replace(/\/$/, ''),
  };
}

// Expo replaces these variables when it builds the app, and only where their full names are written.
export const { GRAPHQL_URL, API_URL } = resolveAddresses(
  {
    env: process.env.EXPO_PUBLIC_APP_ENV,
    apiUrl: process.env.EXPO_PUBLIC_API_URL,
    restApiUrl: process.env.EXPO_PUBLIC_REST_API_URL,
    host: Constants.expoConfig?.hostUri,
  },
  inBrowser,
);

/** If the app is built for a single school, the id of that school. Its public page shows, and every login is for it. */
export const LANDING_SCHOOL_ID = process.env.EXPO_PUBLIC_LANDING_SCHOOL_ID ?? '';
export const DISPLAY_LANDING = process.env.EXPO_PUBLIC_DISPLAY_LANDING === 'true';

/** The address of the pictures that make up a map, and the credit that stands on the map. */
export const MAP_TILES = process.env.EXPO_PUBLIC_MAP_TILES || 'https://tile.openstreetmap.org/{z}/{x}/{y}.png';
export const MAP_ATTRIBUTION =
  process.env.EXPO_PUBLIC_MAP_ATTRIBUTION ||
  '© <a href="https://www.openstreetmap.org/copyright" target="_blank">OpenStreetMap</a> contributors';
