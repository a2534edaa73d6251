// How typed marks are read.
import { toast } from '@/ui/toast';

type Amount = string | number | null | undefined;

/** The number with which a text begins, such as 7 of "7 of 10". */
export function leadingNumber(text: Amount) {
  const [number] = /^\s*[+-]?(\d+\.?\d*|\.\d+)(e[+-]?\d+)?/i.exec(String(text ?? '')) ?? [];
  return number === undefined ? undefined : Number(number);
}

/** A number that the server may have sent as a text. */
export const markOf = (value: Amount) => leadingNumber(value) ?? 0;

/** Digits and one point alone, and no zeros before a number: what a cell of the practical marks takes. */
export function cleanMark(text: string) {
  const [whole = '', ...decimals] = text.replace(/[^\d.]/g, '').split('.');
  const clean = decimals.length ? `${whole}.${decimals.join('')}` : whole;
  return clean.length > 1 && clean.startsWith('0') && !clean.startsWith('0.') ? clean.replace(/^0+/, '') || '0' : clean;
}

/** Says why a text is not taken. */
export function refuse(reason: string) {
  toast('error', reason);
  return false;
}

/** Whether a mark may be typed. What is no number yet may; else the person hears why not. */
export function isWithin(text: string, most: number, words: { above: string; below?: string }) {
  const number = leadingNumber(text) ?? 0;
  const reason = number > most ? words.above : number < 0 ? words.below : undefined;
  return reason ? refuse(reason) : true;
}
