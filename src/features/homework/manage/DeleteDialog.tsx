/*
 * Asks for confirmation and then has the server delete one piece of work. The sheet is open
 * exactly while `work` is set, so the parent owns that state. A successful deletion is only
 * reported through `onDeleted`; the sheet closes when the parent clears `work`.
 */
import { useSend } from '@/data/send';
import { Button, CancelButton } from '@/ui/Button';
import { Line } from '@/ui/Card';
import { Sheet } from '@/ui/Sheet';
import { capitalised } from '@/ui/text';
import { Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import type { SetWork, WorkKind } from './kinds';

type DeleteDialogProps = {
  kind: WorkKind;
  /** The work to delete. Without it, the dialog is closed. */
  work: SetWork | undefined;
  onClose: () => void;
  onDeleted: (work: SetWork) => void;
};

/** Asks whether to delete a homework or an assignment. The dialog stays open if the server refuses. */
export function DeleteDialog({ kind, work, onClose, onDeleted }: DeleteDialogProps) {
  const noun = capitalised(kind.noun);
  const [send, sending] = useSend(kind.remove, {
    done: ['Success', `${noun} deleted successfully!`, 'always'],
    refused: ['Error'],
  });
  async function confirmDelete() {
    if (!work) return;
    const id = kind.id(work) ?? '';
    // `onDeleted` gets the work for which the button was pressed, not the one shown when the
    // answer arrives. The parent compares the two, so a late answer doesn't close a dialog that
    // was meanwhile opened for other work.
    if (await send({ id })) onDeleted(work);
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
      <Words strong>{work?.title}</Words>
      <Words quiet>{kind.words.sure}</Words>
      <Line>
        <CancelButton color={Tones.blue.icon} disabled={sending} onPress={onClose} />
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
