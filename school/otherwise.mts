// Some schools change what they store, such as "Sports day" to "SPORTS DAY". The app must still recognise its own messages.

/** Whether a value is an id, an address, a date or a fixed word, and no text that somebody has typed. */
const isFixed = (key: string, value: string) =>
  /(id|ids|status|role|url|urls|path|direction|map)$/i.test(key) || /^(\w+(-\w+)+$|\d{4}-)/.test(value);

/**
 * `note` remembers what was typed; `write` gives that back in capitals, with other spaces and "<br>" for line breaks. Times lose
 * their seconds.
 */
export function otherWriting() {
  const typed = new Set<string>();
  function note(value: unknown, key = '') {
    if (typeof value === 'string') {
      if (value.startsWith('{')) note(JSON.parse(value));
      else if (!isFixed(key, value)) typed.add(value.trim());
    } else if (Array.isArray(value)) for (const part of value) note(part, key);
    else for (const [name, part] of Object.entries(value ?? {})) note(part, name);
  }
  const write = (text: string) =>
    typed.has(text.trim())
      ? ` ${text.trim().toUpperCase().replaceAll(' ', '  ').replaceAll('\n', '<br>')}`
      : text.replace(/^(\d{4}-\d\d-\d\dT\d\d:\d\d):\d\d(?:\.\d+)?Z$/, '$1Z');
  return { note, write };
}
