// Learning materials: some lead out of the app, some have files, and one has nothing but its title.
import { addDays, instant } from './data.mts';
import type { Answers, Context } from './kit.mts';

/**
 * A null url marks an attachment that has a name but no file behind it, as with the cloud photos.
 */
type Attachment = { id: string; name: string; url: string | null };
/**
 * The id keeps the raw name while the url encodes it, so "Water cycle.pdf" becomes
 * files/documents/Water%20cycle.pdf. Names must differ, or their ids collide.
 */
const file = (name: string): Attachment => ({
  id: `attachment-${name}`,
  name,
  url: `files/documents/${encodeURIComponent(name)}`,
});

/**
 * Ids and dates follow array position: the first entry is material-1, dated one day before today,
 * and the fourth is material-4, ten days before. Inserting or reordering entries shifts both. The
 * defaults precede the spread so that an entry's own fields win.
 */
const materials = ({ today }: Context) =>
  [
    {
      title: 'The water cycle',
      type: 'Article',
      description: 'How the rain over Pokhara was once a part of the Bay of Bengal.',
      url: 'https://www.example.org/water-cycle',
      content: 'The sun warms the sea, and water rises as vapour.\n\nOver the hills it cools down and falls as rain.',
      attachments: [file('Water cycle.pdf'), { id: 'attachment-lost', name: 'Photos of a cloud', url: null }],
    },
    {
      title: 'Fractions in the kitchen',
      type: 'Video',
      description: 'Half a cup of rice for three people: how much is that for seven?',
      url: 'https://www.example.org/fractions',
    },
    {
      title: 'Letters to a friend in another district',
      type: 'Worksheet',
      description: 'Three examples with their openings and endings, and a page for a letter of your own.',
      attachments: [file('Letters.pdf')],
    },
    { title: 'Map of Nepal', type: 'Picture' },
  ].map((one, at) => ({
    id: `material-${at + 1}`,
    courseId: null,
    description: null,
    url: null,
    content: null,
    attachments: [],
    createdAt: instant(addDays(today, -3 * at - 1), '09:30'),
    ...one,
  }));

export const learningMaterials = (): Answers => ({
  materials: (_, context) => materials(context),
  // Rebuilds the list and searches it; an unknown id gives null, not undefined.
  material: ({ id }, context) => materials(context).find((one) => one.id === id) ?? null,
});
