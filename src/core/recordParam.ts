import { useLocalSearchParams } from 'expo-router';
import { useMemo } from 'react';
import { loadRecord, storeRecord } from '@/platform/records';
import { parseStoredValue } from './storage';

/**
 * Hands a record to the next screen: `openRoute('/(parentScreen)/visit/[id]', { id, visit: recordParam(visit) })`. Call it when a row is
 * pressed and not when it is drawn, since browsers store the record. The router decodes parameters twice, so "%" is written as "\u0025".
 */
export const recordParam = (record: object) =>
  storeRecord(JSON.stringify(record).replace(/%/g, '\\u0025')) as string & { handedOver: true };

/**
 * The record that the screen before has handed over by `recordParam`. Undefined when it is gone or can't be read, or when the address holds
 * a different id from the record's: then somebody has changed the address to see another record.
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
