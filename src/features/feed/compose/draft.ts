import { useEffect, useState } from 'react';
import { drafts, stored } from '@/core/storage';
import type { PostForm } from './post';

const draftOf = (userId: string) => stored<PostForm>(drafts, `newsfeedDraft ${userId}`);

/** The draft shows these pictures from now on, so the form that it came from deletes none of them. */
export const withoutKeys = (form: PostForm): PostForm => ({
  ...form,
  images: form.images.map(({ key, ...picture }) => picture),
  questionImages: form.questionImages.map(({ key, ...picture }) => picture),
});

/** The post that somebody has put aside on this phone, one for each person. */
export function useSavedPost(userId: string, isNew: boolean) {
  const [offered, setOffered] = useState<PostForm | null>(null);
  /** Whether the form holds the draft: then it ends with the post. */
  const [isTaken, setTaken] = useState(false);

  useEffect(() => {
    if (isNew)
      draftOf(userId)
        .get()
        .then(setOffered, (error) => console.warn('Could not read the draft:', error));
  }, [userId, isNew]);

  const drop = () =>
    draftOf(userId)
      .clear()
      .catch((error) => console.warn('Could not remove the draft:', error));
  return {
    isTaken,
    offered: isTaken ? null : offered,
    take: () => setTaken(true),
    discard() {
      setOffered(null);
      return drop();
    },
    /** Gives whether it is kept. */
    async save(form: PostForm) {
      try {
        await draftOf(userId).set(withoutKeys(form));
      } catch (error) {
        console.warn('Could not save the draft:', error);
        return false;
      }
      setTaken(true);
      return true;
    },
    posted: () => (isTaken ? drop() : undefined),
  };
}
