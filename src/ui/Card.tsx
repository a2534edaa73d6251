import type { ReactNode } from 'react';
import { type Role, View, type ViewProps, type ViewStyle } from 'react-native';
import type { Icon } from './Button';
import { Press } from './Press';
import { usePalette } from './palette';
import { Colors, Radius, Shadow, Spacing } from './tokens';
import { InLine, Words } from './Words';

type CardProps = Omit<ViewProps, 'style'> & {
  /** Makes the whole card a button. Such a card must hold no other button, since screen readers couldn't reach it. */
  onPress?: () => unknown;
  /** A border instead of a shadow, for cards on a white background or with content that reaches to the border. */
  framed?: boolean;
  style?: ViewStyle;
};

/** A white box for one entry of a list or one part of a page. */
export function Card({ onPress, framed, style, ...rest }: CardProps) {
  const { surface, border } = usePalette();
  const look: ViewStyle = {
    ...(framed ? { borderWidth: 1, borderColor: border } : Shadow.sm),
    gap: Spacing.sm,
    padding: Spacing.base,
    borderRadius: Radius.lg,
    backgroundColor: surface,
    ...style,
  };
  if (!onPress) return <View style={look} {...rest} />;
  return (
    <Press
      role="button"
      onPress={onPress}
      style={({ pressed }) => ({ ...look, opacity: pressed ? 0.7 : 1 })}
      {...rest}
    />
  );
}

/** A part of a card on a grey background, such as the files of a homework. */
export function Inset({ style, ...rest }: Omit<ViewProps, 'style'> & { style?: ViewStyle }) {
  const { surfaceAlt } = usePalette();
  return (
    <View
      style={{ gap: 2, padding: Spacing.md, borderRadius: Radius.md, backgroundColor: surfaceAlt, ...style }}
      {...rest}
    />
  );
}

type EdgeProps = {
  color: string;
  width?: number;
  /** Marks the upper edge instead of the left one. */
  top?: boolean;
};

/** A coloured line along an edge of the card around it. */
export const Edge = ({ color, width = 3, top = false }: EdgeProps) => (
  <View
    style={{
      position: 'absolute',
      backgroundColor: color,
      ...(top
        ? { top: 0, right: Spacing.md, left: Spacing.md, height: width }
        : { top: Spacing.md, bottom: Spacing.md, left: 0, width }),
      borderBottomRightRadius: width,
      [top ? 'borderBottomLeftRadius' : 'borderTopRightRadius']: width,
    }}
  />
);

type LineProps = {
  /** Puts the children at both ends of the line, such as a name and its state. */
  apart?: boolean;
  /** Begins a second line when there is no more room, as for pills. */
  wrap?: boolean;
  /** Aligns the children at their upper edges instead of their middles. */
  top?: boolean;
  gap?: keyof typeof Spacing;
  role?: Role;
  style?: ViewStyle;
  children?: ReactNode;
};

/** Puts its children beside one another. Long texts break into several lines, so that they push nothing out. */
export const Line = ({ apart, wrap, top, gap = 'sm', role, style, children }: LineProps) => (
  <InLine value={true}>
    <View
      role={role}
      style={{
        flexDirection: 'row',
        alignItems: top ? 'flex-start' : 'center',
        gap: Spacing[gap],
        ...(apart && { justifyContent: 'space-between' }),
        ...(wrap && { flexWrap: 'wrap' }),
        ...style,
      }}
    >
      {children}
    </View>
  </InLine>
);

/** Puts its children below one another. In a `Line` it takes all the width that is left. */
export const Column = ({ gap = 2, children }: { gap?: number; children?: ReactNode }) => (
  <InLine value={false}>
    <View style={{ flex: 1, minWidth: 0, gap }}>{children}</View>
  </InLine>
);

/** Stands in a section that has nothing to list. */
export const EmptyCard = ({ icon: Picture, title, text }: { icon?: Icon; title: string; text?: string }) => (
  <Card style={{ alignItems: 'center', gap: Spacing.xs, padding: Spacing.xl }}>
    {Picture ? <Picture size={28} color={Colors.textTertiary} /> : null}
    <Words size="md" strong centred>
      {title}
    </Words>
    {text ? (
      <Words quiet centred>
        {text}
      </Words>
    ) : null}
  </Card>
);
