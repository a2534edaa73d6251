import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import * as ImagePicker from 'expo-image-picker';
import X from 'lucide-react-native/icons/x';
import { Image, View } from 'react-native';
import { IconButton } from './Button';
import { tell } from './dialogs';
import { Colors, Radius, Spacing } from './tokens';
import { useBroken } from './useBroken';

export type PickedImage = Pick<ImagePicker.ImagePickerAsset, 'uri' | 'fileName' | 'mimeType' | 'width' | 'height'>;

const UNREADABLE = [
  'Pictures not added',
  'What you have chosen can’t be opened as pictures. Please choose others.',
] as const;

/** Makes a copy of a picture that is at most `side` pixels wide and high. Fails when the file holds no picture. */
export async function copyPicture(uri: string, side: number, format = SaveFormat.JPEG) {
  const source = ImageManipulator.manipulate(uri, { maxWidth: side, maxHeight: side });
  // `source` and `image` hold the whole picture in the phone's memory until they are released.
  try {
    const image = await source.renderAsync();
    const copy = await image.saveAsync({ format, compress: 0.85 });
    image.release();
    return copy;
  } finally {
    source.release();
  }
}

/** The largest width or height of a picture that is sent, in pixels. The app never shows more, and more takes long on a bad line. */
const SIDE = 1600;

async function shrink(image: PickedImage): Promise<PickedImage> {
  const { uri, fileName, mimeType, width, height } = image;
  // A drawing stays a PNG, since it may be transparent, which a JPEG can't be.
  const isDrawing = mimeType === 'image/png';
  // A browser gives no width for a file that only has the name of a picture. Copying it fails, and the person is told.
  if ((isDrawing || mimeType === 'image/jpeg') && width && Math.max(width, height) <= SIDE) return image;
  if (isDrawing) return { ...image, ...(await copyPicture(uri, SIDE, SaveFormat.PNG)) };
  const name = fileName?.replace(/\.\w+$/, '.jpg');
  return { ...(await copyPicture(uri, SIDE)), fileName: name, mimeType: 'image/jpeg' };
}

/** Shrinks pictures one after the other, since each takes much of a small phone's memory. */
async function shrinkAll(images: readonly PickedImage[]) {
  const small: PickedImage[] = [];
  for (const image of images) small.push(await shrink(image));
  return small;
}

/** Lets the person choose some of the phone's pictures. Gives none when they cancel, or when one of them can't be read. */
export async function pickImages(): Promise<PickedImage[]> {
  try {
    const { canceled, assets } = await ImagePicker.launchImageLibraryAsync({
      mediaTypes: 'images',
      allowsMultipleSelection: true,
    });
    return canceled ? [] : await shrinkAll(assets);
  } catch (error) {
    console.warn('Could not choose pictures:', error);
    // Few phones need a permission for this. More often a chosen file is damaged, or no picture at all.
    if (/permission/i.test(String(error))) tell('Permission needed', 'Allow access to your photos to choose pictures.');
    else tell(...UNREADABLE);
    return [];
  }
}

/** The pictures that somebody was just choosing when Android closed the app to save memory. */
export async function pendingImages() {
  const pending = await ImagePicker.getPendingResultAsync();
  return shrinkAll((pending && 'assets' in pending && pending.assets) || []);
}

type ThumbnailsProps = {
  images: readonly { uri: string }[];
  onRemove?: (at: number) => unknown;
  disabled?: boolean;
  /** What screen readers call the ✕ of a picture, before its number. */
  removeLabel?: string;
  size?: number;
};

/** A small picture. If it can't be loaded, its place stays grey. */
function Thumbnail({ uri, name, size }: { uri: string; name: string; size: number }) {
  const [isBroken, giveUp] = useBroken(uri);
  return (
    <Image
      resizeMethod="resize"
      source={{ uri: uri && !isBroken ? uri : undefined }}
      alt={name}
      onError={giveUp}
      style={{ width: size, height: size, borderRadius: Radius.sm, backgroundColor: Colors.border }}
    />
  );
}

/** Small pictures beside one another. With `onRemove` each has a ✕ that removes it. */
export const Thumbnails = ({
  images,
  onRemove,
  disabled,
  removeLabel = 'Remove picture',
  size = 80,
}: ThumbnailsProps) =>
  images.length ? (
    <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: Spacing.sm }}>
      {images.map(({ uri }, at) => (
        <View key={uri || at}>
          <Thumbnail uri={uri} name={`Picture ${at + 1}`} size={size} />
          {onRemove ? (
            <IconButton
              label={`${removeLabel} ${at + 1}`}
              icon={X}
              size={14}
              color={Colors.textOnPrimary}
              disabled={disabled}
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
