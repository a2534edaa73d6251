// Makes up a value for every field that the school doesn't answer itself. It follows from the field's name and type, so it is
// always the same.
import type { GraphQLObjectType, GraphQLOutputType, GraphQLResolveInfo } from 'graphql';
import { getNamedType, getNullableType, isEnumType, isListType, isObjectType } from 'graphql';
import { addDays, bsOf, homerooms, students, subjects, teachers } from './data.mts';

type Values = Record<string | symbol, unknown>;
/** What a made-up record passes on to the records in it: the person, class or subject that it is about, and its place in its list. */
type Made = { about: Values; place: number };
/**
 * A symbol can't clash with the name of a field, and `Object.entries` skips it, so `own` never
 * copies it along with the fields.
 */
const MADE = Symbol('made');

/** Values for fields whose names say too little, by "Type.field" or by field alone. The rows of a list take one after the other. */
const samples: Record<string, unknown[]> = {
  'Assignment.title': ['Model of a volcano', 'Family tree', 'Weather diary'],
  'Book.author': ['Laxmi Prasad Devkota', 'Amar Neupane', 'Narayan Wagle'],
  'Book.title': ['Muna Madan', 'Seto Dharti', 'Palpasa Cafe'],
  'BookIssue.status': ['issued', 'returned', 'overdue'],
  'CalendarEvent.title': ['Quiz of the week', 'Parent meeting', 'Sports day'],
  'Feedback.message': ['The bus is often late.', 'Thank you for the extra lessons.', 'More fruit, please.'],
  'Feedback.status': ['open', 'working', 'closed'],
  'FeedbackCategory.name': ['Teaching', 'Transport', 'Lunch'],
  'Homework.title': ['Exercise 4.2', 'Essay: my village', 'The water cycle'],
  'LeaveNote.status': ['pending', 'approved', 'rejected'],
  'LibraryCategory.name': ['Novels', 'Science', 'History'],
  'LunchCategory.name': ['Snacks', 'Meals', 'Drinks'],
  'LunchMenuItem.name': ['Veg momo', 'Dal bhat', 'Lassi'],
  'LunchOrder.status': ['pending', 'delivered', 'cancelled'],
  'NewsItem.title': ['Snow closes the Mustang road', 'New science centre opens', 'Girls win the district final'],
  'PreviousExperience.fromyear': ['2062', '2066', '2071'],
  'PreviousExperience.position': ['Assistant teacher', 'Teacher', 'Head of department'],
  'PreviousExperience.schoolName': ['Himalaya Basic School', 'Saraswati Secondary School', 'Valley Academy'],
  'PreviousExperience.subjectTaught': ['Nepali', 'Mathematics', 'Science'],
  'PreviousExperience.toyear': ['2066', '2071', '2074'],
  'Submission.status': ['submitted'],
  'VacationHomework.title': ['Read two books', 'Interview your grandparents', 'Fifty sums'],
  'Worksheet.title': ['Fractions', 'Tenses', 'Electric circuits'],
  allergens: [['milk', 'wheat']],
  allowedLetterGrades: [['A', 'B', 'C', 'D']],
  bio: ['Has taught in Kathmandu and Pokhara, and leads the reading club.'],
  bloodGroup: ['B+', 'O+', 'A-'],
  categoryName: ['Tuition fee', 'Bus fee', 'Examination fee'],
  chargeName: ['Tuition fee', 'Bus fee', 'Examination fee'],
  city: ['Kathmandu', 'Lalitpur'],
  completedAt: [null],
  country: ['Nepal'],
  dropPoint: ['Koteshwor', 'Baneshwor', 'Chabahil'],
  emergencyContactName: ['Maya Shrestha', 'Gopal Karki'],
  emergencyRelationship: ['Sister', 'Spouse'],
  ethnicity: ['Newar', 'Chhetri', 'Tamang'],
  fileName: ['notes.pdf'],
  filePath: ['files/documents/notes.pdf'],
  fileUrl: ['files/documents/notes.pdf'],
  holidayName: [null],
  leaveType: ['Sick leave', 'Family function', 'Other'],
  parentId: [null],
  paymentHistory: [['Baisakh: Rs. 2500 paid', 'Jestha: Rs. 2500 paid']],
  paymentMethod: ['cash', 'online'],
  paymentStatus: ['paid', 'pending'],
  pinCode: ['44600', '44700'],
  pincode: ['44600', '44700'],
  pickupPoint: ['Koteshwor', 'Baneshwor', 'Chabahil'],
  price: [120, 180, 80],
  qualification: [['B.Ed.', 'M.A.']],
  reason: ['Fever', 'Wedding in the family', 'Travel'],
  routeName: ['Route 1: Koteshwor', 'Route 2: Chabahil'],
  scheduleTime: ['10:15:00'],
  scheduleType: ['EveryTime'],
  state: ['Bagmati'],
  streetAddress: ['New Baneshwor 10', 'Jawalakhel 4'],
};
const grades = ['A+', 'A', 'B+', 'B', 'C+'];
/**
 * "streetAddress" becomes "street address".
 */
