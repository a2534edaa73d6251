/*
 * Draws the chat with the AI assistant for principals and teachers, who share one component and
 * differ only in an `Asker` object. The messages, the typed text, the tokens and the state of a
 * request live in `useAssistant`; the parts here show them and pass typing and sending back to it.
 * A question thus goes from the question bar to `ask`, and returns as an entry in `messages`, with
 * a "Thinking…" bubble in between. The remaining tokens appear in the header, and also in the
 * welcome text as long as there are no messages.
 */
import Bot from 'lucide-react-native/icons/bot';
import Info from 'lucide-react-native/icons/info';
import Send from 'lucide-react-native/icons/send';
import Sparkles from 'lucide-react-native/icons/sparkles';
import Zap from 'lucide-react-native/icons/zap';
import { type ComponentRef, type ReactNode, useRef } from 'react';
import { type TextInput, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { QuickAccessHeader } from '@/common/headers/QuickAccessHeader';
import { AboveKeyboard } from '@/ui/AboveKeyboard';
import { IconButton } from '@/ui/Button';
import { Card, Column, Line } from '@/ui/Card';
import { Field } from '@/ui/Field';
import { IconWords, Spinner } from '@/ui/IconWords';
import { PageNotes, useNoteRoom } from '@/ui/Note';
import { Pill } from '@/ui/Pill';
import { useScreenColors } from '@/ui/palette';
import { ScrollView } from '@/ui/scrolling';
import { Colors, Radius, RoleColors, Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { SkillsetBar } from './SkillsetBar';
import { type AiChatMessage, useAssistant } from './useAssistant';

type Tokens = { remaining: number; allocated: number };
/**
 * Holds all that differs between the roles. A new difference belongs here and not in a test of
 * `role` inside the chat.
 */
type Asker = {
  role: 'Principal' | 'Teacher';
  gradient: readonly [string, string];
  light: string;
  /**
   * A function and not a text, since the roles word the sentence differently and only one mentions
   * the allocated amount.
   */
  tokens: (tokens: Tokens) => string;
  /** The keyboard's return key sends the question instead of starting a new line. */
  returnSends: boolean;
};

const principal: Asker = {
  role: 'Principal',
  gradient: [Tones.red.ink, Tones.red.icon],
  light: RoleColors.Principal.light,
  tokens: ({ remaining }) => `${remaining} tokens remaining`,
  returnSends: false,
};
const teacher: Asker = {
  role: 'Teacher',
  gradient: [Tones.emerald.ink, Tones.emerald.icon],
  light: '#F0FDF4',
  // With 40 of 100 left this gives "You have 40 tokens remaining (100 allocated)". An allocation
  // of 0 drops the brackets.
  tokens: ({ remaining, allocated }) =>
    `You have ${remaining} tokens remaining${allocated > 0 ? ` (${allocated} allocated)` : ''}`,
  returnSends: true,
};

export const PrincipalAiScreen = () => <AiChat {...principal} />;
export const TeacherAiScreen = () => <AiChat {...teacher} />;

/** The chat with the school's AI assistant. */
function AiChat({ role, gradient, light, tokens, returnSends }: Asker) {
  const { primary } = useScreenColors();
  // What is not named here stays in `skillsets` and is spread into `SkillsetBar`, so a new field
  // of the hook reaches that bar unless it is taken out here.
  const { messages, allocation, thinking, text, type, ask, busy, ...skillsets } = useAssistant();
  // Used to jump to the end whenever the content changes its height, which covers new messages and
  // the "Thinking…" bubble. The jump is not animated, so a long chat does not roll past.
  const scroll = useRef<ComponentRef<typeof ScrollView>>(null);
  // Added to the padding below the messages, so that the last one can be scrolled clear of the
  // notes at the bottom of the same area.
  const noteRoom = useNoteRoom();
  // While `allocation` is missing, the header has no pill and the welcome text gets an empty
  // sentence. Unknown tokens are therefore never shown as 0.
  return (
    <View style={{ flex: 1, backgroundColor: Colors.background }}>
      <QuickAccessHeader
        role={role}
        gradient={gradient}
        icon={Sparkles}
        title="AI Assistant"
        subtitle={skillsets.skillset?.name || 'Select a skillset'}
        rightAction={
          allocation ? (
            <Pill
              icon={Zap}
              text={String(allocation.remaining)}
              colors={['rgba(0, 0, 0, 0.25)', Colors.textOnPrimary]}
            />
          ) : null
        }
      />
      <AboveKeyboard>
        <SkillsetBar {...skillsets} light={light} />
        <View style={{ flex: 1 }}>
          <ScrollView
            ref={scroll}
            onContentSizeChange={() => scroll.current?.scrollToEnd({ animated: false })}
            contentContainerStyle={{
              flexGrow: 1,
              gap: Spacing.md,
              padding: Spacing.base,
              paddingBottom: Spacing.base + noteRoom,
            }}
          >
            {messages.length ? null : <Welcome light={light} tokens={allocation ? tokens(allocation) : ''} />}
            {messages.map((message) => (
              <Message key={message.id} message={message} />
            ))}
            {thinking ? (
              <Reply>
                <IconWords icon={Spinner} tint={primary} quiet>
                  Thinking…
                </IconWords>
              </Reply>
            ) : null}
          </ScrollView>
          <PageNotes bottom={Spacing.base} />
        </View>
        <QuestionBar text={text} onType={type} onAsk={ask} busy={busy} returnSends={returnSends} />
      </AboveKeyboard>
    </View>
  );
}

/**
 * Its `flex: 1` centres it only because the scrolled content has `flexGrow: 1` and so fills the
 * height. An empty `tokens` leaves out the card.
 */
function Welcome({ light, tokens }: { light: string; tokens: string }) {
  const { primary } = useScreenColors();
  return (
    <View style={{ flex: 1, alignItems: 'center', justifyContent: 'center', gap: Spacing.md }}>
      <View style={{ padding: Spacing.lg, borderRadius: Radius.full, backgroundColor: light }}>
        <Bot size={48} color={primary} />
      </View>
      <Words heading size="xl" bold>
        Ask anything
      </Words>
      <Words quiet centred>
        Select a skillset above and type your question. Your AI assistant is ready to help.
      </Words>
      {tokens ? (
        <Card framed style={{ padding: Spacing.md, backgroundColor: light }}>
          <IconWords icon={Info} strong color={primary}>
            {tokens}
          </IconWords>
        </Card>
      ) : null}
    </View>
  );
}

type MessageProps = { message: AiChatMessage };

/**
 * Questions stand on the right and may carry "No answer"; replies stand on the left with their
 * cost. The loose comparison with null also catches undefined, while a cost of 0 is still written
 * as "0 tokens".
 */
function Message({ message: { role, content, tokensUsed, unanswered } }: MessageProps) {
  const { primary } = useScreenColors();
  return role === 'user' ? (
    <View style={{ alignItems: 'flex-end', gap: Spacing.xs }}>
      <View style={{ ...bubble, backgroundColor: primary }}>
        <Words color={Colors.textOnPrimary}>{content}</Words>
      </View>
      {unanswered ? (
        <Words size="sm" strong color={Tones.red.ink}>
          No answer
        </Words>
      ) : null}
    </View>
  ) : (
    <Reply>
      <Words>{content}</Words>
      {tokensUsed == null ? null : (
        <Words size="xs" quiet style={{ alignSelf: 'flex-end' }}>
          {tokensUsed} tokens
        </Words>
      )}
    </Reply>
  );
}

/**
 * Frames both finished answers and "Thinking…", so they look alike. The live region lets screen
 * readers announce new content without moving the focus.
 */
const Reply = ({ children }: { children: ReactNode }) => (
  <View style={{ flexDirection: 'row', gap: Spacing.sm }}>
    <View style={{ ...avatar, backgroundColor: useScreenColors().primary }}>
      <Bot size={16} color={Colors.textOnPrimary} />
    </View>
    <View
      aria-live="polite"
      style={{ ...bubble, borderWidth: 1, borderColor: Colors.border, backgroundColor: Colors.surface }}
    >
      {children}
    </View>
  </View>
);

/**
 * Shared by questions and replies. The limit of 78% leaves a gap on the far side, which shows
 * whose message it is.
 */
const bubble = { maxWidth: '78%', gap: Spacing.xs, padding: Spacing.md, borderRadius: Radius.lg } as const;
/**
 * The radius is half of the width, which makes a circle; change both together.
 */
const avatar = { width: 28, height: 28, alignItems: 'center', justifyContent: 'center', borderRadius: 14 } as const;

type QuestionBarProps = {
  text: string;
  onType: (text: string) => void;
  onAsk: () => Promise<unknown>;
  /**
   * Blocks the "Send" button but not the field, so the next question can be typed while a reply is
   * awaited.
   */
  busy: boolean;
  returnSends: boolean;
};

/**
 * The text belongs to the parent, so this bar cannot clear or restore it; it only reports typing
 * and sending.
 */
function QuestionBar({ text, onType, onAsk, busy, returnSends }: QuestionBarProps) {
  const { primary } = useScreenColors();
  // The inset is added to the padding, which keeps the field above the system's bar while the
  // background reaches the edge.
  const { bottom } = useSafeAreaInsets();
  const field = useRef<ComponentRef<typeof TextInput>>(null);
  // Text of spaces alone closes the button as well, in the same way as an empty field.
  const closed = busy || !text.trim();
  // Runs only for the return key. The promise is not awaited, so the focus comes back after 50 ms
  // and not after the answer. The field may be gone by then, hence the `?.`.
  function submit() {
    void onAsk();
    // Browsers take the focus from the field after the return key. This gives it back for the next question.
    setTimeout(() => field.current?.focus(), 50);
  }
  // `submitBehavior` is for phones, and `blurOnSubmit` for browsers.
  const keyboard = { submitBehavior: 'submit', blurOnSubmit: true, returnKeyType: 'send' } as const;
  // When `returnSends` is false, the spread adds nothing, and the return key starts a new line in
  // the multiline field. The question can then be sent only with the button.
  return (
    <Line
      gap="sm"
      style={{
        padding: Spacing.md,
        paddingBottom: Spacing.md + bottom,
        borderTopWidth: 1,
        borderColor: Colors.border,
        backgroundColor: Colors.surface,
      }}
    >
      <Column>
        <Field
          ref={field}
          multiline
          label="Question"
          labelled={false}
          placeholder="Ask your question…"
          maxLength={1000}
          value={text}
          onChangeText={onType}
          frame={{ minHeight: 48, maxHeight: 120, alignItems: 'stretch' }}
          {...(returnSends && { ...keyboard, onSubmitEditing: submit })}
        />
      </Column>
      <IconButton
        label="Send"
        icon={Send}
        color={Colors.textOnPrimary}
        disabled={closed}
        onPress={onAsk}
        style={{ width: 48, height: 48, borderRadius: 24, backgroundColor: closed ? Colors.border : primary }}
      />
    </Line>
  );
}
