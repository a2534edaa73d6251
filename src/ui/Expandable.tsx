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
  /** In place of the title as it is written otherwise. */
  header?: ReactNode;
  children: ReactNode;
};

/** A header that folds what is below it. What was typed there stays. */
export function Expandable({ title, header, children }: ExpandableProps) {
  const [open, setOpen] = useState(false);
  // Nothing is drawn before it is wanted.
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

/** What is unfolded, by id. It stays for as long as the screen, also when the rows come anew. */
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
