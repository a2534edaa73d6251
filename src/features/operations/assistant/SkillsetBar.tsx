/*
 * Draws a bar with a button that names the current choice and, below it, a list of options that
 * folds open. The data and the choice come in as props from useAssistant, and the bar itself keeps
 * nothing but whether the list is open. A tap on an option goes through pick to choose, and the
 * new skillset comes back as a prop with the next render. A failure stands between the button and
 * the list, so it can be seen while the list is closed.
 */
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import { useState } from 'react';
import { View } from 'react-native';
import { Waiting } from '@/data/ask';
import { nameAndValue } from '@/platform/heard';
import { Line } from '@/ui/Card';
import { FailureLine } from '@/ui/ErrorScreen';
import { OptionRow } from '@/ui/OptionRow';
import { Press } from '@/ui/Press';
import { useScreenColors } from '@/ui/palette';
import { ScrollView } from '@/ui/scrolling';
import { Colors, Radius, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import type { AiSkillset, useAssistant } from './useAssistant';

/**
 * The fields are picked from what useAssistant returns, so renaming one there shows up here as a
 * type error. The colour light fills both the button and the options.
 */
type SkillsetBarProps = Pick<
  ReturnType<typeof useAssistant>,
  'skillsets' | 'skillset' | 'choose' | 'loading' | 'failure'
> & { light: string };

/** The chosen skillset, which is what the assistant is good at, and the list of all skillsets. */
export function SkillsetBar({ skillsets, skillset, choose, loading, failure, light }: SkillsetBarProps) {
  const { primary } = useScreenColors();
  const [open, setOpen] = useState(false);
  // Hands the option to the owner of the choice and folds the list. Tapping the option that is
  // already chosen folds the list as well.
  function pick(one: AiSkillset) {
    choose(one);
    setOpen(false);
  }
  // In the open list, the words about no skillsets need an empty list, no loading and no failure.
  // Otherwise it isn't known yet whether there are any.
  return (
    <View style={{ borderBottomWidth: 1, borderColor: Colors.border, backgroundColor: Colors.surface }}>
      <Line style={{ paddingVertical: Spacing.sm, paddingHorizontal: Spacing.base }}>
        <Words strong quiet style={{ flexShrink: 0 }}>
          Skillset:
        </Words>
        <Press
          role="button"
          {...nameAndValue('Skillset', skillset?.name ?? undefined)}
          aria-expanded={open}
          onPress={() => setOpen(!open)}
          style={({ pressed }) => ({
            flex: 1,
            minHeight: 44,
            flexDirection: 'row',
            alignItems: 'center',
            justifyContent: 'space-between',
            gap: Spacing.sm,
            paddingHorizontal: Spacing.md,
            borderRadius: Radius.md,
            backgroundColor: light,
            opacity: pressed ? 0.6 : 1,
          })}
        >
          <Words strong lines={1} color={primary}>
            {skillset ? skillset.name : 'Choose skillset…'}
          </Words>
          <ChevronDown size={18} color={primary} />
        </Press>
      </Line>
      {failure ? (
        <View style={{ paddingBottom: Spacing.sm, paddingHorizontal: Spacing.base }}>
          <FailureLine {...failure} />
        </View>
      ) : null}
      {open ? (
        <ScrollView role="group" aria-label="Skillsets" style={{ flexGrow: 0, maxHeight: 220 }}>
          {skillsets.map((one) => (
            <OptionRow
              key={one.skillsetId}
              title={one.name}
              text={one.description}
              chosen={one.skillsetId === skillset?.skillsetId}
              color={primary}
              fill={light}
              onPress={() => pick(one)}
            />
          ))}
          {loading ? <Waiting /> : null}
          {skillsets.length || loading || failure ? null : (
            <Words quiet centred style={{ padding: Spacing.base }}>
              No skillsets available
            </Words>
          )}
        </ScrollView>
      ) : null}
    </View>
  );
}
