import { typedNumber } from '@/core/money';

export type Point = { latitude: number; longitude: number };
/** A point as its two fields show it. */
export type Written = { [Axis in keyof Point]: string };

/** The point that two texts name, exactly as typed; nothing when one of them is no number or lies off the earth. */
export function readPoint(written: Written): Point | undefined {
  const latitude = typedNumber(written.latitude) ?? Number.NaN;
  const longitude = typedNumber(written.longitude) ?? Number.NaN;
  return Math.abs(latitude) <= 90 && Math.abs(longitude) <= 180 ? { latitude, longitude } : undefined;
}

/** What was measured, to a tenth of a metre. */
export const writeMeasured = ({ latitude, longitude }: Point): Written => ({
  latitude: latitude.toFixed(6),
  longitude: longitude.toFixed(6),
});
