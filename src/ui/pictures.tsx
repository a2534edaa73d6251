import * as ImagePicker from 'expo-image-picker';
import X from 'lucide-react-native/icons/x';
import { Image, View } from 'react-native';
import { IconButton } from './Button';
import { tell } from './dialogs';
import { Colors, Radius, Spacing } from './tokens';

export type PickedImage = Pick<ImagePicker.ImagePickerAsset, 'uri' | 'fileName' | 'mimeType' | 'width' | 'height'>;

type PickOptions = { most?: number; quality?: number; refused?: [title: string, text: string] };

const UNREADABLE = [
  'Pictures not added',
  'What you have chosen can’t be opened as pictures. Please choose others.',
] as const;

/** Lets the person choose pictures out of the phone's own; none when they think better of it. */
export async function pickImages({
  most = 0,
  quality = 0.8,
  refused = ['Permission needed', 'Allow access to your photos to choose pictures.'],
}: PickOptions = {}): Promise<PickedImage[]> {
  try {
    const { canceled, assets } = await ImagePicker.launchImageLibraryAsync({
      mediaTypes: 'images',
      quality,
      allowsMultipleSelection: most !== 1,
      selectionLimit: most,
    });
    return canceled ? [] : assets.slice(0, most || undefined);
  } catch (error) {
    console.warn('Could not choose pictures:', error);
    // Few phones ask for a permission here. More often a file is damaged, or no picture.
    const [title, text] = /permission/i.test(String(error)) ? refused : UNREADABLE;
    tell(title, text);
    return [];
  }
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
