import { Button } from '@/ui/Button';
import { Line } from '@/ui/Card';
import { noteChange } from '@/ui/changes';
import { useSend } from '@/ui/data';
import { Sheet } from '@/ui/Sheet';
import { capitalised } from '@/ui/text';
import { Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import type { SetWork, WorkKind } from './kinds';

type DeleteDialogProps = {
  kind: WorkKind;
  /** What is to be deleted; nothing while nobody wants to. */
  work: SetWork | undefined;
  onClose: () => void;
  onDeleted: (work: SetWork) => void;
};

/** Asks back before work is deleted, and stays until it is. */
export function DeleteDialog({ kind, work, onClose, onDeleted }: DeleteDialogProps) {
  const noun = capitalised(kind.noun);
  const [send, sending] = useSend(kind.remove, {
    done: ['Success', `${noun} deleted successfully!`, 'always'],
    refused: ['Error'],
  });
  async function confirmDelete() {
    if (!work) return;
    if (await send({ id: kind.id(work) ?? '' })) onDeleted(work);
    // Without an answer it may be gone all the same.
    else noteChange();
  }
  const title = `Delete ${noun}`;
  return (
    <Sheet
      title={title}
      titled={false}
      centred
      open={!!work}
      onClose={onClose}
      style={{ gap: Spacing.base, padding: Spacing.xl }}
    >
      <Words heading size="lg" bold>
        {title}
      </Words>
      <Words quiet>{kind.words.sure}</Words>
      <Line>
        <Button label="Cancel" look="outlined" color={Tones.blue.icon} onPress={onClose} style={{ flex: 1 }} />
        <Button
          label="Delete"
          busyLabel="Deleting..."
          busy={sending}
          color={Tones.red.icon}
          onPress={confirmDelete}
          style={{ flex: 1 }}
        />
      </Line>
    </Sheet>
  );
}
