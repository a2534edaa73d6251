import { useId } from 'react';
import { Animated, View } from 'react-native';
import { useBack } from '@/platform/useBack';
import { Button } from './Button';
import { type OpenDialog, useDialogs } from './dialogs';
import { useRise } from './Sheet';
import { ScrollView } from './scrolling';
import { Colors, Radius, Shadow, Spacing, Tones } from './tokens';
import { Window } from './Window';
import { Words } from './Words';

/** Draws one dialog at a time. Each gets a new window, so that it stands above everything that has opened since the last one. */
export function DialogHost() {
  const question = useDialogs((state) => state.open[0]);
  return question ? <Dialog key={question.number} {...question} /> : null;
}

function Dialog({ title, text, choices, answer }: OpenDialog) {
  const leave = () => answer(-1);
  useBack(leave);
  const words = useId();
  const { dusk } = useRise();
  return (
    // The window itself has no animation, since browsers give a window the focus only when its animation has ended. Until then, keys would
    // press the buttons below it.
    <Window aria-label={title} transparent animationType="none" onRequestClose={leave}>
      <Animated.View
        style={{
          flex: 1,
          opacity: dusk,
          alignItems: 'center',
          justifyContent: 'center',
          padding: Spacing.xl,
          backgroundColor: Colors.overlay,
        }}
      >
        <View
          role="alertdialog"
          aria-modal
          aria-label={title}
          aria-describedby={text ? words : undefined}
          style={{
            ...Shadow.lg,
            width: '100%',
            maxWidth: 400,
            maxHeight: '100%',
            gap: Spacing.md,
            padding: Spacing.xl,
            borderRadius: Radius.lg,
            backgroundColor: Colors.surface,
          }}
        >
          <Words heading size="lg" bold>
            {title}
          </Words>
          {text ? (
            <ScrollView style={{ flexGrow: 0 }}>
              <Words id={words} quiet style={{ lineHeight: 20 }}>
                {text}
              </Words>
            </ScrollView>
          ) : null}
          <View style={{ flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: Spacing.sm }}>
            {choices.map((choice, at) => (
              <Button
                key={choice.text}
                label={choice.text}
                look={choice.style === 'cancel' ? 'plain' : 'filled'}
                color={choice.style === 'destructive' ? Tones.red.icon : Colors.primary}
                onPress={() => answer(at)}
              />
            ))}
          </View>
        </View>
      </Animated.View>
    </Window>
  );
}
