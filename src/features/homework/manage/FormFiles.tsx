import Paperclip from 'lucide-react-native/icons/paperclip';
import { View } from 'react-native';
import { useUploadLabel } from '@/core/files';
import { amount } from '@/core/money';
import { useServer } from '@/data/server';
import { Button } from '@/ui/Button';
import { Line } from '@/ui/Card';
import { capitalised } from '@/ui/text';
import { Colors, Radius, Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { deleteStoredWorkFile, type FormFile, keptFile, pickAndUploadWorkFile } from '../workFiles';
import { loadWork, type WorkKind } from './kinds';

const nameIn = (path: string) => path.split('?')[0]?.split('/').at(-1);

type FormFilesProps = {
  kind: WorkKind;
  isNew: boolean;
  files: readonly FormFile[];
  onFiles: (change: (files: readonly FormFile[]) => readonly FormFile[]) => void;
  /** True while a file is being uploaded or deleted. Meanwhile no other file can be added or removed, and the form can't be saved. */
  busy: boolean;
  onBusy: (busy: boolean) => void;
};

/** The part of the form that adds and removes files. */
export function FormFiles({ kind, isNew, files, onFiles, busy, onBusy }: FormFilesProps) {
  const { noun, words, severalFiles } = kind;
  const server = useServer();
  async function pick() {
    onBusy(true);
    const picked = await pickAndUploadWorkFile(kind.kind);
    onBusy(false);
    if (picked) onFiles((old) => (severalFiles ? [...old, ...picked] : picked));
  }
  /** Whether a homework at the school may use the file: new homework may have been saved there although the server's answer got lost. */
  async function isUsed({ fileUrl }: FormFile) {
    if (!isNew) return false;
    const found = await loadWork(kind, { classId: null, subjectId: null }, server).catch(() => null);
    const works = found?.rows;
    // If the list could not be loaded or is not complete, nobody can tell. Then the file counts as used.
    return (
      !works ||
      works.length < (amount(found.total) || 0) ||
      works.some((work) => kind.files(work)?.some((one) => nameIn(keptFile(one).fileUrl) === nameIn(fileUrl)))
    );
  }
  async function remove(file: FormFile) {
    onBusy(true);
    const removed = severalFiles || (await isUsed(file)) || (await deleteStoredWorkFile(file));
    onBusy(false);
    if (removed) onFiles((old) => old.filter((one) => one !== file));
  }
  return (
    <View style={{ gap: Spacing.sm }}>
      <Words size="sm" strong quiet>{`${capitalised(noun)} Files`}</Words>
      <Button
        label={files.length ? words.pickAgain : words.pick}
        busyLabel={useUploadLabel('Uploading...')}
        look="outlined"
        color={Tones.blue.icon}
        disabled={busy}
        onPress={pick}
        style={{ borderStyle: 'dashed', borderColor: Tones.blue.icon }}
      />
      {severalFiles || !files.length ? (
        <Words size="sm" quiet centred>
          {words.optional}
        </Words>
      ) : null}
      {files.map((file) => (
        <Line
          key={file.fileUrl}
          style={{ paddingLeft: Spacing.md, borderRadius: Radius.md, backgroundColor: Colors.surfaceAlt }}
        >
          <Paperclip size={18} color={Colors.textSecondary} />
          <Words lines={1} style={{ flex: 1 }}>
            {file.shown}
          </Words>
          <Button
            look="plain"
            label="Remove"
            spoken={`Remove ${file.shown}`}
            color={Tones.red.icon}
            disabled={busy}
            onPress={() => remove(file)}
          />
        </Line>
      ))}
    </View>
  );
}
