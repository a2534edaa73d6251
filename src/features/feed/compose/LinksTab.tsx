/*
 * Shows the links of a post and a field for the next one. It keeps no state: the list and the text
 * being typed belong to the parent, which gets changes through two callbacks. The typed text joins
 * the list when it is added here, or when the form is submitted.
 */
import Plus from 'lucide-react-native/icons/plus';
import X from 'lucide-react-native/icons/x';
import { View } from 'react-native';
import { IconButton } from '@/ui/Button';
import { Line } from '@/ui/Card';
import { Field } from '@/ui/Field';
import { Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';

type LinksTabProps = {
  links: readonly string[];
  onChange: (links: string[]) => void;
  /** The text in the field, which is not added yet. */
  link: string;
  onType: (link: string) => void;
};

/** The added links, and the link in the field, which counts even if "Add" was not pressed. */
export const withTyped = (links: readonly string[], link: string) => [...links, ...(link.trim() ? [link.trim()] : [])];

export function LinksTab({ links, onChange, link, onType }: LinksTabProps) {
  function add() {
    // A blank field adds nothing, since `withTyped` then gives an equal copy of the list. The
    // links [a] and the text " b " give [a, b].
    onChange(withTyped(links, link));
    // If the text stayed in the field, `withTyped` would count it a second time on submit.
    onType('');
  }
  return (
    <View style={{ gap: Spacing.sm }}>
      <Field
        label="Links"
        placeholder="Add a link..."
        inputMode="url"
        autoCapitalize="none"
        autoCorrect={false}
        value={link}
        onChangeText={onType}
        onSubmitEditing={add}
      >
        <IconButton label="Add link" icon={Plus} onPress={add} style={{ alignSelf: 'center' }} />
      </Field>
      {links.map((one, at) => (
        <Line key={`${at} ${one}`} apart>
          <Words lines={1}>{one}</Words>
          <IconButton
            label={`Remove ${one}`}
            icon={X}
            color={Tones.red.icon}
            onPress={() => onChange(links.filter((_, place) => place !== at))}
          />
        </Line>
      ))}
    </View>
  );
}
