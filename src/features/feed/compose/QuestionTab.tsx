/*
 * Edits the question part of a post: its texts, pictures, answers and solution. It keeps no state
 * of its own. Each input sends the parent just the fields that change, and the parent passes the
 * new form back down. The options are replaced as a whole array each time, built from the ones
 * last rendered. An option can be removed only while there are more than two, which keeps the list
 * at the minimum that `missing` asks for on submit.
 */
import Circle from 'lucide-react-native/icons/circle';
import CircleCheck from 'lucide-react-native/icons/circle-check';
import Plus from 'lucide-react-native/icons/plus';
import X from 'lucide-react-native/icons/x';
import { View } from 'react-native';
import { Button, IconButton } from '@/ui/Button';
import { Column, Line } from '@/ui/Card';
import { Field } from '@/ui/Field';
import { Colors, Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import type { Option, PostForm } from './post';

type QuestionTabProps = {
  form: PostForm;
  /**
   * Gets only the changed fields. The others must be kept by the receiver, or typing in one field
   * would empty the rest.
   */
  onChange: (changes: Partial<PostForm>) => void;
  /** The field in which the pictures are chosen. */
  children: React.ReactNode;
};

/** The question of a post, with its possible answers. One of them is marked as right. */
export function QuestionTab({ form, onChange, children }: QuestionTabProps) {
  const { options } = form;
  // The option is found by identity, not by id, so it must be an object from the current
  // `options`. A copy would match nothing and the change would be lost.
  const changeOption = (option: Option, changes: Partial<Option>) =>
    onChange({ options: options.map((one) => (one === option ? { ...one, ...changes } : one)) });
  /** Marks an option as the right one. A second tap takes the mark away. */
  const mark = (option: Option) =>
    onChange({ options: options.map((one) => ({ ...one, isCorrect: one === option && !one.isCorrect })) });
  // If A is right and B is tapped, `mark` clears A and sets B. If B is tapped again, no option is
  // right, and `missing` then refuses the question. Marks loaded from a stored post stay as they
  // are until one is tapped.
  return (
    <>
      <Field
        label="Question Text"
        placeholder="Enter the question..."
        value={form.questionText}
        onChangeText={(questionText) => onChange({ questionText })}
      />
      <Field
        multiline
        label="Question Content"
        placeholder="Additional details about the question (optional)..."
        value={form.questionContent ?? ''}
        onChangeText={(questionContent) => onChange({ questionContent })}
      />
      {children}
      <View role="radiogroup" aria-label="Options" style={{ gap: Spacing.sm }}>
        <Words size="sm" strong quiet>
          Options
        </Words>
        {options.map((option, at) => (
          <Line key={option.id}>
            <IconButton
              role="radio"
              aria-checked={option.isCorrect}
              label={`Option ${at + 1} is correct`}
              icon={option.isCorrect ? CircleCheck : Circle}
              color={option.isCorrect ? Colors.primary : undefined}
              onPress={() => mark(option)}
            />
            <Column>
              <Field
                label={`Option ${at + 1}`}
                labelled={false}
                placeholder="Option text..."
                value={option.text}
                onChangeText={(text) => changeOption(option, { text })}
              />
            </Column>
            {options.length > 2 ? (
              <IconButton
                label={`Remove option ${at + 1}`}
                icon={X}
                color={Tones.red.icon}
                onPress={() => onChange({ options: options.filter((one) => one !== option) })}
              />
            ) : null}
          </Line>
        ))}
        <Button
          look="outlined"
          label="Add Option"
          icon={Plus}
          onPress={() => onChange({ options: [...options, { id: String(Date.now()), text: '', isCorrect: false }] })}
        />
      </View>
      <Field
        multiline
        label="Solution"
        placeholder="Explain the solution (optional)..."
        value={form.solution}
        onChangeText={(solution) => onChange({ solution })}
      />
    </>
  );
}
