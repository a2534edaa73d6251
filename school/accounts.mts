// Who may sign in, and the tokens that prove it.
import { createHmac, randomUUID } from 'node:crypto';
import { GraphQLError } from 'graphql';
import {
  bsOf,
  children,
  dayKey,
  enrol,
  guardian,
  homerooms,
  principal,
  schoolId,
  schoolName,
  staff,
  students,
  teachers,
} from './data.mts';
import type { Answers } from './kit.mts';
import { count, fine, refused } from './kit.mts';

export type Account = {
  role: string;
  login: string;
  password: string;
  name: string;
  userId: string;
  email: string;
  /** Whether the person works at the second school too. */
  elsewhere?: boolean;
};

const password = 'school123';
const student = children.find((one) => one.className === 'Class 8');
const younger = students.find((one) => one.className === 'Class 7');
const account = (role: string, login: string, name = '', userId = '', email: string | null = login) => ({
  role,
  login,
  password,
  name,
  userId,
  email: email ?? '',
});
/**
 * One account for each role, a teacher of two schools, a teacher without a class, and a student of Class 7. Administrators sign
 * in by e-mail address.
 */
export const accounts: Account[] = [
  account('Student', 'student', student?.name, student?.studentId, student?.email),
  account('Parents', 'parent', guardian.guardianName, guardian.guardianId, guardian.guardianEmail),
  account('Teacher', 'teacher', teachers[0]?.fullName, teachers[0]?.teacherId, teachers[0]?.email),
  account('Staff', 'staff', staff[0]?.fullName, staff[0]?.staffId, staff[0]?.email),
  account('Principal', 'principal', principal.fullName, principal.principalId, principal.email),
  account('Admin', 'admin@kelvra.example', 'Prakash Bista', 'admin-1'),
  account('Management', 'management', 'Indira Rana', 'management-1', 'indira@kelvra.example'),
  {
    ...account('Teacher', 'twoschools', teachers[1]?.fullName, teachers[1]?.teacherId, teachers[1]?.email),
    elsewhere: true,
  },
  account('Teacher', 'noclass', teachers[10]?.fullName, teachers[10]?.teacherId, teachers[10]?.email),
  account('Student', 'classseven', younger?.name, younger?.studentId, younger?.email),
];

const schools = [
  { schoolId, schoolName },
  { schoolId: 'himal', schoolName: 'Himal Public School' },
];

export type User = { id: string; name: string; email: string; role: string; schoolId: string; schoolName: string };
type Claims = { sub: string; school: string; use: 'access' | 'refresh' | 'any'; iat: number; exp: number; jti: string };
export type Options = {
  accessSeconds?: number;
  refreshSeconds?: number;
  now?: () => Date;
  /** How many students Class 8 A has; 40 by default. */
  classSize?: number;
  /** How many people work in the offices; 25 by default. */
  staffSize?: number;
  /** Whether teachers and staff punch in and out for each shift. By default they do so once a day. */
  shifts?: boolean;
  /**
   * Whether the school changes texts that it stores (capitals, spaces, line breaks), the order of lists, and the form of times
   * (otherwise.mts).
   */
  otherwise?: boolean;
};

const nobody = { requiresSchoolSelection: false, schools: [], user: null, access_token: null, refresh_token: null };

// The secret is fixed, so that everybody stays signed in when the development server restarts.
const SECRET = 'only for development';
const encode = (value: object) => Buffer.from(JSON.stringify(value)).toString('base64url');
const seal = (text: string) => createHmac('sha256', SECRET).update(text).digest('base64url');

