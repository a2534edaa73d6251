/*
 * Starts a server and questions it over HTTP to check sign-in, tokens, roles and how one person's
 * changes show to others. ask() sends a document and returns the parsed answer, signIn() builds on
 * it, and one access token per role is fetched before the first test and shared by the rest. The
 * server takes its time from the clock variable, which a test can move. Apart from one test with a
 * server of its own, they all use the same server and its data, so what one test saves is there
 * for the next, and their order matters.
 */
import assert from 'node:assert/strict';
import { readdirSync, readFileSync } from 'node:fs';
import { after, test } from 'node:test';
import type { GraphQLInputType, OperationDefinitionNode } from 'graphql';
import {
  buildSchema,
  getNullableType,
  isEnumType,
  isInputObjectType,
  isListType,
  parse,
  print,
  typeFromAST,
} from 'graphql';
import { students } from './data.mts';
import { accounts, serve } from './server.mts';

/**
 * Read relative to the working directory, like the sources further down, so the tests have to be
 * started from the folder that holds src.
 */
const schema = buildSchema(readFileSync('src/api/schema.graphql', 'utf8'));
let clock = Date.now();
/**
 * The function reads clock at each call, so a test that changes the variable moves the server's
 * time too.
 */
const { url, stop } = await serve('.', { now: () => new Date(clock) });
after(stop);

/**
 * Without a token the header is a bare "Bearer ", and extra headers come last so that they can
 * replace the usual ones. The HTTP status is not looked at: refusals are read from the errors in
 * the JSON.
 */
async function ask(query: string, variables: object = {}, token = '', headers = {}, school = url) {
  const body = JSON.stringify({ query, variables });
  const sent = { 'content-type': 'application/json', authorization: `Bearer ${token}`, ...headers };
  const answer = await fetch(`${school}/graphql`, { method: 'POST', headers: sent, body });
  // biome-ignore lint/suspicious/noExplicitAny: the answers are looked at field by field.
  return (await answer.json()) as { data?: any; errors?: { message: string; extensions?: { code?: string } }[] };
}
const LOGIN = `mutation ($input: MobileLoginInput!) {
  mobileLogin(input: $input) { requiresSchoolSelection schools { schoolId } user { id role schoolId } access_token refresh_token }
}`;
/**
 * By default this uses the first account of the role. An Admin gives an email and the others a
 * uniqueId; more is spread last, so it can replace the password or add a schoolId. The tests
 * expect null for a refused sign-in, not an exception.
 */
async function signIn(role: string, login = accounts.find((one) => one.role === role)?.login, more = {}, school = url) {
  const admin = role === 'Admin';
  const input = {
    [admin ? 'email' : 'uniqueId']: login,
    source: admin ? 'admin' : role,
    password: 'school123',
    ...more,
  };
  return (await ask(LOGIN, { input }, '', {}, school)).data?.mobileLogin;
}
const tokens = Object.fromEntries(
  await Promise.all(
    [...new Set(accounts.map((one) => one.role))].map(async (role) => [role, (await signIn(role)).access_token]),
  ),
);

