import { useSendOnce } from '@/data/sendOnce';
import { Button } from '@/ui/Button';
import { Line } from '@/ui/Card';
import { Sheet } from '@/ui/Sheet';
import { capitalised } from '@/ui/text';
import { Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { type SetWork, sameRoom, type WorkKind } from './kinds';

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
  const [send, sending] = useSendOnce(
    kind.remove,
    { done: ['Success', `${noun} deleted successfully!`, 'always'], refused: ['Error'] },
    {
      async holds({ id }, server) {
        const left = work && (await sameRoom(kind, work, server));
        return left && !left.some((one) => kind.id(one) === id);
      },
    },
  );
  async function confirmDelete() {
    if (work && (await send({ id: kind.id(work) ?? '' }))) onDeleted(work);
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
