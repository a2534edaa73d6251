import { useEffect, useState } from 'react';
import { drafts, stored } from '@/core/storage';
import type { PostForm } from './post';

const draftOf = (userId: string) => stored<PostForm>(drafts, `newsfeedDraft ${userId}`);

/** Removes the keys of the pictures, so that the form can't delete pictures that the saved draft still shows. */
const withoutKeys = (form: PostForm): PostForm => ({
  ...form,
  images: form.images.map(({ key, ...picture }) => picture),
  questionImages: form.questionImages.map(({ key, ...picture }) => picture),
});

/** The draft of a post that was saved on this phone. Each person has one. */
export function useSavedPost(userId: string, isNew: boolean) {
  const [saved, setSaved] = useState<PostForm | null>(null);
  useEffect(() => {
    if (isNew)
      draftOf(userId)
        .get()
        .then(setSaved, (error) => console.warn('Could not read the draft:', error));
  }, [userId, isNew]);
  return {
    saved,
    discard() {
      setSaved(null);
      return draftOf(userId)
        .clear()
        .catch((error) => console.warn('Could not remove the draft:', error));
    },
    /** Saves the draft, and gives whether that has worked. */
    async save(form: PostForm) {
      const post = withoutKeys(form);
      try {
        await draftOf(userId).set(post);
        setSaved(post);
        return true;
      } catch (error) {
        console.warn('Could not save the draft:', error);
        return false;
      }
    },
  };
}
