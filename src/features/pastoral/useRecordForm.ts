import { getPendingResultAsync } from 'expo-image-picker';
import { useEffect, useEffectEvent, useState } from 'react';
import { useAuth } from '@/core/auth';
import { plain, stored } from '@/core/storage';
import { type PickedImage, pickImages } from '@/ui/pictures';

export const MOST_PHOTOS = 4;

type Kept<Form> = { form: Form; photos: PickedImage[] };

/** What was being chosen when the phone ended the app. Only Android knows. */
async function pendingImages(): Promise<PickedImage[]> {
  const pending = await getPendingResultAsync();
  return (pending && 'assets' in pending && pending.assets) || [];
}

/**
 * A form with photos. Phones with little memory end an app while its person chooses pictures, most of all when somebody calls: what
 * is in the form is kept on the phone for just as long, and stands there when it is opened again.
 */
export function useRecordForm<Form extends object>(name: string, empty: () => Form) {
  const id = useAuth().userDetails?.id;
  const [kept] = useState(() => stored<Kept<Form>>(plain, `${name} ${id}`));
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
    kept
      .get()
      .then(restore)
      .catch((error) => console.warn('Could not read what was typed:', error));
  }, [kept]);

  async function pick() {
    const warn = (error: Error) => console.warn('Could not keep what was typed:', error);
    // A browser's pictures end with its page.
    const lasting = photos.filter(({ uri }) => !uri.startsWith('blob:'));
    await kept.set({ form, photos: lasting }).catch(warn);
    add(await pickImages());
    await kept.clear().catch(warn);
  }
  return {
    form,
    change: (changes: Partial<Form>) => setForm((latest) => ({ ...latest, ...changes })),
    clear() {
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
