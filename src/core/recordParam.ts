import { useLocalSearchParams } from 'expo-router';
import { useMemo } from 'react';
import { handOver, takeOver } from '@/platform/records';
import { parseStoredValue } from './storage';

/**
 * Hands a record to the next screen: `router.push({ pathname, params: { student: recordParam(student) } })`. To be called by the
 * press, not for every row. The router decodes a parameter once too often, so nothing in it may look encoded.
 */
export const recordParam = (record: object) => handOver(JSON.stringify(record).replace(/%/g, '\\u0025'));

/** What the screen before has handed over; nothing when it can't be read, or no longer is there. */
export function useRecordParam<Data extends object>(name: string): Data | undefined {
  const parameter = useLocalSearchParams()[name];
  return useMemo(() => {
    const record = typeof parameter === 'string' ? parseStoredValue<Data>(takeOver(parameter)) : null;
    return record && typeof record === 'object' ? record : undefined;
  }, [parameter]);
}
