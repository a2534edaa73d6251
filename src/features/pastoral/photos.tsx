// The photos of observations and home visits.
import Image from 'lucide-react-native/icons/image';
import { View } from 'react-native';
import type { ResultOf } from '@/api/graphql';
import { FileService } from '@/core/files';
import { Button } from '@/ui/Button';
import { Line } from '@/ui/Card';
import { type PickedImage, Thumbnails } from '@/ui/pictures';
import { ScrollView } from '@/ui/scrolling';
import { Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import type { GET_PARENT_STUDENT_OBSERVATIONS } from './documents';
import { MOST_PHOTOS } from './useRecordForm';

type PhotoFieldProps = {
  label: string;
  /** Shows the number of photos beside the button. */
  counted?: boolean;
  photos: readonly PickedImage[];
  onPick: () => unknown;
  onRemove: (at: number) => void;
};

/** The field that chooses photos. They are uploaded when the form is sent. */
export const PhotoField = ({ label, counted, photos, onPick, onRemove }: PhotoFieldProps) => (
  <View style={{ gap: Spacing.sm }}>
    <Line gap="md">
      <Button look="outlined" icon={Image} label={label} onPress={onPick} style={{ flexShrink: 1 }} />
      {counted ? <Words quiet>{`${photos.length}/${MOST_PHOTOS}`}</Words> : null}
    </Line>
    <Thumbnails images={photos} removeLabel="Remove photo" size={68} onRemove={onRemove} />
  </View>
);

type Attachments = NonNullable<
  NonNullable<ResultOf<typeof GET_PARENT_STUDENT_OBSERVATIONS>['getParentStudentObservations']>['observations']
>[number]['attachments'];

/** The photos of a record that the server has. */
export function StoredPhotos({ attachments }: { attachments: Attachments }) {
  const images = (attachments ?? []).flatMap(({ fileUrl }) => (fileUrl ? { uri: FileService.address(fileUrl) } : []));
  return images.length ? (
    <ScrollView horizontal showsHorizontalScrollIndicator={false}>
      <Thumbnails images={images} size={84} />
    </ScrollView>
  ) : null;
}
