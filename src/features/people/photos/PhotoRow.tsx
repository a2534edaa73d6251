/*
 * Draws one student as a card with the picture, the name and class, and two buttons for taking or
 * choosing a photo. Apart from the colours, what it shows follows from its props, and a press ends
 * in `onCamera` or `onFile`. While `busy` holds an id, the controls are disabled in every row, and
 * the row of that student shows a spinner in place of its camera button.
 */
import Camera from 'lucide-react-native/icons/camera';
import Check from 'lucide-react-native/icons/check';
import FileImage from 'lucide-react-native/icons/file-image';
import { ActivityIndicator, View } from 'react-native';
import { IconButton } from '@/ui/Button';
import { Card, Column, Line } from '@/ui/Card';
import { choose } from '@/ui/dialogs';
import { Logo } from '@/ui/Logo';
import { Photo } from '@/ui/Photo';
import { Press } from '@/ui/Press';
import { useScreenColors } from '@/ui/palette';
import { initials } from '@/ui/text';
import { Colors, Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { nameOf, type Student } from './useStudentPhoto';

const GREEN = Tones.emerald.icon;

type PhotoRowProps = {
  student: Student;
  /** The id of the student whose photo is being sent. Meanwhile no other photo can be taken. */
  busy: string | undefined;
  /**
   * The result of either callback is dropped, so a promise returned here must handle its own
   * failure.
   */
  onCamera: () => unknown;
  onFile: () => unknown;
};

export function PhotoRow({ student, busy, onCamera, onFile }: PhotoRowProps) {
  const { primary } = useScreenColors();
  const name = nameOf(student);
  const { photoUrl, rollNumber, className, sectionName } = student;
  // Pressing the picture asks for the way first, while the two buttons skip the question. The
  // answer is compared with the labels, so a renamed label must change in both places. Any other
  // answer, such as Cancel, does nothing.
  async function offer() {
    const way = await choose('Student photo', `Choose a photo for ${name}.`, ['Camera', 'Files', 'Cancel']);
    if (way === 'Camera') onCamera();
    if (way === 'Files') onFile();
  }
  // Spread into both buttons, so that they lock and dim together. `borderColor` must come after
  // `round`, whose transparent border would otherwise win.
  const button = {
    color: primary,
    disabled: !!busy,
    style: { ...round, borderColor: primary, opacity: busy ? 0.4 : 1 },
  };
  return (
    <Card style={{ padding: Spacing.md }}>
      <Line>
        <Press role="button" aria-label={`Change photo for ${name}`} disabled={!!busy} onPress={offer}>
          <Photo uri={photoUrl} initials={initials(name)} size={56}>
            <Logo name="" size={32} />
          </Photo>
          {photoUrl ? (
            <View style={badge}>
              <Check size={12} strokeWidth={3} color={Colors.textOnPrimary} />
            </View>
          ) : null}
        </Press>
        <Column>
          <Words size="md" strong lines={3}>
            {name}
          </Words>
          <Words size="sm" quiet lines={2}>
            {`Roll ${rollNumber || '-'} • ${className || '-'} ${sectionName ?? ''}`}
          </Words>
          <Words size="sm" strong quiet={!photoUrl} color={photoUrl ? GREEN : undefined}>
            {photoUrl ? 'Photo saved' : 'No photo'}
          </Words>
        </Column>
        {busy && busy === student.studentId ? (
          <ActivityIndicator aria-label={`Saving the photo of ${name}`} color={primary} style={round} />
        ) : (
          <IconButton label={`Take photo for ${name}`} icon={Camera} size={20} onPress={onCamera} {...button} />
        )}
        <IconButton label={`Choose photo file for ${name}`} icon={FileImage} size={20} onPress={onFile} {...button} />
      </Line>
    </Card>
  );
}

/**
 * A radius of 22 on a side of 44 makes a circle. The spinner takes the same box, border included,
 * so the row keeps its layout when it replaces the button.
 */
const round = { width: 44, height: 44, borderRadius: 22, borderWidth: 1, borderColor: 'transparent' } as const;
/**
 * The tick of 12 with a padding of 3 on both sides gives a disc 18 wide, which the negative
 * offsets push 2 beyond the corner of the picture.
 */
const badge = {
  position: 'absolute',
  right: -2,
  bottom: -2,
  padding: 3,
  borderRadius: 10,
  backgroundColor: GREEN,
} as const;
