import BookOpen from 'lucide-react-native/icons/book-open';
import type { ReactNode } from 'react';
import { Page } from '@/ui/Page';
import { Placeholder } from '@/ui/Placeholder';
import { type SelectedStudent, useParentStudentStore } from './parentStudent';
import { StudentSelector } from './StudentSelector';

type ChildChoiceProps = {
  /** Tells the parent what to do while no child is chosen. */
  hint: string;
  children: (child: SelectedStudent) => ReactNode;
};

/** A page on which a parent chooses a child. `children` draws what is shown below for that child. */
export function ChildChoice({ hint, children }: ChildChoiceProps) {
  const child = useParentStudentStore((state) => state.selectedStudent);
  return (
    <>
      <StudentSelector />
      <Page>{child ? children(child) : <Placeholder icon={BookOpen} text={hint} />}</Page>
    </>
  );
}
