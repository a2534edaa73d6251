import X from 'lucide-react-native/icons/x';
import { type ReactNode, useEffect, useState } from 'react';
import { Animated, KeyboardAvoidingView, useWindowDimensions, View, type ViewStyle } from 'react-native';
import { SafeAreaInsetsContext, useSafeAreaInsets } from 'react-native-safe-area-context';
import { inBrowser } from '@/platform/browser';
import { useBack } from '@/platform/useBack';
import { IconButton } from './Button';
import { SheetPlace } from './Note';
import { usePressWindow } from './Press';
import { PageEnd } from './pageEnd';
import { Palette, palettes } from './palette';
import { ScrollView } from './scrolling';
import { ToastHost } from './toast';
import { Colors, Radius, Spacing } from './tokens';
import { Window } from './Window';
import { Words } from './Words';

type SheetProps = {
  open: boolean;
  onClose: () => void;
  /** Called when the sheet is on the screen. */
  onShow?: () => void;
  /** Stands at the top of the sheet, and is what screen readers call it. */
  title: string;
  /** False if the children themselves draw the first row, with the title and the `CloseButton`. */
  titled?: boolean;
  subtitle?: string;
  /** What screen readers call the close button. */
  closeLabel?: string;
  /** The largest share of the window's height that the sheet takes, from 0 to 1. */
  height?: number;
  /** Keeps the sheet at its largest height. Without this, a sheet grows and shrinks while its content is loaded or searched. */
  fixed?: boolean;
  backdrop?: string;
  /** A card in the middle of the screen instead of a sheet from below. */
  centred?: boolean;
  /** False where a tap beside the sheet must not close it. */
  closeOnBackdrop?: boolean;
  style?: ViewStyle;
  children: ReactNode;
};

/** Holds a picker, form or list over a screen. The backdrop, the close button and the phone's back button close it. */
export const Sheet = ({ open, onShow, ...sheet }: SheetProps) =>
  open ? (
    <Window aria-label={sheet.title} transparent animationType="none" onShow={onShow} onRequestClose={sheet.onClose}>
      <Risen {...sheet} />
      <ToastHost />
    </Window>
  ) : null;

type SheetPageProps = {
  gap?: keyof typeof Spacing;
  /** Stays below while the rest scrolls, such as the button of a form. */
  footer?: ReactNode;
  children?: ReactNode;
};

/** Lets the content of a sheet scroll, since it may be longer than the screen. */
export const SheetPage = ({ gap = 'base', footer, children }: SheetPageProps) => (
  <>
    <ScrollView style={{ flexGrow: 0 }} contentContainerStyle={{ gap: Spacing[gap], paddingHorizontal: Spacing.base }}>
      {children}
    </ScrollView>
    {footer ? <View style={{ marginTop: 'auto', padding: Spacing.base, paddingBottom: 0 }}>{footer}</View> : null}
  </>
);

/** The ✕ at the end of a sheet's first row. */
export const CloseButton = ({ onClose, closeLabel = 'Close' }: Pick<SheetProps, 'onClose' | 'closeLabel'>) => (
  <IconButton
    label={closeLabel}
    icon={X}
    size={18}
    onPress={onClose}
    style={{ borderRadius: Radius.full, backgroundColor: Colors.surfaceAlt }}
  />
);

/** Animates a window that opens: its sheet moves up by `offset`, and the screen behind it darkens by `dusk`. Closing has no animation. */
export function useRise() {
  const [offset] = useState(() => new Animated.Value(500));
  const [dusk] = useState(() => new Animated.Value(0));
  const window = usePressWindow();
  useEffect(() => {
    const native = { useNativeDriver: !inBrowser, isInteraction: false };
    window?.setRising(true);
    Animated.parallel([
      Animated.spring(offset, { toValue: 0, damping: 22, stiffness: 220, overshootClamping: true, ...native }),
      Animated.timing(dusk, { toValue: 1, duration: 180, ...native }),
    ]).start(() => window?.setRising(false));
  }, [offset, dusk, window]);
  return { offset, dusk };
}

/** The open sheet. It is mounted each time the sheet opens, which starts its animation. */
function Risen({
  onClose,
  title,
  titled = true,
  subtitle,
  closeLabel,
  height = 0.8,
  fixed = false,
  backdrop = Colors.overlay,
  centred = false,
  closeOnBackdrop = true,
  style,
  children,
}: Omit<SheetProps, 'open' | 'onShow'>) {
  const window = useWindowDimensions();
  const insets = useSafeAreaInsets();
  const { offset, dusk } = useRise();
  useBack(onClose);
  return (
    <KeyboardAvoidingView
      behavior="padding"
      style={{ flex: 1, justifyContent: centred ? 'center' : 'flex-end', padding: centred ? Spacing.lg : 0 }}
    >
      <Animated.View style={{ ...everywhere, opacity: dusk, backgroundColor: backdrop }}>
        {/* This isn't a button, since a button would get the focus when the sheet opens. */}
        <View
          aria-hidden
          onStartShouldSetResponder={() => true}
          onResponderRelease={closeOnBackdrop ? onClose : undefined}
          style={{ flex: 1 }}
        />
      </Animated.View>
      <Animated.View
        // In browsers the `Window` around the sheet has this property already.
        aria-modal={inBrowser ? undefined : true}
        style={{
          ...(centred ? { opacity: dusk } : { transform: [{ translateY: offset }] }),
          // The sheet shrinks when the keyboard opens, so that the field at its top stays on the screen.
          flexShrink: 1,
          alignSelf: 'center',
          width: '100%',
          maxWidth: 640,
          maxHeight: window.height * height,
          flexGrow: fixed ? 1 : 0,
          backgroundColor: Colors.surface,
          borderTopLeftRadius: Radius['2xl'],
          borderTopRightRadius: Radius['2xl'],
          borderBottomLeftRadius: centred ? Radius['2xl'] : 0,
          borderBottomRightRadius: centred ? Radius['2xl'] : 0,
          paddingBottom: centred ? Spacing.base : Math.max(insets.bottom, Spacing.base),
          ...style,
        }}
      >
        {centred ? null : (
          <View
            style={{
              alignSelf: 'center',
              width: 40,
              height: 4,
              borderRadius: 2,
              marginTop: 10,
              backgroundColor: Colors.border,
            }}
          />
        )}
        {titled ? (
          <View style={{ flexDirection: 'row', alignItems: 'center', padding: Spacing.base, gap: Spacing.sm }}>
            <View style={{ flex: 1 }}>
              <Words heading size="lg" bold lines={2}>
                {title}
              </Words>
              {subtitle ? (
                <Words size="sm" quiet lines={2}>
                  {subtitle}
                </Words>
              ) : null}
            </View>
            <CloseButton onClose={onClose} closeLabel={closeLabel} />
          </View>
        ) : null}
        <SafeAreaInsetsContext value={{ ...insets, bottom: 0 }}>
          <PageEnd value={Spacing.base}>
            <SheetPlace value={offset}>
              <Palette value={inSheet}>{children}</Palette>
            </SheetPlace>
          </PageEnd>
        </SafeAreaInsetsContext>
      </Animated.View>
    </KeyboardAvoidingView>
  );
}

/** Gives pages and lists in a sheet its white background instead of a screen's grey one. */
const inSheet = { ...palettes.light, background: Colors.surface };

const everywhere = { position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 } as const;
