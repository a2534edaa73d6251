import { useLocalSearchParams } from 'expo-router';
import { useMemo } from 'react';
import { loadRecord, storeRecord } from '@/platform/records';
import { parseStoredValue } from './storage';

/**
 * Hands a record to the next screen: `openRoute('/(parentScreen)/visit/[id]', { id, visit: recordParam(visit) })`. To be called by
 * the press, not for every row. The router decodes a parameter once too often, so nothing in it may look encoded.
 */
export const recordParam = (record: object) =>
  storeRecord(JSON.stringify(record).replace(/%/g, '\\u0025')) as string & { handedOver: true };

/**
 * What the screen before has handed over; nothing when it can't be read, or no longer is there. Whoever has changed an id in the
 * address means another one than the record that bears this id.
 */
export function useRecordParam<Data extends object>(name: string): Data | undefined {
  const { [name]: parameter, ...others } = useLocalSearchParams();
  const record = useMemo(() => {
    const read = typeof parameter === 'string' ? parseStoredValue<Data>(loadRecord(parameter)) : null;
    return read && typeof read === 'object' ? read : undefined;
  }, [parameter]);
  const isMeant = Object.entries(record ?? {}).every(
    ([key, value]) => !/^id$|Id$/.test(key) || (others[key] ?? value) === value,
  );
  return isMeant ? record : undefined;
}
