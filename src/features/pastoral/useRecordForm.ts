import { useEffect, useEffectEvent, useState } from 'react';
import { useAuth } from '@/core/auth';
import { drafts, stored } from '@/core/storage';
import { type PickedImage, pendingImages, pickImages } from '@/ui/pictures';
import { useIsHere } from '@/ui/useIsHere';

export const MOST_PHOTOS = 4;

const warn = (error: Error) => console.warn('Could not keep what was typed:', error);

type Kept<Form> = { form: Form; photos: PickedImage[] };

/**
 * A form with photos. Phones with little memory end an app while its person chooses pictures, most of all when somebody calls: what
 * is in the form is kept on the phone for just as long, and stands there when it is opened again.
 */
export function useRecordForm<Form extends object>(name: string, empty: () => Form) {
  const id = useAuth().userDetails?.id;
  const [kept] = useState(() => stored<Kept<Form>>(drafts, `${name} ${id}`));
  const [first] = useState(empty);
  const [form, setForm] = useState(first);
  const [photos, setPhotos] = useState<readonly PickedImage[]>([]);
  const add = (picked: readonly PickedImage[]) => setPhotos((latest) => [...latest, ...picked].slice(0, MOST_PHOTOS));

  const restore = useEffectEvent(async (before: Kept<Form> | null) => {
    if (!before) return;
    await kept.clear();
    setForm((latest) => (latest === first ? { ...first, ...before.form } : latest));
    add([...before.photos, ...(await pendingImages())]);
  });
  useEffect(() => {
    kept.get().then(restore).catch(warn);
  }, [kept]);

  // A browser's pictures end with its page.
  const keep = () => kept.set({ form, photos: photos.filter(({ uri }) => !uri.startsWith('blob:')) }).catch(warn);
  async function pick() {
    await keep();
    add(await pickImages());
    await kept.clear().catch(warn);
  }

  const isOpen = useIsHere();
  return {
    form,
    change: (changes: Partial<Form>) => setForm((latest) => ({ ...latest, ...changes })),
    /** Empties the form once it is sent. Whoever has left it before that failed finds everything there again. */
    async end(isSent: boolean) {
      if (!isSent) return isOpen.current ? undefined : keep();
      setForm(empty());
      setPhotos([]);
    },
    photos,
    /** For the form's `PhotoField`. */
    photoField: {
      photos,
      onPick: pick,
      onRemove: (at: number) => setPhotos(photos.filter((_, place) => place !== at)),
    },
  };
}