test('every document of the app is answered without an error', async () => {
  // An example for each kind of id.
  const words: Record<string, string> = {
    studentId: 'student-8-a-1',
    classId: 'class-8',
    sectionId: 'section-A',
    subjectId: 'subject-1',
    examId: 'exam-2083-1',
    academicYearId: 'year-2083',
    teacherId: 'teacher-1',
    toTeacherId: 'teacher-2',
    password: 'school123',
    input: '[]',
    id: 'material-1',
  };
  const numbers: Record<string, number> = { nepaliYear: 2083, nepaliMonth: 9 };
  // Builds a value for an input type, going down into lists and input objects with the name of the
  // field. Optional fields are filled too, because getNullableType() takes off the non-null mark.
  // A classId of type [String!]! is first a list, then a string, and gives ['class-8'].
  function make(name: string, type: GraphQLInputType): unknown {
    const inner = getNullableType(type);
    if (isListType(inner)) return [make(name, inner.ofType)];
    if (isEnumType(inner)) return inner.getValues()[0]?.value;
    if (isInputObjectType(inner))
      return Object.fromEntries(
        Object.values(inner.getFields()).map((field) => [field.name, make(field.name, field.type)]),
      );
    if (inner.name === 'Boolean') return true;
    if (/Int|Float/.test(inner.name)) return numbers[name] ?? 1;
    // A known name wins; then a name that contains "date" or ends in "at" gets the day of the
    // clock, and other text stays empty. So startDate becomes a day and title an empty string.
    return words[name] ?? (/date|at$/i.test(name) ? new Date(clock).toISOString().slice(0, 10) : '');
  }
  const failures: string[] = [];
  let asked = 0;
  // Collects the text of each graphql() call in the sources, leaving out declarations and tests.
  // The pattern ends at the next backtick, so it expects a document to be one plain template.
  const texts = (readdirSync('src', { recursive: true }) as string[])
    .filter((file) => /\.tsx?$/.test(file) && !/\.(d|test)\.tsx?$/.test(file))
    .flatMap((file) =>
      [...readFileSync(`src/${file}`, 'utf8').matchAll(/graphql\(\s*`([^`]*)`/g)].map(([, text = '']) => ({
        file,
        text,
      })),
    );
  // The space after the name keeps a fragment from being mistaken for one whose name merely begins
  // the same. Without a match the result is empty text, which adds nothing to the request.
  const fragment = (name?: string) => texts.find(({ text }) => text.trim().startsWith(`fragment ${name} `))?.text ?? '';
  for (const { file, text } of texts) {
    if (text.trim().startsWith('fragment')) continue;
    // The path decides who asks, and the order counts: a path with both "parent" and "teacher" is
    // asked as Parents. Shared queries go to a Student, while shared mutations and the remaining
    // files go to the Principal.
    const role = /parent/.test(file)
      ? 'Parents'
      : /teacher/.test(file)
        ? 'Teacher'
        : /shared/.test(file) && !text.trim().startsWith('mutation')
          ? 'Student'
          : 'Principal';
    for (const one of parse(text).definitions as OperationDefinitionNode[]) {
      const root = one.selectionSet.selections[0];
      // Signing in, passwords and punches have tests of their own.
      if (
        root?.kind !== 'Field' ||
        /^(mobileLogin|refreshTokens|reset.*Password|s.*Check(In|Out))$/.test(root.name.value)
      )
        continue;
      const variables = (one.variableDefinitions ?? []).map(({ variable, type }) => {
        const known = typeFromAST(schema, type as never) as GraphQLInputType | undefined;
        assert(known, `${file} declares ${print(type)}, which the schema lacks`);
        return [variable.name.value, make(variable.name.value, known)];
      });
      // An operation that spreads a fragment needs its definition in the same request, so the one
      // behind the first spread is added from whichever file has it.
      const { data, errors } = await ask(
        text + fragment(/\.\.\.(\w+)/.exec(text)?.[1]).replace('@_unmask', ''),
        Object.fromEntries(variables),
        tokens[role],
      );
      asked++;
      // Null and undefined count as no answer, while false, 0 and empty text pass. Failures are
      // gathered so that one run names all the documents that fail.
      if (errors || data?.[root.name.value] == null)
        failures.push(`${file} ${root.name.value}: ${errors?.[0]?.message ?? 'no answer'}`);
    }
  }
  // Guards the search itself: if the pattern or the folder stopped matching, the list of failures
  // would be empty and the test would pass without having asked anything.
  assert(asked > 180, `only ${asked} documents found`);
  assert.deepEqual(failures, []);
});

test('only the right name, role and password sign in', async () => {
  for (const one of accounts.slice(0, 7)) {
    const { user } = await signIn(one.role, one.login);
    assert.deepEqual([user.id, user.role], [one.userId, one.role]);
  }
  assert.equal(await signIn('Teacher', 'teacher', { password: 'wrong' }), null);
  assert.equal(await signIn('Teacher', 'student'), null);
  assert.equal(await signIn('Student', 'nobody'), null);
  assert.equal(await signIn('Student', 'student', { schoolId: 'himal' }), null);

  const choice = await signIn('Teacher', 'twoschools');
  assert.deepEqual([choice.requiresSchoolSelection, choice.user, choice.access_token], [true, null, null]);
  // Takes the second school, so that a server which simply used the first would not pass.
  const { schoolId } = choice.schools[1];
  assert.equal((await signIn('Teacher', 'twoschools', { schoolId })).user.schoolId, schoolId);
});

test('a request needs a valid access token, and a refresh token works once', async () => {
  const REFRESH = 'mutation ($token: String!) { refreshTokens(refreshToken: $token) { access_token refresh_token } }';
  const refused = async (token: string) =>
    (await ask('{ classrooms { classId } }', {}, token)).errors?.[0]?.extensions?.code;
  const first = await signIn('Student');
  assert.equal(await refused(first.access_token), undefined);
  // No token, text that is no token, a refresh token in place of an access token, and a genuine
  // one with a letter added: the answer has to be the same for all four.
  for (const token of ['', 'a.b.c', first.refresh_token, `${first.access_token}x`])
    assert.equal(await refused(token), 'UNAUTHENTICATED');

  // The token was issued at the former value of clock, so this is exactly 15 minutes later, which
  // already counts as expired. The refresh token has to outlive it for the next step.
  clock += 15 * 60_000;
  assert.equal(await refused(first.access_token), 'UNAUTHENTICATED');
  const second = (await ask(REFRESH, { token: first.refresh_token })).data.refreshTokens;
  assert.equal(await refused(second.access_token), undefined);
  const refresh = async (token: string) => (await ask(REFRESH, { token })).errors?.[0]?.message;
  assert.equal(await refresh(first.refresh_token), 'refresh token reuse detected');
  assert.equal(await refresh(second.access_token), 'invalid refresh token');
  // The thirty days count from the refresh above, when the second token was issued, so it is
  // exactly that old now.
  clock += 30 * 86_400_000;
  assert.equal(await refresh(second.refresh_token), 'refresh token expired');
  // The shared tokens were issued at the start and would be expired a month later, so the time
  // goes back before the next test.
  clock = Date.now();
});

test('students see only themselves, and parents only their children', async () => {
  const CHILDREN = '{ getStudentDetailsByParent { data { studentId } } }';
  const MONTH = `query ($studentId: String!) {
    getAttendanceByNepaliMonthForParents(studentId: $studentId, nepaliYear: 2083, nepaliMonth: 9) { data { studentId } }
  }`;
  const children: { studentId: string }[] = (await ask(CHILDREN, {}, tokens.Parents)).data.getStudentDetailsByParent
    .data;
  assert.equal(children.length, 3);
  for (const child of children)
    assert.equal(
      (await ask(MONTH, child, tokens.Parents)).data.getAttendanceByNepaliMonthForParents.data.studentId,
      child.studentId,
    );
  const stranger = { studentId: 'student-7-a-3' };
  for (const role of ['Parents', 'Student'])
    assert.equal((await ask(MONTH, stranger, tokens[role])).errors?.[0]?.extensions?.code, 'FORBIDDEN');
  // The same question from the Principal succeeds, which shows that the refusals above concern who
  // asks and not the record.
  assert.equal((await ask(MONTH, stranger, tokens.Principal)).errors, undefined);
});

test('attendance and notices that one role saves are read by the others', async () => {
  // The Swedish locale writes a date as year-month-day. The zone matters because Nepal is 5:45
  // ahead of UTC: at 20:00 UTC it is already 01:45 of the next day there.
  const today = new Date(clock).toLocaleDateString('sv-SE', { timeZone: 'Asia/Kathmandu' });
  const SAVE = 'mutation ($input: String!) { createBulkAttendance(input: $input) { successCount failedCount } }';
  const TODAY = '{ getTodayAttendanceForAllChildren { data { studentId status } } }';
  const marks = ['student-8-a-1', 'student-7-a-3'].map((studentId) => ({ studentId, date: today, status: 'l' }));
  const saved = await ask(SAVE, { input: JSON.stringify(marks) }, tokens.Teacher);
  // One mark fails without spoiling the other. The parent's reading below shows that the mark of
  // the class 8 student is the one that was kept.
  assert.deepEqual(saved.data.createBulkAttendance, { successCount: 1, failedCount: 1 });
  const child = async () =>
    (await ask(TODAY, {}, tokens.Parents)).data.getTodayAttendanceForAllChildren.data.find(
      (one: { studentId: string }) => one.studentId === 'student-8-a-1',
    ).status;
  assert.equal(await child(), 'late');
  await ask(
    'mutation ($date: String!) { deleteDayAttendanceForTeacher(date: $date) { success } }',
    { date: today },
    tokens.Teacher,
  );
  assert.equal(await child(), '');

  const SEND = 'mutation ($input: CreateNoticeInput!) { createNotice(createNoticeInput: $input) { success } }';
  const notice = {
    title: 'For parents',
    description: 'x',
    category: 'General',
    priority: 'low',
    targetAudience: ['Parents'],
    startDate: today,
  };
  await ask(SEND, { input: notice }, tokens.Principal);
  const titles = async (role: string) =>
    (
      await ask('{ getStudentNotification(page: 1, limit: 50) { data { title } } }', {}, tokens[role])
    ).data.getStudentNotification.data.map((one: { title: string }) => one.title);
  assert.equal((await titles('Parents'))[0], 'For parents');
  assert(!(await titles('Student')).includes('For parents'));
});

test('a former year has its own attendance', async () => {
  const YEAR = '{ getAttendanceDetailsStudentWise { data { academicYear attendance { date } } } }';
  const years = (
    await ask('{ getAcademicYears { data { academicYearId academicYear startDateAD isCurrent } } }', {}, tokens.Student)
  ).data.getAcademicYears.data;
  assert.deepEqual(
    years.map((one: { isCurrent: boolean }) => one.isCurrent),
    [true, false, false],
  );
  const { data } = (await ask(YEAR, {}, tokens.Student, { 'x-academic-year-id': years[1].academicYearId })).data
    .getAttendanceDetailsStudentWise;
  assert.equal(data.academicYear, years[1].academicYear);
  assert(data.attendance.length > 200);
  // Years come newest first, so the start of years[0] ends the former year and is itself excluded.
  // Dates are compared as text, and the last argument makes a failure name the day.
  for (const { date } of data.attendance) assert(date >= years[1].startDateAD && date < years[0].startDateAD, date);
});

test('the home of the principal counts what the lists hold', async () => {
  const now = new Date('2027-01-05T08:00:00Z');
  // A server with a fixed time, so that the rates do not depend on the day of the run: 08:00 UTC
  // is 13:45 in Nepal, on a Tuesday. Within this test, url and stop hide the shared ones.
  const { url, stop } = await serve('.', { now: () => now });
  const principal = (await signIn('Principal', undefined, {}, url)).access_token;
  const COUNTS = `{
    home: getPrincipalDashboardSummary { todayStudentAttendanceRate todayTeacherAttendanceRate pendingLeaveRequests }
    day: getPrincipalDaybookSummary(date: "2027-01-05") {
      studentAttendance { total present }
      teacherAttendance { total present }
    }
    leave: leaveNoteData(page: 1, limit: 1, status: "pending") { total }
  }`;
  const { home, day, leave } = (await ask(COUNTS, {}, principal, {}, url)).data;
  const clerk = (await signIn('Staff', undefined, {}, url)).access_token;
  const seen = await ask('{ getPrincipalDashboardSummary { pendingLeaveRequests } }', {}, clerk, {}, url);
  // Stopped before the first assertion, so that a failing one does not leave this server running.
  stop();
  assert.equal(seen.data.getPrincipalDashboardSummary?.pendingLeaveRequests, leave.total);
  // A percentage with one decimal: 37 of 40 gives 1000 * 37 / 40 = 925, and a tenth of that is
  // 92.5.
  const share = ({ total, present }: { total: number; present: number }) => Math.round((1000 * present) / total) / 10;
  // Keeps the comparison from passing on empty data: with nobody present the share is 0, and with
  // nobody listed it is NaN, which is not above 50 either.
  assert(share(day.studentAttendance) > 50);
  assert.deepEqual(home, {
    todayStudentAttendanceRate: share(day.studentAttendance),
    todayTeacherAttendanceRate: share(day.teacherAttendance),
    pendingLeaveRequests: leave.total,
  });
});

test('somebody who registers becomes a student, and an unknown school in a sign-in means this one', async () => {
  const REGISTER = 'mutation ($input: RegisterInput!) { register(input: $input) { token user { id } } }';
  const input = { name: 'Asmita Rai', email: 'asmita@school.example', password: 'secret' };
  const { token, user } = (await ask(REGISTER, { input })).data.register;
  const RECORD = 'query ($id: String!) { getStudentPersonalDetails(studentId: $id) { firstName class } }';
  assert.deepEqual((await ask(RECORD, user, token)).data.getStudentPersonalDetails, {
    firstName: 'Asmita',
    class: 'Class 10',
  });
  assert.equal((await signIn('Teacher', 'teacher', { schoolId: 'annapurna' })).user.schoolId, 'kelvra');
});

test('a file is stored, read and removed, by those who are signed in', async () => {
  const form = new FormData();
  form.append('file', new File(['%PDF homework'], 'मेरो काम 2.pdf', { type: 'application/pdf' }));
  const headers = { authorization: `Bearer ${tokens.Student}` };
  // No content type is set, because fetch() derives it from the form, including the boundary
  // between the parts. The first call below goes without a token.
  const send = (more: object) =>
    fetch(`${url}/files/upload?folderPath=${encodeURIComponent('assignments/7')}`, {
      method: 'POST',
      body: form,
      ...more,
    });
  assert.equal((await send({})).status, 401);
  const { data } = (await (await send({ headers })).json()) as {
    data: Record<'fileId' | 'cdnUrl' | 'objectName' | 'fileName', string>;
  };
  // The folder and the Devanagari letters of the name must survive, while its spaces become
  // hyphens.
  assert.match(data.objectName, /assignments\/7\/.*मेरो-काम-2\.pdf$/);
  for (const address of [data.cdnUrl, `${url}/${data.objectName}`]) {
    const file = await fetch(address);
    assert.deepEqual([file.headers.get('content-type'), await file.text()], ['application/pdf', '%PDF homework']);
  }
  const remove = (key: string) => fetch(`${url}/files/${encodeURIComponent(key)}`, { method: 'DELETE', headers });
  // The elements are awaited from left to right, so the first call has removed the file by the
  // time the second asks with its other key.
  assert.deepEqual([(await remove(data.objectName)).status, (await remove(data.fileId)).status], [200, 404]);
  assert.equal((await fetch(data.cdnUrl)).status, 404);
});

test('homework reaches the students of the class, and their parents see what they hand in', async () => {
  const today = new Date(clock).toLocaleDateString('sv-SE', { timeZone: 'Asia/Kathmandu' });
  const LIST = `query ($classId: String) {
    getHomeworksByTeacher(filters: { classId: $classId }, pagination: { skip: 20, take: 10 }) { total homeworks { title } }
  }`;
  const list = async (classId?: string) =>
    (await ask(LIST, { classId }, tokens.Teacher)).data.getHomeworksByTeacher as { total: number; homeworks: object[] };
  const { total } = await list();
  const SET = 'mutation ($input: CreateHomeworkInput!) { createHomework(createHomeworkInput: $input) { success } }';
  const input = { classId: 'class-8', sectionIds: ['section-A'], subjectId: 'subject-1', description: '', points: 5 };
  // Only 16:30 is expected to be taken from this long text; the day comes from dueDate. In Nepal's
  // time that is 10:45 UTC, which the assertion on the fresh homework works out.
  const due = { dueDate: today, dueTime: 'Wed Dec 17 2025 16:30:00 GMT+0545' };
  await ask(SET, { input: { ...input, ...due, title: 'Fresh' } }, tokens.Teacher);

  const DAY = 'homeworks { homeworkId title dueDate submissions { status files { fileUrl } } }';
  const student = async () => (await ask(`{ getDailyHomework(date: "${today}") { ${DAY} } }`, {}, tokens.Student)).data;
  const [fresh] = (await student()).getDailyHomework.homeworks;
  assert.deepEqual([fresh.title, fresh.dueDate], ['Fresh', new Date(`${today}T16:30+05:45`).toISOString()]);

  const HAND_IN = 'mutation ($input: SubmitHomeworkInput!) { submitDailyHomework(input: $input) { success message } }';
  const handIn = async (filePath: string[], token = tokens.Student) =>
    (await ask(HAND_IN, { input: { homeworkId: fresh.homeworkId, filePath } }, token)).data.submitDailyHomework.success;
  const form = new FormData();
  form.append('file', new File(['%PDF'], 'a.pdf', { type: 'application/pdf' }));
  const headers = { authorization: `Bearer ${tokens.Student}` };
  const upload = await fetch(`${url}/files/upload?folderPath=daily-homework`, { method: 'POST', body: form, headers });
  const { objectName } = ((await upload.json()) as { data: { objectName: string } }).data;
  // In this order, a path that was never uploaded and a parent's attempt are refused, then the
  // student's own succeeds. The parent's reading below finds a single submission, so the refused
  // attempts must leave nothing behind.
  assert.deepEqual(
    [await handIn(['nowhere.pdf']), await handIn([objectName], tokens.Parents), await handIn([objectName])],
    [false, false, true],
  );

  const PARENT = `{ getDailyHomeworkByParent(studentId: "student-8-a-1", date: "${today}T10:00:00.000Z") { ${DAY} } }`;
  const [read] = (await ask(PARENT, {}, tokens.Parents)).data.getDailyHomeworkByParent.homeworks;
  assert.deepEqual(read.submissions, [{ status: 'submitted', files: [{ fileUrl: objectName }] }]);

  const second = await list();
  // One homework was added and the page skips 20, so total + 1 - 20 = total - 19 remain: 25 before
  // would give 26 in all and 6 on the page. This holds while no more than 10 remain, the size of
  // the page.
  assert.deepEqual([second.total, second.homeworks.length, (await list('class-7')).total], [total + 1, total - 19, 5]);
});

test('all roles read the same result, students and parents only once it is published', async () => {
  const year = (await ask('{ getAcademicYears { data { academicYearId } } }', {}, tokens.Student)).data.getAcademicYears
    .data[0].academicYearId;
  const EXAMS = 'query ($year: String!) { findExamsByYear(year: $year) { exams { examId examName } } }';
  const exams: { examId: string; examName: string }[] = (await ask(EXAMS, { year }, tokens.Teacher)).data
    .findExamsByYear.exams;
  const examId = (name: string) => exams.find((one) => one.examName.startsWith(name))?.examId;
  const room = { classId: 'class-8', sectionId: 'section-A', subjectId: 'subject-1' };
  const SAVE = 'mutation ($input: CreateResultInput!) { createOrUpdateResult(input: $input) { success message } }';
  const save = async (name: string, more = {}, token = tokens.Teacher) => {
    const mark = {
      studentId: 'student-8-a-1',
      subjectId: 'subject-1',
      theoryObtainMark: 45.5,
      practicalObtainMark: 20,
    };
    const input = { ...room, examId: examId(name), results: [mark], ...more };
    const { data, errors } = await ask(SAVE, { input }, token);
    // Refusals come in two forms: a result with a message, or null with an entry in errors.
    // Returning whichever is there lets the assertions look at both.
    return data.createOrUpdateResult ?? errors?.[0];
  };
  assert.equal((await save('First')).success, true);
  assert.equal((await save('Monthly')).message, 'The submission deadline has passed.');
  assert.match((await save('First', { subjectId: 'subject-2' })).message, /do not teach/);
  assert.equal((await save('First', {}, tokens.Student)).extensions.code, 'FORBIDDEN');

  const ROW = 'studentId totalMarks rank subjects { subjectId totalMark }';
  const LEDGERS = {
    Student: `query ($examId: String!) { it: resultLedgerStudent(examId: $examId) { message ledger { ${ROW} } } }`,
    Parents: `query ($examId: String!) {
      it: resultLedgerParent(examId: $examId, page: 1, limit: 1000) { message ledger { ${ROW} } }
    }`,
    Teacher: `query ($examId: String!) {
      it: resultLedgerTeacherSummary(examId: $examId, page: 1, limit: 50) { message total ledger: students { ${ROW} } }
    }`,
    Principal: `query ($examId: String!) {
      it: resultLedgerPrincipalSummary(examId: $examId, page: 1, limit: 50) { message total ledger: students { ${ROW} } }
    }`,
  };
  type Row = { studentId: string; totalMarks: number; subjects: { subjectId: string; totalMark: number }[] };
  const read = async (role: keyof typeof LEDGERS, name: string) => {
    const { it } = (await ask(LEDGERS[role], { examId: examId(name) }, tokens[role])).data;
    // A ledger may be one row, a list of rows or null. Wrapping and flattening makes a list of
    // each: null becomes [[]] and then [].
    return { ...it, rows: [it.ledger ?? []].flat() as Row[] };
  };
  const answers = await Promise.all(
    (Object.keys(LEDGERS) as (keyof typeof LEDGERS)[]).map((role) => read(role, 'First')),
  );
  const mine = answers.map((one) => one.rows.find((row: Row) => row.studentId === 'student-8-a-1'));
  assert.equal(mine[0].subjects.find((one: Row['subjects'][number]) => one.subjectId === 'subject-1').totalMark, 65.5);
  // Whole rows are compared, so the total marks and the rank must agree too, not just the subject
  // saved above, where 45.5 + 20 = 65.5.
  for (const row of mine) assert.deepEqual(row, mine[0]);
  // The total is undefined where the query does not ask for it. Parents get one row for each of
  // their three children, and the Principal's total counts all students although the page stops at
  // 50.
  assert.deepEqual(
    answers.map((one) => [one.total, one.rows.length]),
    [
      [undefined, 1],
      [undefined, 3],
      [40, 40],
      [students.length, 50],
    ],
  );
  for (const role of ['Student', 'Parents'] as const) {
    const { message, rows } = await read(role, 'Second');
    assert.deepEqual(
      [message, rows],
      ['The results of the Second Terminal Examination have not been published yet.', []],
    );
  }
  const nosy = await ask(LEDGERS.Principal, { examId: examId('First') }, tokens.Student);
  assert.equal(nosy.data.it.ledger, null);
});

test('a student record that the office changes is changed for everybody, and no other record is', async () => {
  const RECORDS = `query ($id: String!) {
    own: getStudentPersonalDetails(studentId: $id) { firstName phone class latitude photoUrl }
    home: studentLocation(studentId: $id) { latitude }
  }`;
  const LISTED = `query ($search: String!) {
    GetStudents(page: 1, limit: 100, searchQuery: $search) {
      total students { studentId firstName phone studentClass { classId } studentGroup { groupId } }
    }
  }`;
  const listed = async (search: string, role = 'Principal') =>
    (await ask(LISTED, { search }, tokens[role])).data?.GetStudents;
  const others = await ask(RECORDS, { id: 'student-8-a-2' }, tokens.Principal);
  const edit = { studentId: 'student-8-a-1', firstName: 'Ayush', lastName: 'Thapa', phone: '9800000001' };
  const room = { classId: 'class-9', sectionId: 'section-A', groupId: ['group-science', 'group-management'] };
  const codes = { rollNumber: '40', emisCode: '', registrationNumber: '', symbolNumber: '' };
  const EDIT = 'mutation ($input: ListStudentUpdate!) { UpdateStudentFromList(input: $input) { success } }';
  const input = { ...edit, ...room, ...codes };
  assert.equal((await ask(EDIT, { input }, tokens.Parents)).data.UpdateStudentFromList, null);
  // From here on this student is in class 9 on the shared server, so tests that need the student
  // in class 8 have to stand above this one.
  assert.equal((await ask(EDIT, { input }, tokens.Admin)).data.UpdateStudentFromList.success, true);
  const HOME = `mutation ($input: UpdateStudentCoordinatesInput!) { updateStudentCoordinates(input: $input) { latitude } }`;
  await ask(HOME, { input: { studentId: 'student-8-a-1', latitude: 27.5, longitude: 85.2 } }, tokens.Parents);

  const { own, home } = (await ask(RECORDS, { id: 'student-8-a-1' }, tokens.Parents)).data;
  assert.deepEqual(
    [own.firstName, own.phone, own.class, own.latitude, home.latitude],
    ['Ayush', '9800000001', 'Class 9', 27.5, 27.5],
  );
  const { total, students } = await listed('9800000001');
  assert.deepEqual([total, students[0].studentId, students[0].studentGroup.length], [1, 'student-8-a-1', 2]);
  assert.deepEqual(await ask(RECORDS, { id: 'student-8-a-2' }, tokens.Principal), others);
  for (const role of ['Student', 'Parents']) assert.equal(await listed('', role), null);
});

test('a password reset ends the old password of that person alone', async () => {
  const RESET = 'mutation { resetPassword(teacherId: "teacher-2") { success message } }';
  for (const role of ['Student', 'Teacher', 'Management'])
    assert.equal((await ask(RESET, {}, tokens[role])).errors?.[0]?.extensions?.code, 'FORBIDDEN');
  // This account is offered a choice of schools rather than a user, but getting an answer at all
  // shows that the old password still works after the three refused resets.
  assert(await signIn('Teacher', 'twoschools'));
  assert.match((await ask(RESET, {}, tokens.Admin)).data.resetPassword.message, /sent to 98/);
  assert.equal(await signIn('Teacher', 'twoschools'), null);
  // Another teacher's password must still work. The reset is not undone, so tests that sign in as
  // twoschools have to come earlier.
  assert(await signIn('Teacher', 'teacher'));
});
