// The texts of the lists in the "Learn" tab.

export const vocabulary = [
  { word: 'Ephemeral', meaning: 'Lasting for a very short time' },
  { word: 'Ubiquitous', meaning: 'Found everywhere at once' },
  { word: 'Serendipity', meaning: 'Finding something good without looking for it' },
  { word: 'Meticulous', meaning: 'Very careful about every small detail' },
  { word: 'Resilient', meaning: 'Able to recover quickly from difficulties' },
  { word: 'Candid', meaning: 'Honest and open in what one says' },
  { word: 'Tenacious', meaning: 'Holding on and not giving up' },
  { word: 'Lucid', meaning: 'Clear and easy to understand' },
  { word: 'Benevolent', meaning: 'Kind and wishing others well' },
  { word: 'Pragmatic', meaning: 'Looking for what works rather than for what sounds good' },
];

/**
 * `LanguageScreen` draws one line for each entry of `translations`, in the order written here, and
 * shows the key itself as the label, as in "Nepali: नमस्ते". A language added to one phrase
 * appears only on that card. The nested object needs this drawing of its own, because the plain
 * one would hand the object to React as text.
 */
export const phrases = [
  { phrase: 'Hello', translations: { Nepali: 'नमस्ते', Chinese: '你好' } },
  { phrase: 'Good morning', translations: { Nepali: 'शुभ प्रभात', Chinese: '早上好' } },
  { phrase: 'How are you?', translations: { Nepali: 'तपाईंलाई कस्तो छ?', Chinese: '你好吗？' } },
  { phrase: 'Thank you', translations: { Nepali: 'धन्यवाद', Chinese: '谢谢' } },
  { phrase: 'See you again', translations: { Nepali: 'फेरि भेटौंला', Chinese: '再见' } },
];

/**
 * The question is the heading and the answer stands openly below it on the same card. In the first
 * puzzle the numbers are 1×2, 2×3, 3×4, 4×5 and 5×6, so 6×7 = 42 confirms the answer that the
 * growing steps give.
 */
export const puzzles = [
  { question: 'What comes next: 2, 6, 12, 20, 30, …?', answer: '42: the steps grow by two, and after 10 comes 12.' },
  { question: 'Bird is to nest as bee is to …?', answer: 'Hive' },
  { question: 'Which letter comes next: A, C, F, J, …?', answer: 'O: one, two, three and four letters lie between.' },
  { question: 'Which word do the letters of "LISTEN" make when they are mixed?', answer: 'SILENT' },
  { question: 'What gets wetter the more it dries?', answer: 'A towel' },
];

/**
 * The whole term, with its short form in brackets, becomes the heading and the key of the card, so
 * two entries must not have the same term.
 */
export const artificialIntelligence = [
  {
    term: 'Artificial Intelligence (AI)',
    definition: 'Programs that do what otherwise needs human thinking, such as understanding a text.',
  },
  {
    term: 'Machine Learning (ML)',
    definition: 'A way to make programs that find rules in many examples instead of being told the rules.',
  },
  {
    term: 'Neural Network',
    definition: 'Many small sums that are tied together in layers, a little like the cells of a brain.',
  },
  {
    term: 'Natural Language Processing (NLP)',
    definition: 'The work with language as people speak and write it, such as translating.',
  },
  { term: 'Training Data', definition: 'The examples from which a program learns, with all the mistakes in them.' },
];

/**
 * `SkillList` goes by the order of the fields and not by their names: the first is the heading,
 * and each further one becomes a quiet line. A third field would therefore appear on the screen
 * without any other change.
 */
export const programming = [
  { concept: 'Variable', description: 'A name for a value, so that a program can use and change it later.' },
  { concept: 'Function', description: 'Some steps under one name that can be run again and again.' },
  { concept: 'Loop', description: 'A part of a program that repeats until it has done its work.' },
  { concept: 'Condition', description: 'A question with yes or no as its answer, which decides what runs next.' },
  { concept: 'Algorithm', description: 'Exact steps that lead to the solution of a problem, as in a recipe.' },
];

/**
 * `skill` has to stay in front of `description`. If they changed places, the description would
 * become the heading and the skill the quiet line below it.
 */
export const softSkills = [
  { skill: 'Communication', description: 'Saying clearly what you mean, and listening to what others mean.' },
  { skill: 'Teamwork', description: 'Reaching together what nobody would reach alone.' },
  { skill: 'Time Management', description: 'Doing first what matters most, and leaving time for rest.' },
  { skill: 'Problem Solving', description: 'Cutting a large problem into small ones and trying one after the other.' },
  { skill: 'Empathy', description: 'Noticing how others feel, and taking it seriously.' },
];

/**
 * The plain drawing uses the text of each line as its key, so if a row gets more fields, no two of
 * those below the heading may hold the same text.
 */
export const robotics = [
  { concept: 'Sensor', description: 'A part that tells a robot about the world, such as how far away a wall is.' },
  { concept: 'Actuator', description: 'A part that moves something, such as a motor in a wheel.' },
  { concept: 'Controller', description: 'The small computer that reads the sensors and decides what moves.' },
  { concept: 'Feedback', description: 'Measuring what a movement has done, and correcting the next one.' },
  { concept: 'Degrees of Freedom', description: 'In how many different ways the parts of a robot can move.' },
];

/**
 * Here the order matters only for `title`, which must come first to be the heading. `SeedScreen`
 * takes `author` and `summary` by name and puts "by" before the author, so the name stands here
 * without it. A further field would stay unseen until `SeedScreen` draws it, unlike in the lists
 * with plain lines.
 */
export const books = [
  {
    title: 'A Brief History of Time',
    author: 'Stephen Hawking',
    summary: 'Where the universe comes from and what time is, told without formulas.',
  },
  {
    title: 'Sapiens',
    author: 'Yuval Noah Harari',
    summary: 'How one kind of ape came to farms, money and cities.',
  },
  {
    title: 'I Am Malala',
    author: 'Malala Yousafzai',
    summary: 'A girl stands up for the right to go to school, and lives to tell it.',
  },
  {
    title: 'Atomic Habits',
    author: 'James Clear',
    summary: 'Why very small changes, made every day, lead further than great plans.',
  },
  {
    title: 'Silent Spring',
    author: 'Rachel Carson',
    summary: 'How poisons against insects silenced the birds, and how people began to protect nature.',
  },
];