const words = (name: string) => name.replace(/([a-z])([A-Z])/g, '$1 $2').toLowerCase();
/** Drops the first word of some names: "permanentStreetAddress" and "teacherStreetAddress" are made up as "streetAddress" is. */
const withoutOwner = (name: string) =>
  name.replace(/^(?:teacher|permanent|temporary)([A-Z])/, (_, first: string) => first.toLowerCase());
/**
 * The first letter is set apart before the words are split: "LunchCategory" becomes "Lunch
 * category".
 */
const sentence = (name: string) => name.charAt(0).toUpperCase() + words(name.slice(1));

/**
 * The first rule that fits wins, so the narrow ones stand before the general ones at the end.
 */
function text(type: string, name: string, place: number) {
  // The capital in "Id" matters, since "paid" is no id. The first "teacherId" is "teacher-1", and
  // the first "id" of a LunchOrder is "lunch-order-1".
  if (/^id$|Id$/.test(name))
    return `${words(name === 'id' ? type : name.slice(0, -2)).replaceAll(' ', '-')}-${place + 1}`;
  if (/url|photo|image|picture|logo|note|remarks|error/i.test(name)) return null;
  if (/grade$/i.test(name)) return grades[place % grades.length];
  // Starting at 10 keeps the ending at two digits, and so the number at one length, up to place
  // 89.
  if (/phone|contact$/i.test(name)) return `98410000${10 + place}`;
  if (/email/i.test(name)) return `person${place + 1}@kelvra.example`;
  if (/^(full|user|person)Name$/.test(name)) return teachers[place % teachers.length]?.fullName;
  if (/status/i.test(name)) return 'active';
  if (/^(name|title)$/.test(name)) return `${sentence(type)} ${place + 1}`;
  return /name|title|label|code|no$/i.test(name)
    ? `${sentence(name)} ${place + 1}`
    : `${sentence(name)} of the ${words(type)}`;
}

function number(name: string, row: number) {
  // Starts again after five rows, so that falling values stay believable in a long list:
  // percentages run from 92 down to 76 and never below.
  const place = row % 5;
  // Must stand before the rules for "point" and "mark", which would otherwise take "points" for a
  // grade average and "marked" for marks.
  if (/count$|total$|capacity|marked$|points$/i.test(name)) return 3 + place;
  if (/percent|rate|average/i.test(name)) return 92 - place * 4;
  if (/point|gpa/i.test(name)) return 3.6 - place * 0.2;
  if (/latitude/.test(name)) return 27.7172 + place / 100;
  if (/longitude/.test(name)) return 85.324 + place / 100;
  if (/amount|fee|salary|allowance|deduction|revenue|expense|balance|paid|due|remain/i.test(name))
    return 500 * (place + 3);
  // Must come before the rule for "mark", which fits this name too. The full marks of 25 and 75
  // lie above the highest marks made up below, 20 and 60.
  if (/fullMark/i.test(name)) return /practical|internal/.test(name) ? 25 : 75;
  if (/mark|obtained/i.test(name))
    return /practical|internal|attendance|project/.test(name) ? 20 - place : 60 - place * 3;
  if (/year$/i.test(name)) return 2018 + place;
  // Pages and ranks use the row itself, since they have to go on counting after the fifth row.
  return /^(page|currentPage|totalPages|rank)$/.test(name) ? row + 1 : 3 + place;
}

function moment(name: string, place: number, today: string) {
  if (/^(start|pickup)Time$/.test(name)) return '10:15 AM';
  if (/^(end|drop)Time$/.test(name)) return '04:00 PM';
  if (/birth|joining/i.test(name)) return `${(/birth/i.test(name) ? 1985 : 2015) + place}-04-12`;
  // These dates lie ahead, at 2, 5 and 8 days for the first three rows, while the dates of the
  // last line lie today or in the past.
  if (/due|end|to(Date)?$|expected/i.test(name)) return addDays(today, 2 + place * 3);
  // Names ending in "At" get a full moment, one day further back for each row. Others get a plain
  // day, two days further back each time.
  return name.endsWith('At') ? `${addDays(today, -place)}T04:30:00.000Z` : addDays(today, -place * 2);
}