export function signIn({
  accessSeconds = 15 * 60,
  refreshSeconds = 30 * 86_400,
  now = () => new Date(),
}: Options = {}) {
  const known = accounts.map((one) => ({ ...one }));
  const spent = new Set<string>();
  const seconds = () => Math.floor(now().getTime() / 1000);

  function token(sub: string, school: string, use: Claims['use']) {
    const iat = seconds();
    const exp = iat + (use === 'access' ? accessSeconds : refreshSeconds);
    const text = `${encode({ alg: 'HS256', typ: 'JWT' })}.${encode({ sub, school, use, iat, exp, jti: randomUUID() })}`;
    return `${text}.${seal(text)}`;
  }
  const tokens = (sub: string, school: string) => ({
    access_token: token(sub, school, 'access'),
    refresh_token: token(sub, school, 'refresh'),
  });

  function read(text = ''): Claims | undefined {
    const [head, body = '', mark] = text.split('.');
    return mark === seal(`${head}.${body}`) ? JSON.parse(Buffer.from(body, 'base64url').toString()) : undefined;
  }

  const userOf = (one: Account, school = schools[0]) => ({
    id: one.userId,
    name: one.name,
    email: one.email,
    role: one.role,
    organizationId: 'kelvra-group',
    branchId: 'kathmandu',
    academicYearId: `year-${bsOf(dayKey(now())).year}`,
    ...(school as (typeof schools)[number]),
  });

  /** The user of an "authorization" header; undefined if its token is missing, forged, expired or a refresh token. */
  function user(header: string | null): User | undefined {
    const claims = read(header?.replace(/^Bearer /i, ''));
    if (!claims || claims.use === 'refresh' || claims.exp <= seconds()) return undefined;
    const one = known.find((each) => each.login === claims.sub);
    return (
      one &&
      userOf(
        one,
        schools.find((each) => each.schoolId === claims.school),
      )
    );
  }

  /** Makes the answer to an operation that resets the password of one of `people`. Only that person is told the new password. */
  function reset<Person extends { phone: string | null; email: string | null }>(people: Person[], id: keyof Person) {
    return (asked: Record<string, string>, { me }: { me?: User }) => {
      const person = people.find((one) => one[id] === asked[id as string]);
      if (!person || !me) return refused('You cannot reset this password.');
      for (const one of known) if (one.userId === person[id]) one.password = randomUUID();
      return fine(`The new password was sent to ${person.phone ?? person.email}.`);
    };
  }

  const answers: Answers = {
    resetStudentPassword: reset(students, 'studentId'),
    resetStaffPassword: reset(staff, 'staffId'),
    resetPassword: reset(teachers, 'teacherId'),

    mobileLogin({ input }: { input: Record<string, string | null> }) {
      const login = input.source === 'admin' ? input.email : input.uniqueId;
      const role = input.source === 'admin' ? 'Admin' : input.source;
      const one = known.find(
        (each) => each.login === login?.trim() && each.role === role && each.password === input.password,
      );
      const choice = schools.slice(0, one?.elsewhere ? 2 : 1);
      // A build may be made for any school. An unknown id means this school.
      const isNamed = schools.some((each) => each.schoolId === input.schoolId);
      const school = isNamed ? choice.find((each) => each.schoolId === input.schoolId) : choice[0];
      if (!one || !school) throw new GraphQLError('Invalid credentials');
      if (!input.schoolId && choice.length > 1)
        return { ...nobody, requiresSchoolSelection: true, schools: choice.map((each) => ({ ...each, role })) };
      return { ...nobody, user: userOf(one, school), ...tokens(one.login, school.schoolId) };
    },

    register({ input: { email, password, name } }: { input: { email: string; password: string; name: string } }) {
      if (known.some((each) => each.login === email))
        throw new GraphQLError('This e-mail address is already registered');
      const one = { role: 'Student', login: email, password, name, userId: `user-${known.length}`, email };
      known.push(one);
      // Whoever registers becomes a student of the last class.
      const { classId = '', sectionId = '' } = homerooms.at(-1) ?? {};
      const rollNumber = String(
        1 + count(students, (each) => each.classId === classId && each.sectionId === sectionId),
      );
      const [firstName = '', ...others] = name.trim().split(/\s+/);
      const facts = {
        firstName,
        lastName: others.join(' '),
        rollNumber,
        classId,
        sectionId,
        groupIds: [],
        photoUrl: null,
      };
      enrol(one.userId, facts, { email });
      return { user: userOf(one), token: token(email, schoolId, 'any') };
    },

    /** A refresh token works once: the next one comes with the answer. */
    refreshTokens({ refreshToken }: { refreshToken: string }) {
      const claims = read(refreshToken);
      if (!claims || claims.use === 'access') throw new GraphQLError('invalid refresh token');
      if (claims.exp <= seconds()) throw new GraphQLError('refresh token expired');
      if (spent.has(claims.jti)) throw new GraphQLError('refresh token reuse detected');
      spent.add(claims.jti);
      return tokens(claims.sub, claims.school);
    },

    changePassword({ input }: { input: { oldPassword: string; newPassword: string } }, { me }: { me?: User }) {
      const one = known.find((each) => each.userId === me?.id);
      if (!one || one.password !== input.oldPassword)
        return { success: false, message: 'The current password is wrong.' };
      one.password = input.newPassword;
      return { success: true, message: 'Password changed.' };
    },
  };
  return { user, answers };
}

/** The students whose records a student or a parent may see; everybody else sees all. */
export const ownStudents = (me?: User) =>
  ({ Parents: children, Student: students.filter((one) => one.studentId === me?.id) })[me?.role ?? ''];
