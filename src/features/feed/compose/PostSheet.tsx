import { appColors, ScreenColors } from '@/ui/palette';
import type { NewsFeedPost } from '../posts';
import { NewsFeedForm } from './NewsFeedForm';

/** Says that the form is open: to edit `post`, or to write a new one. */
export type Opening = { post?: NewsFeedPost };

type PostSheetProps = { opening: Opening | undefined; subtitle: string | undefined; onClose: () => void };

export function PostSheet({ opening, subtitle, onClose }: PostSheetProps) {
  if (!opening) return null;
  const { post } = opening;
  const words = post
    ? { title: 'Edit Newsfeed', subtitle: 'Edit your newsfeed here' }
    : { title: 'Create Newsfeed', subtitle };
  return (
    <ScreenColors value={appColors}>
      <NewsFeedForm {...words} initialData={post} onClose={onClose} />
    </ScreenColors>
  );
}
