/*
 * Shows a fixed list of questions that can be searched and unfolded one at a time. The entries are
 * built once, when the module loads, and the screen filters them again on each render. It holds
 * the search text and the place of the unfolded card, while the cards have no state of their own:
 * a press goes up through `onPress` and comes back down as `open`.
 */
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronUp from 'lucide-react-native/icons/chevron-up';
import HelpCircle from 'lucide-react-native/icons/circle-question-mark';
import { useState } from 'react';
import { View } from 'react-native';
import { useGlobalRefreshControl } from '@/common/GlobalRefreshControl';
import { Card, EmptyCard, Line } from '@/ui/Card';
import { IconWords } from '@/ui/IconWords';
import { Page } from '@/ui/Page';
import { SearchField } from '@/ui/SearchField';
import { Section } from '@/ui/Section';
import { contains } from '@/ui/text';
import { Colors } from '@/ui/tokens';
import { Words } from '@/ui/Words';

/**
 * Joins the pieces of the answer with one space, so no piece needs to end with a blank. `as const`
 * makes the result a pair and not an array of any length.
 */
const entry = (question: string, ...answer: string[]) => [question, answer.join(' ')] as const;
/**
 * The order here is the order on the screen. Each question must differ from the others, since it
 * is also the React key of its card.
 */
const ENTRIES = [
  entry(
    'How do I access my study materials?',
    'Students find them in their own account: under Curriculum by subject and chapter,',
    'and as files with each homework and assignment.',
    'Parents read the same files under Assignments on the home screen.',
  ),
  entry(
    'How do I submit assignments?',
    'The student signs in with the own account, opens Assignments and then the assignment,',
    'and hands in the work as a PDF.',
    'Parents see there when it was handed in and what the teacher has written.',
  ),
  entry(
    'How do I track my progress?',
    'Result on the home screen has the marks of every examination, Attendance the days at school,',
    'and Observations what teachers have noted.',
  ),
  entry(
    'How do I change my password?',
    'Press More at the bottom of the home screen, then Change Password.',
    'You need your current password for it.',
  ),
  entry(
    'How do I contact my teachers?',
    'Open Feedback on the home screen, choose a category that is open today and write your question.',
    'It stays in the list there, with its status. For anything urgent please call the school.',
  ),
];

/** Frequent questions of parents, with their answers. */
export function HelpScreen() {
  const [search, setSearch] = useState('');
  // The unfolded question, by its place in the filtered list.
  const [open, setOpen] = useState<number>();
  // Looks through the question and the answer, so "PDF" finds the entry about assignments although
  // its question lacks the word. Blanks around the search text don't count.
  const found = ENTRIES.filter((entry) => entry.some((part) => contains(part, search.trim())));
  // The hook inside the JSX still runs once on each render, because nothing returns before it. An
  // early return above this line would break React's order of hooks.
  return (
    <Page reload={useGlobalRefreshControl()} gap="lg">
      <SearchField placeholder="Search for help..." value={search} onChange={setSearch} />
      <Section title="Frequently Asked Questions">
        {found.map(([question, answer], at) => (
          <Entry
            key={question}
            question={question}
            answer={answer}
            open={open === at}
            onPress={() => setOpen(open === at ? undefined : at)}
          />
        ))}
        {found.length ? null : (
          <EmptyCard
            icon={HelpCircle}
            title="No results found"
            text="Try a different search term or browse all questions."
          />
        )}
      </Section>
      <View style={{ alignItems: 'center' }}>
        <IconWords icon={HelpCircle} size="sm" quiet>
          App Version 1.0.0
        </IconWords>
      </View>
    </Page>
  );
}

type EntryProps = { question: string; answer: string; open: boolean; onPress: () => void };

function Entry({ question, answer, open, onPress }: EntryProps) {
  // The capital letter is needed, since JSX takes a lower-case tag for a built-in element.
  const Chevron = open ? ChevronUp : ChevronDown;
  // The answer is mounted only while the card is open. `aria-expanded` tells a screen reader what
  // the chevron shows to the eye.
  return (
    <Card aria-expanded={open} onPress={onPress}>
      <Line apart>
        <Words size="md" strong>
          {question}
        </Words>
        <Chevron size={20} color={Colors.textSecondary} />
      </Line>
      {open ? (
        <Words quiet style={{ lineHeight: 20 }}>
          {answer}
        </Words>
      ) : null}
    </Card>
  );
}
