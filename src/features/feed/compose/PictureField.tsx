/*
 * Lets a person pick pictures, uploads them and shows them with a way to remove each. The list
 * belongs to the form: this component only hands it functions that turn the old list into a new
 * one. Picking runs inside `held.busily`, which supplies the signal that can stop the uploads, and
 * removal goes through `held.remove`. What differs between a post and its question comes from the
 * `kinds` table.
 */
import ImagePlus from 'lucide-react-native/icons/image-plus';
import { View } from 'react-native';
import { FileService, type PickedFile, Uploads, useUploadLabel } from '@/core/files';
import type { useFormFiles } from '@/core/formFiles';
import { explain } from '@/data/ask';
import { Button } from '@/ui/Button';
import { tell } from '@/ui/dialogs';
import { pickImages, Thumbnails } from '@/ui/pictures';
import { Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import type { Picture } from './post';

export const uploadNewsfeedImage = (image: PickedFile, folderPath: string, signal?: AbortSignal) =>
  FileService.upload(image, { ...Uploads.postImage, folder: folderPath }, 0, signal);
type Told = readonly [title: string, text: string];
type Stored = Awaited<ReturnType<typeof uploadNewsfeedImage>>;

const kinds = {
  post: {
    label: 'Image URLs',
    pick: 'Upload Photo',
    picking: 'Uploading to Bunny...',
    // `pick` passes a position to both kinds, but pictures of a post share one folder, while those
    // of a question get theirs by position.
    folder: () => Uploads.postImage.folder,
    // The key is the file's id here, but its name for a question.
    key: ({ fileId }: Stored) => fileId,
    stored: ['Uploaded', 'Photo uploaded to Bunny CDN successfully.'] as Told,
    notStored: (error: Error): Told => ['Upload failed', explain(error, 'Failed to upload photo.')],
    removed: ['Image deleted successfully!', 'Failed to delete image. Please try again.'],
  },
  question: {
    label: 'Question Images',
    pick: 'Upload Question Images',
    picking: 'Uploading...',
    folder: (at: number) => Uploads.questionImage(at).folder,
    key: ({ fileName }: Stored) => fileName,
    stored: ['Success', 'Question images uploaded successfully!'] as Told,
    notStored: (_: Error): Told => ['Error', 'Failed to upload question images. Please try again.'],
    removed: ['Question image deleted successfully!', 'Failed to delete question image. Please try again.'],
  },
} as const;

type PictureFieldProps = {
  of: keyof typeof kinds;
  pictures: readonly Picture[];
  onChange: (change: (pictures: readonly Picture[]) => Picture[]) => void;
  /** Stores and deletes the pictures. */
  held: ReturnType<typeof useFormFiles>;
  disabled: boolean;
};

/** The pictures of a post or of its question. Chosen pictures are stored at once. If one of them fails, none is added. */
export function PictureField({ of, pictures, onChange, held, disabled }: PictureFieldProps) {
  const kind = kinds[of];

  async function pick(signal: AbortSignal) {
    const images = await pickImages();
    // Nothing was chosen, or the work was stopped while the picker was open.
    if (!images.length || signal.aborted) return;
    try {
      const stored = await Promise.all(images.map((image, at) => uploadNewsfeedImage(image, kind.folder(at), signal)));
      // Results keep the order of picking. The titles count from 0 in each round, so two pictures
      // become question-0 and question-1.
      const added = stored.map((one, at) => ({
        uri: one.cdnUrl,
        name: one.fileName ?? '',
        title: `question-${at}`,
        key: kind.key(one),
      }));
      // Reached only when all uploads have succeeded.
      onChange((old) => [...old, ...added]);
      tell(...kind.stored);
    } catch (error) {
      // A stopped upload is no failure to report, so it ends without a message.
      if ((error as Error).name !== 'AbortError') tell(...kind.notStored(error as Error));
    }
  }

  return (
    <View style={{ gap: Spacing.sm }}>
      <Words size="sm" strong quiet>
        {kind.label}
      </Words>
      <Button
        look="outlined"
        label={kind.pick}
        busyLabel={useUploadLabel(kind.picking)}
        icon={ImagePlus}
        disabled={disabled}
        onPress={() => held.busily(pick)}
      />
      <Thumbnails
        images={pictures}
        disabled={disabled}
        onRemove={(at) => {
          // `remove` gets the picture itself as well as `onChange`, so it doesn't depend on a
          // position that may shift.
          const picture = pictures[at];
          return picture && held.remove(picture, onChange, kind.removed);
        }}
      />
    </View>
  );
}
