import {
  type AnswerKind,
  earlierOf,
  firstPage,
  type Message,
  next,
  presenceOf,
  type SendPress,
  storedWith,
} from './once';

/** A tab of a browser, or the app on a phone. */
type Tab = {
  /** The last message that was sent from this tab. */
  own?: Message<string>;
  /** The open form. Its messages share their files, until one of them was sent or the app is closed. */
  form: object;
};

/** What has really happened to a notice. */
type Truth = {
  text: string;
  form: object;
  isThere?: boolean;
  /** When the person was told that the notice was sent. */
  told?: number;
  /** The form in which the person has read about this notice, and sent the next one as well. */
  settledIn?: object;
};

/**
 * Plays a random story of a person who sends notices to a school, and gives the seed of the next story. If a rule is broken, it throws the
 * story with its seed, which plays the same story again.
 */
function play(seed: number) {
  let state = seed;
  function random() {
    state = (state * 48271) % 2147483647;
    return state / 2147483647;
  }
  const pick = <One>(...from: One[]) => from[Math.floor(random() * from.length)] as One;
  const anyText = () => pick('Trip', 'Tour');
  const story: string[] = [];
  function check(isTrue: boolean, rule: string) {
    if (!isTrue) throw new Error(`${rule} Seed ${seed}:\n${story.join('\n')}`);
  }

  /** In a calm story no answer is lost, the app stays open, and the person waits for each outcome. */
  const isCalm = pick(true, false, false);
  let answers: AnswerKind[] = ['yes', 'yes', 'no', 'unsent'];
  if (!isCalm) answers.push('broken', 'lost', 'lost', 'lost');
  let isTrouble = !isCalm;
  const goesWrong = (share: number) => isTrouble && random() < share;

  // The school shows three notices on a page.
  const order = pick('newest first', 'oldest first', 'oldest first, with a total', 'hidden');
  const school: string[] = [];
  const sent = new Map<number, Truth>();
  let late: Truth[] = [];
  function arrive(notice: Truth) {
    notice.isThere = true;
    school.push(notice.text);
  }
  function rowsFor(text: string) {
    if (order === 'hidden') return undefined;
    const from = order === 'newest first' ? Math.max(0, school.length - 3) : 0;
    const rows = school.slice(from, from + 3).map((one, at) => [`${from + at}`, one === text] as const);
    const total = order === 'oldest first, with a total' ? school.length : null;
    return order === 'newest first' ? rows : firstPage(rows, { limit: 3, total }, (row) => row);
  }
  const lookFor = (message: Message<string>) =>
    message.said?.before && goesWrong(0.3) ? 'unseen' : presenceOf(message, rowsFor(message.said?.variables ?? ''));

  let clock = 0;
  const tabs: Tab[] = pick([{ form: {} }], [{ form: {} }, { form: {} }]);
  let last: Message<string> | undefined;

  /** Does what `next` decides, as the app does. Gives whether the person is told that the notice was sent. */
  function send(tab: Tab, text: string, pressed = ++clock, isMeanwhile = false): boolean {
    story.push(`Tab ${tabs.indexOf(tab)} sends "${text}"`);
    // A notice that was on its way for long arrives before the next press, or never.
    for (const notice of late) if (pick(true, false)) arrive(notice);
    late = [];

    const press: SendPress<string> = { says: text, earlier: earlierOf({ last, own: tab.own }) };
    /** The time of the person's next press, if it comes before this one has ended. */
    let again: number | undefined;
    for (;;) {
      const step = next({ ...press, isAwaited: !!again, isLeft: goesWrong(0.05) });
      story.push(`  ${step.do === 'tell' ? `tell: ${step.verdict}` : step.do}`);
      if (step.keep !== undefined) ({ last, own: tab.own } = storedWith({ last, own: tab.own }, step.keep));
      /** The notice that the step is about. */
      const notice = sent.get((press.sent ?? press.earlier)?.at ?? 0);

      if (step.do === 'tell' || step.do === 'nothing') {
        const verdict = step.do === 'tell' ? step.verdict : undefined;
        if (!verdict) check(press.isWanted === false, 'A notice is dropped without a word.');
        if (verdict === 'not sent')
          check(!press.sent || !notice?.isThere, 'A notice is told as not sent, but is there.');
        if (verdict === 'not again') check(school.includes(text), 'A notice is told as sent before, but is not there.');
        if (verdict === 'sent') {
          check(school.includes(text), 'A notice is told as sent, but is not there.');
          if (notice) notice.told = ++clock;
          tab.form = {};
        }
        if ('dropFiles' in step && step.dropFiles)
          for (const { isThere, told, form } of sent.values())
            check(!isThere || !!told || form !== tab.form, 'A notice that is there loses its files.');
        if (again) send(tab, anyText(), again);
        return verdict === 'sent';
      }

      if (tabs.length === 1 && goesWrong(0.05)) again ??= ++clock;
      switch (step.do) {
        case 'find earlier':
          press.earlierIs = lookFor(step.message);
          break;
        case 'ask':
          check(!isCalm, 'The person is asked, but nothing was lost.');
          if (!notice) break;
          check((step.earlier.said?.says ?? notice.text) === notice.text, 'The person reads about another notice.');
          check(
            !step.isThere || school.includes(notice.text),
            'The person reads that a notice has arrived, but it has not.',
          );
          check(tabs.length > 1 || notice.settledIn !== tab.form, 'The person is asked twice about the same notice.');
          press.isWanted = !isTrouble || pick(true, false);
          if (press.isWanted) notice.settledIn = tab.form;
          break;
        case 'prepare': {
          if (goesWrong(0.1)) return false;
          const before = rowsFor(text)?.map(([id]) => id) ?? null;
          press.sent = { at: ++clock, said: { says: text, variables: text, before } };
          break;
        }
        case 'send':
          for (const { isThere, told, settledIn } of sent.values())
            check(
              !isThere || (told ?? pressed) < pressed || !!settledIn,
              'A notice is sent before the person has read about an earlier one.',
            );
          press.answer = answerTo(tab, text, press.sent?.at, isMeanwhile);
          break;
        case 'find sent':
          press.sentIs = lookFor(step.message);
      }
      if (goesWrong(0.03)) {
        story.push('  The app is closed.');
        tab.form = {};
        return false;
      }
    }
  }

  /** Sends a notice to the school, which may store it or not. Meanwhile the person may send another one from the other tab. */
  function answerTo(tab: Tab, text: string, at = 0, isMeanwhile = false) {
    const notice: Truth = { text, form: tab.form };
    sent.set(at, notice);
    const other = tabs.find((each) => each !== tab);
    if (other && !isMeanwhile && goesWrong(0.1)) send(other, anyText(), ++clock, true);
    const answer = pick(...answers);
    if (answer === 'yes' || (/broken|lost/.test(answer) && pick(true, false))) arrive(notice);
    else if (answer === 'lost') late.push(notice);
    story.push(`    ${answer}${notice.isThere ? ', and it is there' : ''}`);
    return answer;
  }

  for (let event = 0; event < 8; event++) {
    const tab = pick(...tabs);
    const what = pick('send', 'send', 'send', 'a colleague sends notices', 'the app starts again', 'a new sign-in');
    if (what === 'send') send(tab, anyText());
    else story.push(`Tab ${tabs.indexOf(tab)}: ${what}`);
    if (what === 'a colleague sends notices') school.push(...Array(pick(1, 4)).fill(anyText()));
    if (what === 'the app starts again' || what === 'a new sign-in') tab.form = {};
    // A browser forgets what the person has typed.
    if (what === 'a new sign-in') tab.own = undefined;
  }
  story.push('From now on all goes well.');
  [isTrouble, answers] = [false, ['yes']];
  check(send(pick(...tabs), anyText()), 'A notice is held back for ever.');
  return state;
}

test('whatever happens, no notice is created twice unasked, told as sent but not there, or dropped without a word', () => {
  let seed = 7;
  for (let count = 0; count < 100_000; count++) seed = play(seed);
});
