import ImagePlus from 'lucide-react-native/icons/image-plus';
import { View } from 'react-native';
import { FileService, type PickedFile, Uploads, useUploadLabel } from '@/core/files';
import { explain } from '@/data/ask';
import { Button } from '@/ui/Button';
import { tell } from '@/ui/dialogs';
import { pickImages, Thumbnails } from '@/ui/pictures';
import { Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import type { Picture } from './post';

export const uploadNewsfeedImage = (image: PickedFile, folderPath: string) =>
  FileService.upload(image, { ...Uploads.postImage, folder: folderPath });
type Told = readonly [title: string, text: string];
type Stored = Awaited<ReturnType<typeof uploadNewsfeedImage>>;

const kinds = {
  post: {
    label: 'Image URLs',
    pick: 'Upload Photo',
    picking: 'Uploading to Bunny...',
    folder: () => Uploads.postImage.folder,
    key: ({ fileId }: Stored) => fileId,
    stored: ['Uploaded', 'Photo uploaded to Bunny CDN successfully.'] as Told,
    notStored: (error: Error): Told => ['Upload failed', explain(error, 'Failed to upload photo.')],
    removed: 'Image deleted successfully!',
    notRemoved: 'Failed to delete image. Please try again.',
  },
  question: {
    label: 'Question Images',
    pick: 'Upload Question Images',
    picking: 'Uploading...',
    folder: (at: number) => Uploads.questionImage(at).folder,
    key: ({ fileName }: Stored) => fileName,
    stored: ['Success', 'Question images uploaded successfully!'] as Told,
    notStored: (_: Error): Told => ['Error', 'Failed to upload question images. Please try again.'],
    removed: 'Question image deleted successfully!',
    notRemoved: 'Failed to delete question image. Please try again.',
  },
};

type PictureFieldProps = {
  of: keyof typeof kinds;
  pictures: readonly Picture[];
  onChange: (change: (pictures: Picture[]) => Picture[]) => void;
  /** Runs work that stores or deletes a file. The post can't be sent until that has ended. */
  busily: <Result>(work: () => Promise<Result>) => Promise<Result>;
};

/** The pictures of a post or of its question. Chosen pictures are stored at once. If one of them fails, none is added. */
export function PictureField({ of, pictures, onChange, busily }: PictureFieldProps) {
  const kind = kinds[of];

  async function pick() {
    const images = await pickImages();
    if (!images.length) return;
    try {
      const stored = await Promise.all(images.map((image, at) => uploadNewsfeedImage(image, kind.folder(at))));
      const added = stored.map((one, at) => ({
        uri: one.cdnUrl,
        name: one.fileName ?? '',
        title: `question-${at}`,
        key: kind.key(one),
      }));
      onChange((old) => [...old, ...added]);
      tell(...kind.stored);
    } catch (error) {
      if ((error as Error).name !== 'AbortError') tell(...kind.notStored(error as Error));
    }
  }

  async function remove(picture: Picture) {
    const takeOff = () => onChange((old) => old.filter((one) => one !== picture));
    if (!picture.key) return takeOff();
    try {
      await FileService.remove(picture.key);
      takeOff();
      tell('Success', kind.removed);
    } catch (error) {
      if ((error as Error).name !== 'AbortError') tell('Error', kind.notRemoved);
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
        onPress={() => busily(pick)}
      />
      <Thumbnails
        images={pictures}
        onRemove={(at) => {
          const picture = pictures[at];
          return picture && busily(() => remove(picture));
        }}
      />
    </View>
  );
}