function leaf(type: string, name: string, place: number, scalar: string, changed: boolean, today: string) {
  // The most exact name wins: first the field of this type, then the field in any type, then the
  // field without its owner.
  const sample = samples[`${type}.${name}`] ?? samples[name] ?? samples[withoutOwner(name)];
  // Tests the list and not the value, so a sample of null, as for "completedAt", is a real answer.
  if (sample) return sample[place % sample.length];
  // Comes after the samples, so the message of a Feedback keeps its own text.
  if (name === 'message') return changed ? 'Saved.' : null;
  // True only for the names listed here; any other flag is false.
  if (scalar === 'Boolean')
    return /^(success|visible|can[A-Z].*|is(Active|Enabled|Gradable|Visible|Public))$/.test(name);
  if (/^(Int|Float|Amount)$/.test(scalar)) return number(name, place);
  if (scalar === 'Moment') return moment(name, place, today);
  // Numeric years were answered by `number` above, so this one is for years stored as text.
  if (/year$/i.test(name)) return String(bsOf(today).year);
  return scalar === 'Json' ? null : text(type, name, place);
}

// The fields that a record takes over from the person, class or subject that it is about. "id" and "status" aren't among them,
// since they would mean something else there.
const kinds =
  /^(student|subject|teacher|class|section|group|personalInfo)[A-Z]|^(first|last|full)Name$|^rollNumber$|^generatedId$/;
/**
 * The default lets callers pass the result of a search that found nothing, which gives no fields.
 */
const own = (one: Values = {}) => Object.fromEntries(Object.entries(one).filter(([name]) => kinds.test(name)));

function record(type: GraphQLObjectType, { about, place }: Made, listed: boolean, roster: Values[]): Values {
  const [first = '', ...others] = Object.keys(type.getFields());
  // A copy, because the rows of a list share `about` and each adds its own person or subject to
  // it.
  const next = { ...about };
  for (const [kind, list] of Object.entries({
    class: homerooms,
    subject: subjects,
    teacher: teachers,
    student: roster,
  })) {
    // A type counts as being about a class, subject, teacher or student when it has that id or
    // name as a field.
    const named = [first, ...others].some((name) => name === `${kind}Id` || name === `${kind}Name`);
    // Each row of a list of students is about the next student. The marks inside such a row stay with its student.
    if (named && ((listed && first === `${kind}Id`) || !(`${kind}Id` in about)))
      Object.assign(next, own(list[place % list.length]));
  }
  // Searched after the loop, which may have just chosen the student. For other types this is
  // false, and spreading false adds nothing.
  const whole = type.name === 'Student' && students.find((one) => one.studentId === next.studentId);
  // The records inside inherit `next` but not the fields of `whole`, and share this place, so the
  // values of one row belong together.
  return { ...next, ...whole, [MADE]: { about: next, place } };
}

/** `roster`: the students whom the asked field is about; `asked`: its arguments. */
export function invent(
  parent: Values | undefined,
  info: GraphQLResolveInfo,
  roster: Values[],
  asked: Values,
  today: string,
) {
  const { fieldName: name, parentType } = info;
  // A made-up parent hands on what it is about. Otherwise the chain starts here, from the subject
  // asked for and the parent's fields, which win where both have one.
  const { about, place } = (parent?.[MADE] ?? {
    about: { ...own(subjects.find((one) => one.subjectId === asked.subjectId)), ...own(parent) },
    place: 0,
  }) as Made;
  const make = (output: GraphQLOutputType, at: number, listed = false): unknown => {
    const type = getNullableType(output);
    if (isListType(type)) {
      const inner = getNamedType(type);
      // Plain lists take their whole sample: "allergens" gives both of its entries. Without one
      // the list is empty.
      if (!isObjectType(inner)) return samples[name]?.[0] ?? [];
      const fields = Object.keys(inner.getFields());
      // A type that begins with "studentId" gets a row for each student of the roster. If it has
      // that field further on, it gets at most three and no more than there are students. Other
      // types get three.
      const most =
        fields[0] === 'studentId' ? roster.length : fields.includes('studentId') ? Math.min(3, roster.length) : 3;
      // The index becomes the place of the row, which is what makes the rows differ. Only here is
      // `listed` true, so a single record doesn't move on to the next student.
      return Array.from({ length: /files$/i.test(name) ? 1 : most }, (_, index) => make(type.ofType, index, true));
    }
    if (isObjectType(type)) return record(type, { about, place: at }, listed, roster);
    // An enum takes its first value whatever the row.
    if (isEnumType(type)) return type.getValues()[0]?.value;
    return leaf(parentType.name, name, at, getNamedType(type).name, info.operation.operation === 'mutation', today);
  };
  // Begins at the parent's place: the fields of the third row are made with place 2.
  return make(info.returnType, place);
}
