import CircleCheck from 'lucide-react-native/icons/circle-check';
import CircleX from 'lucide-react-native/icons/circle-x';
import { View } from 'react-native';
import { Column, Line } from '@/ui/Card';
import { Press } from '@/ui/Press';
import { Thumbnails } from '@/ui/pictures';
import { Colors, Radius, Spacing, Tones, Vivid } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import type { NewsFeedPost } from './posts';

type PostQuestion = NonNullable<NewsFeedPost['question']>[number];
export type QuestionOption = NonNullable<PostQuestion['options']>[number];

/** The background, border and text colour of the chosen option, if it is right or wrong. */
type Marks = Record<'right' | 'wrong', readonly [ground: string, edge: string, ink: string]>;
export const PLAIN_MARKS: Marks = {
  right: ['#E8F5E9', '#E8F5E9', Tones.emerald.ink],
  wrong: ['#FFE8E6', '#FFE8E6', Tones.rose.ink],
};
export const FRAMED_MARKS: Marks = {
  right: [Colors.successLight, Colors.success, Tones.emerald.ink],
  wrong: [Colors.errorLight, Colors.error, Tones.rose.ink],
};

type QuestionProps = {
  question: PostQuestion;
  /** The id of the option that was recorded as the answer. */
  selected: string | null;
  /** True if the question was answered since the feed was opened. Then the solution is shown, and the answer can't be changed. */
  answered: boolean;
  onAnswer: (option: QuestionOption) => unknown;
  marks: Marks;
};

export const Question = ({ question, selected, answered, onAnswer, marks }: QuestionProps) => (
  // The arrow keys only move the focus in a "group". In a "radiogroup" they would send an answer.
  <View role="group" aria-label={question.questionText ?? undefined} style={{ gap: Spacing.sm }}>
    <Words strong>{question.questionText}</Words>
    <Thumbnails images={(question.questionImage ?? []).map(({ file }) => ({ uri: file ?? '' }))} size={100} />
    {question.options?.map((option) => (
      <Option
        key={option.optionId}
        option={option}
        chosen={!!selected && option.optionId === selected}
        answered={answered}
        onPress={() => onAnswer(option)}
        marks={marks}
      />
    ))}
  </View>
);

type OptionProps = Pick<QuestionProps, 'answered' | 'marks'> & {
  option: QuestionOption;
  chosen: boolean;
  onPress: () => void;
};

function Option({ option: { optionText, isCorrect }, chosen, answered, onPress, marks }: OptionProps) {
  const [backgroundColor, borderColor, color] = chosen
    ? marks[isCorrect ? 'right' : 'wrong']
    : [Colors.surfaceAlt, Colors.border];
  return (
    <Press
      role="radio"
      aria-checked={chosen}
      aria-disabled={answered}
      disabled={answered}
      onPress={onPress}
      style={({ pressed }) => ({
        minHeight: 44,
        justifyContent: 'center',
        paddingHorizontal: Spacing.md,
        paddingVertical: Spacing.sm,
        borderWidth: 1,
        borderColor,
        borderRadius: Radius.sm,
        backgroundColor,
        opacity: pressed ? 0.6 : 1,
      })}
    >
      <Line>
        <Column>
          <Words strong={chosen} color={color}>
            {optionText}
          </Words>
        </Column>
        {answered && isCorrect ? <CircleCheck aria-label="Right" size={20} color={Vivid.green} /> : null}
        {answered && chosen && !isCorrect ? <CircleX aria-label="Wrong" size={20} color={Vivid.red} /> : null}
      </Line>
    </Press>
  );
}
