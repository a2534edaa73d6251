import X from 'lucide-react-native/icons/x';
import type { ReactNode } from 'react';
import { KeyboardAvoidingView, Modal, Pressable, Text, useWindowDimensions, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { IconButton } from './Button';
import { ToastHost } from './toast';
import { Colors, FontSize, FontWeight, Radius, Spacing } from './tokens';

type SheetProps = {
  open: boolean;
  onClose: () => void;
  title?: string;
  subtitle?: string;
  /** The largest share of the window's height; the smallest with `atLeast`. */
  height?: number;
  atLeast?: number;
  backdrop?: string;
  /** A card in the middle of the screen instead of a sheet from below. */
  centred?: boolean;
  /** False where a tap beside the sheet must not close it. */
  closeOnBackdrop?: boolean;
  style?: ViewStyle;
  children: ReactNode;
};

/** Carries every picker, form and list that rises over a screen. The backdrop, the close button and the system's back button close it. */
export function Sheet({
  open,
  onClose,
  title,
  subtitle,
  height = 0.8,
  atLeast,
  backdrop = Colors.overlay,
  centred = false,
  closeOnBackdrop = true,
  style,
  children,
}: SheetProps) {
  const window = useWindowDimensions();
  const { bottom } = useSafeAreaInsets();
  return (
    <Modal
      visible={open}
      transparent
      animationType={centred ? 'fade' : 'slide'}
      statusBarTranslucent
      onRequestClose={onClose}
    >
      <KeyboardAvoidingView
        behavior="padding"
        style={{
          flex: 1,
          justifyContent: centred ? 'center' : 'flex-end',
          padding: centred ? Spacing.lg : 0,
          backgroundColor: backdrop,
        }}
      >
        <Pressable
          aria-hidden
          tabIndex={-1}
          onPress={closeOnBackdrop ? onClose : undefined}
          style={{ position: 'absolute', top: 0, right: 0, bottom: 0, left: 0 }}
        />
        <View
          aria-modal
          style={{
            maxHeight: window.height * height,
            minHeight: atLeast && window.height * atLeast,
            backgroundColor: Colors.surface,
            borderTopLeftRadius: Radius['2xl'],
            borderTopRightRadius: Radius['2xl'],
            borderBottomLeftRadius: centred ? Radius['2xl'] : 0,
            borderBottomRightRadius: centred ? Radius['2xl'] : 0,
            paddingBottom: centred ? Spacing.base : Math.max(bottom, Spacing.base),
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
          {title === undefined ? null : (
            <View style={{ flexDirection: 'row', alignItems: 'center', padding: Spacing.base, gap: Spacing.sm }}>
              <View style={{ flex: 1 }}>
                <Text
                  role="heading"
                  numberOfLines={2}
                  style={{ fontSize: FontSize.lg, fontWeight: FontWeight.bold, color: Colors.text }}
                >
                  {title}
                </Text>
                {subtitle ? (
                  <Text style={{ fontSize: FontSize.sm, color: Colors.textSecondary }}>{subtitle}</Text>
                ) : null}
              </View>
              <IconButton
                label="Close"
                icon={X}
                size={18}
                onPress={onClose}
                style={{ borderRadius: Radius.full, backgroundColor: Colors.surfaceAlt }}
              />
            </View>
          )}
          {children}
        </View>
      </KeyboardAvoidingView>
      <ToastHost />
    </Modal>
  );
}
