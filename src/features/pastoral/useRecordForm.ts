import { getPendingResultAsync } from 'expo-image-picker';
import { useEffect, useEffectEvent, useState } from 'react';
import { useAuth } from '@/core/auth';
import { plain, stored } from '@/core/storage';
import { type PickedImage, pickImages } from '@/ui/pictures';

export const MOST_PHOTOS = 4;

/** Each once: a browser gives the same address to a picture that is chosen twice. */
const joined = (...photos: PickedImage[]) =>
  [...new Map(photos.map((photo) => [photo.uri, photo])).values()].slice(0, MOST_PHOTOS);

/** What was being chosen when the phone ended the app. Only Android knows. */
async function pendingImages(): Promise<PickedImage[]> {
  const pending = await getPendingResultAsync();
  return (pending && 'assets' in pending && pending.assets) || [];
}

/**
 * A form with photos. Phones with little memory end an app while its person chooses pictures, most of all when somebody calls: what
 * was typed is kept on the phone for just as long, and stands in the form when it is opened again.
 */
export function useRecordForm<Form extends object>(name: string, empty: () => Form) {
  const id = useAuth().userDetails?.id;
  const kept = stored<Form>(plain, `${name} ${id}`);
  const [first] = useState(empty);
  const [form, setForm] = useState(first);
  const [photos, setPhotos] = useState<readonly PickedImage[]>([]);
  const add = (picked: readonly PickedImage[]) => setPhotos((latest) => joined(...latest, ...picked));

  const read = useEffectEvent(kept.get);
  const restore = useEffectEvent(async (typed: Form | null) => {
    if (!typed) return;
    setForm((latest) => (latest === first ? { ...first, ...typed } : latest));
    add(await pendingImages());
    await kept.clear();
  });
  useEffect(() => {
    read()
      .then(restore)
      .catch((error) => console.warn('Could not read what was typed:', error));
  }, []);

  async function pick() {
    const warn = (error: Error) => console.warn('Could not keep what was typed:', error);
    await kept.set(form).catch(warn);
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
