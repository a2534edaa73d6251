import { ScreenColors } from '@/ui/palette';
import { RoleColors } from '@/ui/tokens';
import type { NewsFeedPost } from '../posts';
import { NewsFeedForm } from './NewsFeedForm';

/** One opening of the form: for a new post, or for one that is there. */
export type Opening = { post?: NewsFeedPost };

type PostSheetProps = { opening: Opening | undefined; subtitle: string | undefined; onClose: () => void };

export function PostSheet({ opening, subtitle, onClose }: PostSheetProps) {
  if (!opening) return null;
  const { post } = opening;
  const words = post
    ? { title: 'Edit Newsfeed', subtitle: 'Edit your newsfeed here' }
    : { title: 'Create Newsfeed', subtitle };
  return (
    <ScreenColors value={RoleColors.Student}>
      <NewsFeedForm {...words} initialData={post} onClose={onClose} />
    </ScreenColors>
  );
}
