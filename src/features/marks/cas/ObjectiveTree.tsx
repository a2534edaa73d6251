/*
 * Draws the themes as two levels of folding cards with the elaborations inside, and leaves the
 * content to its caller. The caller passes functions for the buttons, the top of an unfolded card
 * and each elaboration, which is how one tree serves both scoring and setup. The tree keeps no
 * state: what is open is read from `unfolded`, and a press on a title toggles the id there.
 */
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronUp from 'lucide-react-native/icons/chevron-up';
import { Fragment, type ReactNode } from 'react';
import { Card, Column, Line } from '@/ui/Card';
import type { useUnfolded } from '@/ui/Expandable';
import { Press } from '@/ui/Press';
import { Colors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import type { CasTheme } from './ObjectivePage';

/**
 * Derived from the themes query, so a change to the fields it asks for shows up here as a type
 * error.
 */
type CasKlo = NonNullable<CasTheme['keyLearningOutcomes']>[number];
export type CasElaboration = NonNullable<CasKlo['elaborations']>[number];

type ObjectiveTreeProps = {
  themes: readonly CasTheme[];
  /**
   * Themes and KLOs share this one collection, so their ids must differ from each other. With the
   * same id, a theme and a KLO would open and close together.
   */
  unfolded: ReturnType<typeof useUnfolded>;
  /** Buttons beside the title of a theme, and of a KLO. */
  themeTools?: (theme: CasTheme) => ReactNode;
  kloTools?: (klo: CasKlo) => ReactNode;
  /** Shown at the top of an unfolded theme, and of an unfolded KLO. */
  themeHead?: (theme: CasTheme) => ReactNode;
  kloHead?: (klo: CasKlo) => ReactNode;
  /**
   * The KLO and the theme are passed along because an elaboration doesn't name them. The marks
   * screen builds the path in its sheet from both.
   */
  elaboration: (elaboration: CasElaboration, klo: CasKlo, theme: CasTheme) => ReactNode;
};

/** The themes of a subject. Each unfolds into its key learning outcomes (KLOs), and each KLO into its elaborations. */
export const ObjectiveTree = ({
  themes,
  unfolded,
  themeTools,
  kloTools,
  themeHead,
  kloHead,
  elaboration,
}: ObjectiveTreeProps) =>
  themes.map((theme) => (
    <Fold
      key={theme.themeId}
      title={theme.name}
      open={unfolded.has(theme.themeId)}
      onToggle={() => unfolded.toggle(theme.themeId)}
      tools={themeTools?.(theme)}
    >
      {themeHead?.(theme)}
      {theme.keyLearningOutcomes?.map((klo) => (
        <Fold
          key={klo.kloId}
          inner
          title={klo.description}
          open={unfolded.has(klo.kloId)}
          onToggle={() => unfolded.toggle(klo.kloId)}
          tools={kloTools?.(klo)}
        >
          {kloHead?.(klo)}
          {klo.elaborations?.map((one) => (
            <Fragment key={one.elaborationId}>{elaboration(one, klo, theme)}</Fragment>
          ))}
        </Fold>
      ))}
    </Fold>
  ));

type FoldProps = {
  title: string | null;
  open: boolean;
  onToggle: () => void;
  tools?: ReactNode;
  /**
   * Set for a KLO inside a theme: a different background, smaller text, and a title cut after two
   * lines.
   */
  inner?: boolean;
  children: ReactNode;
};

/**
 * The children are mounted only while the card is open, so state kept inside them is lost on
 * folding. Which KLOs are open is held outside, so they are open again when their theme is
 * unfolded. `tools` stand beside the `Press` and not in it, so that a press on them doesn't toggle
 * the card.
 */
function Fold({ title, open, onToggle, tools, inner, children }: FoldProps) {
  const Chevron = open ? ChevronUp : ChevronDown;
  return (
    <Card framed style={{ padding: Spacing.md, backgroundColor: inner ? Colors.surfaceAlt : Colors.surface }}>
      <Line gap="xs">
        <Press
          role="button"
          aria-label={title ?? ''}
          aria-expanded={open}
          onPress={onToggle}
          style={{ flex: 1, minHeight: 44, justifyContent: 'center' }}
        >
          <Line>
            <Chevron size={20} color={Colors.textSecondary} />
            <Column>
              <Words size={inner ? 'base' : 'md'} strong lines={inner ? 2 : undefined}>
                {title}
              </Words>
            </Column>
          </Line>
        </Press>
        {tools}
      </Line>
      {open ? children : null}
    </Card>
  );
}
