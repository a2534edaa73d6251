// How other schools write down what they get. The app must recognise it all the same.

/** What the app finds things by, and never a text that somebody has typed. */
const isName = (key: string, value: string) =>
  /(id|ids|status|role|url|urls|path|direction|map)$/i.test(key) || /^(\w+(-\w+)+$|\d{4}-)/.test(value);

/** Gives back what people have typed in capitals, with other blanks and "<br>" for line breaks, and times without seconds. */
export function otherWriting() {
  const typed = new Set<string>();
  function note(value: unknown, key = '') {
    if (typeof value === 'string') {
      if (value.startsWith('{')) note(JSON.parse(value));
      else if (!isName(key, value)) typed.add(value.trim());
    } else if (Array.isArray(value)) for (const part of value) note(part, key);
    else for (const [name, part] of Object.entries(value ?? {})) note(part, name);
  }
  const write = (text: string) =>
    typed.has(text.trim())
      ? ` ${text.trim().toUpperCase().replaceAll(' ', '  ').replaceAll('\n', '<br>')}`
      : text.replace(/^(\d{4}-\d\d-\d\dT\d\d:\d\d):\d\d(?:\.\d+)?Z$/, '$1Z');
  return { note, write };
}
