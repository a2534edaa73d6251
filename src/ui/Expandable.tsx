import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronUp from 'lucide-react-native/icons/chevron-up';
import { type ReactNode, useState } from 'react';
import { View } from 'react-native';
import { heardAs } from '@/platform/heard';
import { Line } from './Card';
import { Press } from './Press';
import { Colors, Spacing } from './tokens';
import { Words } from './Words';

type ExpandableProps = {
  title: string;
  /** Shown instead of the title. Screen readers on phones still say the title. */
  header?: ReactNode;
  children: ReactNode;
};

/** A header that unfolds and folds what is below it. Folded content remains mounted, so that typed text isn't lost. */
export function Expandable({ title, header, children }: ExpandableProps) {
  const [open, setOpen] = useState(false);
  // The content isn't drawn before somebody unfolds it for the first time.
  const [drawn, setDrawn] = useState(false);
  const Chevron = open ? ChevronUp : ChevronDown;
  return (
    <View style={{ gap: Spacing.sm }}>
      <Press
        role="button"
        {...(header && heardAs(title))}
        aria-expanded={open}
        onPress={() => {
          setOpen(!open);
          setDrawn(true);
        }}
        style={({ pressed }) => ({ minHeight: 44, justifyContent: 'center', opacity: pressed ? 0.6 : 1 })}
      >
        <Line apart>
          {header ?? (
            <Words size="md" strong>
              {title}
            </Words>
          )}
          <Chevron size={20} color={Colors.textSecondary} />
        </Line>
      </Press>
      {drawn ? <View style={{ display: open ? 'flex' : 'none', gap: Spacing.sm }}>{children}</View> : null}
    </View>
  );
}

/** Remembers by their ids which rows of a list are unfolded, also when the list is loaded again. */
export function useUnfolded() {
  const [ids, setIds] = useState<ReadonlySet<string>>(new Set());
  return {
    has: (id: string | null) => ids.has(id ?? ''),
    toggle: (id: string | null) =>
      setIds((old) => {
        const next = new Set(old);
        if (!next.delete(id ?? '')) next.add(id ?? '');
        return next;
      }),
  };
}
