// Sample courses for extra learning, until the server offers courses.
export type CourseSubchapter = {
  /** Such as "1.2" for the second item of the first chapter. */
  id: string;
  /**
   * Copied into the entry when the item is kept, so a later change here doesn't reach entries that
   * are already stored.
   */
  title: string;
  /**
   * Decides what `keep` does: a "pdf" is downloaded and then offered for sharing, while of a
   * "video" only the address is stored. It also picks the icon of the row.
   */
  type: 'video' | 'pdf';
  /**
   * Free text that is shown as it stands: "15 mins" for a video, "20 pages" for a document.
   */
  duration: string;
  /** The address of the video or the PDF, or a placeholder such as "pdf_url_here" if there is none yet. */
  content: string;
};
/**
 * The chapter's `id` takes no part in the key of a kept item. Item ids must therefore be unique in
 * the whole course: two items "1.2" in different chapters of course 1 would share the entry
 * "1_1.2".
 */
export type CourseChapter = { id: string; title: string; subchapters: readonly CourseSubchapter[] };
/**
 * Has no id of its own. The key in `courses` serves as one.
 */
export type ExtraCourse = {
  title: string;
  /**
   * `Picture` draws it twice as wide as high, and an image of another shape loses its edges.
   */
  image: string;
  /**
   * Written by hand and not summed up from the items.
   */
  duration: string;
  instructor: string;
  /** One sentence for the catalogue. */
  summary: string;
  /**
   * Shown as a single text, so its paragraphs and bullets are made with line breaks, as
   * `described` does.
   */
  description: string;
  category: string;
  /**
   * A closed list: another level has to be added here before a course can use it.
   */
  level: 'Advanced' | 'Intermediate';
  /**
   * Shown in this order.
   */
  chapters: readonly CourseChapter[];
};

const video = (id: string, title: string, duration: string, content = 'video_url_here'): CourseSubchapter => ({
  id,
  title,
  type: 'video',
  duration,
  content,
});
/**
 * Without a `content` the placeholder stays. `keep` then throws before it downloads or stores
 * anything, and the person gets the error message.
 */
const pdf = (id: string, title: string, duration: string, content = 'pdf_url_here'): CourseSubchapter => ({
  id,
  title,
  type: 'pdf',
  duration,
  content,
});

/**
 * Joins three blocks with an empty line between them. With the topics "a", "b", "c" and "d", the
 * middle block is four lines from "• a" to "• d". The tuple type makes the compiler refuse more or
 * fewer than four topics.
 */
const described = (opening: string, topics: readonly [string, string, string, string], closing: string) =>
  [opening, topics.map((topic) => `• ${topic}`).join('\n'), closing].join('\n\n');

/**
 * The keys appear in the route and in the entries stored on phones. If key 1 were given to another
 * course, items kept as "1_1.1" would show as kept there. The type promises a course for any
 * string, so a key from outside has to be checked first, as `ExtraLearningDetail` does.
 */
export const courses: Readonly<Record<string, ExtraCourse>> = {
  1: {
    title: 'Advanced Mathematics',
    image: 'https://picsum.photos/seed/mathematics/800/400',
    duration: '2 hours',
    instructor: 'Dr. Anita Sharma',
    summary: 'Limits, derivatives and matrices for students who want to go further.',
    description: described(
      'This course goes beyond the school book and shows how mathematicians think about change and space.',
      [
        'Limits and continuity',
        'The rules of differentiation',
        'Matrices and determinants',
        'Vectors and their spaces',
      ],
      'You should know the algebra of Class 8. Take your time, and solve each example on paper first.',
    ),
    category: 'Mathematics',
    level: 'Advanced',
    chapters: [
      {
        id: '1',
        title: 'Introduction to Calculus',
        subchapters: [
          video('1.1', 'Limits and Continuity', '15 mins', 'https://www.w3schools.com/html/mov_bbb.mp4'),
          pdf(
            '1.2',
            'Differentiation Basics',
            '20 pages',
            'https://mozilla.github.io/pdf.js/web/compressed.tracemonkey-pldi-09.pdf',
          ),
        ],
      },
      {
        id: '2',
        title: 'Linear Algebra Fundamentals',
        subchapters: [
          video('2.1', 'Matrices and Determinants', '20 mins'),
          pdf(
            '2.2',
            'Vector Spaces',
            '15 pages',
            'https://www.w3.org/WAI/ER/tests/xhtml/testfiles/resources/pdf/dummy.pdf',
          ),
        ],
      },
    ],
  },
  2: {
    title: 'Creative Writing Workshop',
    image: 'https://picsum.photos/seed/writing/800/400',
    duration: '1.5 hours',
    instructor: 'Ms. Sarita Gurung',
    summary: 'Find your own voice and write a story that others want to read to its end.',
    description: described(
      'Everybody can tell a story. This workshop shows how to get it onto paper, and how to make it better.',
      [
        'Beginning with one strong idea',
        'Building a plot',
        'People who seem alive',
        'Reading your own text as a stranger',
      ],
      'You need nothing but a pen and a quiet half hour. Share your story with a friend when it is done.',
    ),
    category: 'Literature',
    level: 'Intermediate',
    chapters: [
      {
        id: '1',
        title: 'Story Development',
        subchapters: [video('1.1', 'Plot Structure', '25 mins'), pdf('1.2', 'Character Development', '15 pages')],
      },
    ],
  },
  3: {
    title: 'Physics Lab Experiments',
    image: 'https://picsum.photos/seed/physics/800/400',
    duration: '3 hours',
    instructor: 'Mr. Bikash Thapa',
    summary: 'Experiments with things from the kitchen that show how forces work.',
    description: described(
      'Physics is easiest to understand with your own hands. All experiments of this course are safe to do at home.',
      [
        "Newton's laws with a toy car",
        'Measuring without fine instruments',
        'Drawing what you have measured',
        'Explaining it',
      ],
      'Ask an adult before you begin, and write down what you see before you look for the reason.',
    ),
    category: 'Physics',
    level: 'Intermediate',
    chapters: [
      {
        id: '1',
        title: 'Mechanics Experiments',
        subchapters: [video('1.1', "Newton's Laws", '30 mins'), pdf('1.2', 'Lab Manual', '25 pages')],
      },
    ],
  },
};
