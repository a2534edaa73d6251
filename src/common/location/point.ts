import { typedNumber } from '@/core/money';

export type Point = { latitude: number; longitude: number };
/** A point as the texts of its two fields. */
export type Written = { [Axis in keyof Point]: string };

/** Reads a point from the two fields. Undefined if they don't hold a possible latitude and longitude. */
export function readPoint(written: Written): Point | undefined {
  const latitude = typedNumber(written.latitude) ?? Number.NaN;
  const longitude = typedNumber(written.longitude) ?? Number.NaN;
  return Math.abs(latitude) <= 90 && Math.abs(longitude) <= 180 ? { latitude, longitude } : undefined;
}

/** Writes a measured position to a tenth of a metre. */
export const writeMeasured = ({ latitude, longitude }: Point): Written => ({
  latitude: latitude.toFixed(6),
  longitude: longitude.toFixed(6),
});
