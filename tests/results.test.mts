// The marks that teachers enter, as students, parents and the principal read them.
import assert from 'node:assert/strict';
import { children, fillClass } from '../school/data.mts';
import { asker, choose, fillLogin, handOver, journey, press, scrollOn, signIn } from './app.mts';

// The sum is what the screens must show: theory 41.25 and practical 3.5 make 44.75. That figure is
// sent nowhere, so finding it proves that the parts were added up.
journey('one mark reads the same for the student, the parent of three and the principal', async (page) => {
  const teacher = await asker('teacher');
  const { getTeacherExaminations: exams } = await teacher(
    '{ getTeacherExaminations { examinationId examinationName } }',
  );
  // The id is looked up by the start of the name. If no examination matched, the destructuring
  // itself would throw and end the test here.
  const { examinationId: examId } = exams.find((one: { examinationName: string }) =>
    /^First/.test(one.examinationName),
  );
  const room = { examId, classId: 'class-8', sectionId: 'section-A', subjectId: 'subject-1' };
  const mark = {
    studentId: 'student-8-a-1',
    subjectId: 'subject-1',
    theoryObtainMark: 41.25,
    practicalObtainMark: 3.5,
  };
  const SAVE = 'mutation ($input: CreateResultInput!) { createOrUpdateResult(input: $input) { success } }';
  // The mark goes in over the API, before anybody opens a result screen, so the three readers
  // share one saved value and no entry form is involved.
  const saved = await teacher(SAVE, { input: { ...room, results: [mark] } });
  assert.equal(saved.createOrUpdateResult.success, true);

  await signIn(page, 'student');
  await press(page, 'Result');
  await press(page, /^First Terminal/);
  await page.getByText('44.75', { exact: true }).waitFor();
  await press(page, 'Back');
  await press(page, /^Second Terminal/);
  // The mark was saved for one examination, so the other one must still have no result to show.
  await page.getByText('Result Not Available').waitFor();

  await handOver(page, 'parent');
  await press(page, 'Result');
  await press(page, 'Choose a student');
  await page.getByRole('radio', { name: /^Aayush Thapa/ }).click();
  await press(page, /^First Terminal/);
  await page.getByText('44.75', { exact: true }).waitFor();
  // Another child has other marks.
  const other = children.find((one) => one.className !== 'Class 8')?.studentName ?? '';
  await press(page, 'Back');
  // The button carries the name of the child chosen at the moment, so this press also checks that
  // the choice outlived the way back.
  await press(page, 'Student: Aayush Thapa');
  await page.getByRole('radio', { name: other }).click();
  await press(page, /^First Terminal/);
  // count() reads once and does not wait. Without this wait for the other child's line, the check
  // below could pass on a screen that has not loaded yet.
  await page.getByText(`${other} • Roll: 1`).waitFor();
  assert.equal(await page.getByText('44.75', { exact: true }).count(), 0);

  await handOver(page, 'principal');
  // The pattern allows any white space between the two words, a line break included.
  await press(page, /^Result\s+Ledger$/);
  await press(page, /First Terminal/);
  await choose(page, 'Class', 'Class 8');
  await choose(page, 'Section', 'A');
  await press(page, /Aayush Thapa/);
  await page.getByText('44.75', { exact: true }).waitFor();
});

const EXAM = 'First Terminal Examination';
const lies = ['name', 'examName', 'studentName', 'className', 'sectionName', 'subjectName'].map(
  (name) => `${name}=Lie`,
);
// Each row holds who signs in, which link is opened and which texts must appear. An address ends
// in "?" or already has a query, so that the lies can be joined on with "&":
// "/seatPlan/exam-2083-3?" becomes "/seatPlan/exam-2083-3?&name=Lie&examName=Lie" and so on.
for (const [login, address, truths] of [
  ['student', '/result/exam-2083-3?', [EXAM, 'Aayush Thapa • Roll: 1']],
  ['parent', '/result/exam-2083-3?studentId=student-8-a-1', [EXAM, 'Aayush Thapa • Roll: 1']],
  ['principal', '/studentAttendance/student-8-a-1?', ['Aayush Thapa']],
  ['teacher', '/seatPlan/exam-2083-3?', [EXAM]],
  [
    'teacher',
    '/addResult/markEntry?examId=exam-2083-3&classId=class-8&sectionId=section-A&subjectId=subject-1',
    ['Class 8 – A', 'Mathematics', EXAM],
  ],
] as const)
  journey(
    `a ${login}'s link to ${address.replace(/\?.*/, '')} shows the names that belong to its ids, and none that it brings along`,
    async (page) => {
      // The link is opened before the login, so its ids have to last through the sign-in for the
      // right screen to come up afterwards.
      await page.goto([address, ...lies].join('&'));
      await fillLogin(page, login);
      // Look only at the screen in front, since the home below may hold the same words.
      const inFront = page.locator(':not([inert] *)');
      // Waiting for the true names first gives the count below a loaded screen to look at. The
      // count covers the whole page, the screens behind included.
      for (const truth of truths) await page.getByText(truth, { exact: true }).and(inFront).first().waitFor();
      assert.equal(await page.getByText('Lie').count(), 0);
    },
  );

journey('a subject ledger of 120 students loads to its end, and is printed whole', async (page) => {
  fillClass(120);
  await signIn(page, 'teacher');
  await press(page, 'Results');
  await page.getByRole('tab', { name: 'Subject Ledger' }).click();
  await choose(page, 'Exam', 'First Terminal Examination');
  await choose(page, 'Class', 'Class 8');
  await choose(page, 'Section', 'A');
  await choose(page, 'Subject', 'Mathematics');
  await page.getByText('Roll 1', { exact: true }).waitFor();

  // Listening starts when the first page of the ledger is on the screen, so page 1 is not in the
  // list. The print and the scrolling both happen after this, and together they may ask just once
  // for page 2 and once for page 3.
  const pages: number[] = [];
  page.on('request', (request) => {
    const { operationName, variables } = request.postDataJSON() ?? {};
    if (operationName === 'ResultLedgerTeacherSubjectSummary') pages.push(variables.page);
  });
  // The ledger is in the page only while it is printed. If it stayed there, the next print would show it too.
  const printed = page.evaluate(
    () =>
      new Promise<string>((done) => {
        // A promise settles once, so the first change among the direct children of the body
        // decides the result. The observer must be in place before the button is pressed, which is
        // why the promise is awaited only afterwards.
        const look = () => done(document.querySelector('iframe')?.srcdoc ?? '');
        new MutationObserver(look).observe(document.body, { childList: true });
      }),
  );
  await press(page, 'Download PDF');
  const paper = await printed;
  assert.match(paper, /Exam: First Terminal Examination \| Class: Class 8 \| Section: A \| Subject: Mathematics/);
  // One row for the heading and one for each of the 120 students, 121 in all, although the screen
  // has not been scrolled yet.
  assert.equal(paper.match(/<tr>/g)?.length, 1 + 120);
  await page.locator('iframe').waitFor({ state: 'detached' });

  await scrollOn(page, page.getByText(/^Roll \d+$/), () => page.getByText('Roll 120', { exact: true }).isVisible());
  assert.deepEqual(pages, [2, 3]);
  await press(page, /^View .*'s Mathematics result$/);
  await page.getByText('Student Details').waitFor();
});
