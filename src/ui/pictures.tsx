import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import * as ImagePicker from 'expo-image-picker';
import X from 'lucide-react-native/icons/x';
import { Image, View } from 'react-native';
import { IconButton } from './Button';
import { tell } from './dialogs';
import { Colors, Radius, Spacing } from './tokens';

export type PickedImage = Pick<ImagePicker.ImagePickerAsset, 'uri' | 'fileName' | 'mimeType' | 'width' | 'height'>;

const UNREADABLE = [
  'Pictures not added',
  'What you have chosen can’t be opened as pictures. Please choose others.',
] as const;

/** A copy that is no longer than `side` either way, whatever the camera or the file was. Fails when there is no picture in it. */
export async function copyPicture(uri: string, side: number, format = SaveFormat.JPEG) {
  const source = ImageManipulator.manipulate(uri, { maxWidth: side, maxHeight: side });
  // They hold the picture in the phone's memory.
  try {
    const image = await source.renderAsync();
    const copy = await image.saveAsync({ format, compress: 0.85 });
    image.release();
    return copy;
  } finally {
    source.release();
  }
}

/** More is never shown, and takes long on a bad line. */
const SIDE = 1600;

async function shrink(image: PickedImage): Promise<PickedImage> {
  const { uri, fileName, mimeType, width, height } = image;
  // A drawing may be transparent, which no JPEG is.
  const isDrawing = mimeType === 'image/png';
  if ((isDrawing || mimeType === 'image/jpeg') && Math.max(width, height) <= SIDE) return image;
  if (isDrawing) return { ...image, ...(await copyPicture(uri, SIDE, SaveFormat.PNG)) };
  const name = fileName?.replace(/\.\w+$/, '.jpg');
  return { ...(await copyPicture(uri, SIDE)), fileName: name, mimeType: 'image/jpeg' };
}

/** One after the other: each takes much of a small phone's memory. */
async function shrinkAll(images: readonly PickedImage[]) {
  const small: PickedImage[] = [];
  for (const image of images) small.push(await shrink(image));
  return small;
}

/** Lets the person choose pictures out of the phone's own; none when they think better of it. */
export async function pickImages(): Promise<PickedImage[]> {
  try {
    const { canceled, assets } = await ImagePicker.launchImageLibraryAsync({
      mediaTypes: 'images',
      allowsMultipleSelection: true,
    });
    return canceled ? [] : await shrinkAll(assets);
  } catch (error) {
    console.warn('Could not choose pictures:', error);
    // Few phones ask for a permission here. More often a file is damaged, or no picture.
    if (/permission/i.test(String(error))) tell('Permission needed', 'Allow access to your photos to choose pictures.');
    else tell(...UNREADABLE);
    return [];
  }
}

/** What was being chosen when the phone ended the app. Only Android knows. */
export async function pendingImages() {
  const pending = await ImagePicker.getPendingResultAsync();
  return shrinkAll((pending && 'assets' in pending && pending.assets) || []);
}

type ThumbnailsProps = {
  images: readonly { uri: string }[];
  onRemove?: (at: number) => void;
  /** Stands before the picture's number. */
  removeLabel?: string;
  size?: number;
};

/** Chosen or stored pictures, small and beside one another. */
export const Thumbnails = ({ images, onRemove, removeLabel = 'Remove picture', size = 80 }: ThumbnailsProps) =>
  images.length ? (
    <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: Spacing.sm }}>
      {images.map(({ uri }, at) => (
        <View key={uri || at}>
          <Image
            resizeMethod="resize"
            source={{ uri: uri || undefined }}
            alt={`Picture ${at + 1}`}
            style={{ width: size, height: size, borderRadius: Radius.sm, backgroundColor: Colors.border }}
          />
          {onRemove ? (
            <IconButton
              label={`${removeLabel} ${at + 1}`}
              icon={X}
              size={14}
              color={Colors.textOnPrimary}
              onPress={() => onRemove(at)}
              style={{
                position: 'absolute',
                top: 4,
                right: 4,
                minWidth: 28,
                minHeight: 28,
                borderRadius: Radius.full,
                backgroundColor: 'rgba(15, 23, 42, 0.7)',
              }}
            />
          ) : null}
        </View>
      ))}
    </View>
  ) : null;
