/*
 * Lets a person pick files for the form and remove them again. Picking uploads at once, before the
 * form is saved, and the result is then put into the form's list. That list belongs to the form
 * and is changed here only through `onFiles`.
 */
import Paperclip from 'lucide-react-native/icons/paperclip';
import { View } from 'react-native';
import { useUploadLabel } from '@/core/files';
import type { useFormFiles } from '@/core/formFiles';
import { Button } from '@/ui/Button';
import { Line } from '@/ui/Card';
import { capitalised } from '@/ui/text';
import { Colors, Radius, Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { deleteStoredWorkFile, type FormFile, pickAndUploadWorkFile } from '../workFiles';
import type { WorkKind } from './kinds';

type FormFilesProps = {
  kind: WorkKind;
  files: readonly FormFile[];
  /**
   * Takes a function from the latest list to the next one, not a finished list. An upload takes
   * time, and a list remembered from its start could be out of date at its end.
   */
  onFiles: (change: (files: readonly FormFile[]) => readonly FormFile[]) => void;
  /** Stores and deletes the files. */
  held: ReturnType<typeof useFormFiles>;
  /**
   * Blocks picking as well as removing, so that the list can't be changed by hand during an upload
   * or a save.
   */
  disabled: boolean;
};

/** The part of the form that adds and removes files. */
export function FormFiles({ kind, files, onFiles, held, disabled }: FormFilesProps) {
  const { noun, words, severalFiles } = kind;
  async function pick() {
    const picked = await held.busily((signal) => pickAndUploadWorkFile(kind.kind, signal));
    // An upload that yields nothing leaves the list alone. Otherwise, with `severalFiles`, a list
    // of A and a pick of B give A, B; without it, B takes the place of A.
    if (picked) onFiles((old) => (severalFiles ? [...old, ...picked] : picked));
  }
  return (
    <View style={{ gap: Spacing.sm }}>
      <Words size="sm" strong quiet>{`${capitalised(noun)} Files`}</Words>
      <Button
        label={files.length ? words.pickAgain : words.pick}
        busyLabel={useUploadLabel('Uploading...')}
        look="outlined"
        color={Tones.blue.icon}
        disabled={disabled}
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
            disabled={disabled}
            onPress={() => deleteStoredWorkFile(held, file, onFiles)}
          />
        </Line>
      ))}
    </View>
  );
}
