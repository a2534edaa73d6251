/*
 * Shows one lesson in a sheet that is open exactly as long as a lesson is given. The sheet has no
 * state of its own: the caller holds the lesson and has to clear it in `onClose`, or the sheet
 * stays open. The list of subjects comes from `all` and includes the opened lesson itself, so it
 * appears from two subjects on.
 */
import BookOpen from 'lucide-react-native/icons/book-open';
import { View } from 'react-native';
import { timesOf } from '@/common/day/lessons';
import { Facts } from '@/common/Facts';
import { Card } from '@/ui/Card';
import { Section } from '@/ui/Section';
import { Sheet, SheetPage } from '@/ui/Sheet';
import { Words } from '@/ui/Words';
import type { Lesson } from './LessonCard';

/**
 * With undefined the sheet is closed, its title is empty and its content isn't rendered, so
 * nothing below the check has to deal with a lesson that isn't there.
 */
type LessonSheetProps = { lesson: Lesson | undefined; onClose: () => void };

/** The details of a lesson: its teacher, its time, and the other subjects of that period, including those on other days. */
export const LessonSheet = ({ lesson, onClose }: LessonSheetProps) => (
  <Sheet open={!!lesson} onClose={onClose} title={lesson?.subjectName ?? ''} height={0.7} closeOnBackdrop={false}>
    {lesson ? (
      <SheetPage>
        <Facts
          sections={[
            [
              '',
              BookOpen,
              [
                ['Teacher', lesson.teacherName],
                ['Time', timesOf(lesson, ' - ')],
                ['Period', lesson.periodName],
              ],
            ],
          ]}
        />
        {lesson.all.length > 1 ? (
          <Section small title="All Subjects This Period">
            <Card framed>
              {lesson.all.map(({ subjectId, subjectName, teacherId, teacherName, days }) => (
                <View key={[subjectId, teacherId, days].join(' ')}>
                  <Words strong>{subjectName}</Words>
                  {teacherName ? <Words quiet>{teacherName}</Words> : null}
                </View>
              ))}
            </Card>
          </Section>
        ) : null}
      </SheetPage>
    ) : null}
  </Sheet>
);
