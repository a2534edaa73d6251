import type { ReactNode } from 'react';
import { View } from 'react-native';
import { create } from 'zustand';
import { Press } from './Press';
import { AT_TOP } from './pageEnd';
import { Colors, Radius, Shadow, Spacing } from './tokens';
import { Words } from './Words';

type ToastKind = 'success' | 'error';
type Shown = { kind: ToastKind; title: string; text?: string };

export const useToast = create<{ shown: Shown | null }>()(() => ({ shown: null }));
let timer: ReturnType<typeof setTimeout> | undefined;
const hide = () => useToast.setState({ shown: null });

/** Shows a short message at the top of the screen, above everything else, for `time` milliseconds. */
export function toast(kind: ToastKind, title: string, text?: string, time = 4000) {
  clearTimeout(timer);
  useToast.setState({ shown: { kind, title, text } });
  timer = setTimeout(hide, time);
}

const ToastCard = ({ title, text, bar }: Omit<Shown, 'kind'> & { bar: string }) => (
  <View style={{ ...card, borderLeftColor: bar }}>
    <Words size="md" bold>
      {title}
    </Words>
    {text ? <Words color="gray">{text}</Words> : null}
  </View>
);

const card = {
  ...Shadow.md,
  backgroundColor: Colors.surface,
  borderLeftWidth: 5,
  borderRadius: Radius.sm,
  paddingHorizontal: 15,
  paddingVertical: Spacing.md,
  gap: 2,
} as const;

/** How each kind of toast is drawn. */
export const toastConfig: Record<ToastKind, (toast: Omit<Shown, 'kind'>) => ReactNode> = {
  success: (toast) => <ToastCard {...toast} bar="green" />,
  error: (toast) => <ToastCard {...toast} bar="red" />,
};

/** Draws the toast. It stands at the app's root and again in every open sheet, since a sheet covers the root. */
export function ToastHost({ config = toastConfig }: { config?: typeof toastConfig }) {
  const shown = useToast((state) => state.shown);
  if (!shown) return null;
  return (
    <Press role="alert" aria-live="polite" onPress={hide} style={AT_TOP}>
      {config[shown.kind](shown)}
    </Press>
  );
}
