import { Image, View } from 'react-native';
import { FileService } from '@/core/files';
import type { Icon } from '@/ui/Button';
import { Colors, Radius } from '@/ui/tokens';
import { useBroken } from '@/ui/useBroken';

type StoredPictureProps = {
  /** The picture's path or address, as the server gives it. */
  file: string | null | undefined;
  /** Shown when there is no picture, or when it can't be loaded. */
  icon: Icon;
  width: number;
  height?: number;
};

/** A picture from the server, such as a dish or a book's cover. Screen readers skip it, since its name stands beside it. */
export function StoredPicture({ file, icon: Picture, width, height = width }: StoredPictureProps) {
  const uri = file && FileService.address(file);
  const [isBroken, giveUp] = useBroken(uri);
  const frame = { width, height, borderRadius: Radius.sm, backgroundColor: Colors.surfaceAlt };
  if (uri && !isBroken)
    return (
      <Image aria-hidden resizeMethod="resize" source={{ uri }} resizeMode="cover" onError={giveUp} style={frame} />
    );
  return (
    <View aria-hidden style={{ ...frame, alignItems: 'center', justifyContent: 'center' }}>
      <Picture size={width / 2} color={Colors.textTertiary} />
    </View>
  );
}
