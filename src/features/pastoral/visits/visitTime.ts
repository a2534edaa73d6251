// The time of a visit as it is typed: the device's own, such as "2024-07-17T14:05".

const two = (number: number) => String(number).padStart(2, '0');

export const writeVisitTime = (moment: Date) =>
  `${moment.getFullYear()}-${two(moment.getMonth() + 1)}-${two(moment.getDate())}T${two(moment.getHours())}:${two(moment.getMinutes())}`;

/** Nothing unless it is a time of a day that exists. The platform would read a lone day as midnight in Greenwich. */
export function readVisitTime(text: string) {
  const parts = /^(\d{4})-(\d\d?)-(\d\d?)[T ]+(\d\d?):(\d\d)(?::(\d\d))?$/i.exec(text.trim());
  if (!parts) return null;
  const [year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0] = parts
    .slice(1)
    .map((part) => Number(part ?? 0));
  const moment = new Date(year, month - 1, day, hour, minute, second);
  const isSame = moment.getMonth() === month - 1 && moment.getDate() === day && hour < 24 && minute < 60 && second < 60;
  return isSame ? moment : null;
}
