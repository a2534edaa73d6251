/** The teachers' green, dark enough for white words on it. */
export const GREEN = '#047857';
