import { useEffect, useEffectEvent, useState } from 'react';
import { useForm } from '@/common/useForm';
import { type PickedImage, pendingImages, pickImages } from '@/ui/pictures';

export const MOST_PHOTOS = 4;

type Held<Form> = {
  record: Form;
  photos: readonly PickedImage[];
  /** The phone's own pictures are open: it may end the app meanwhile. */
  picking: boolean;
};

/** A form with photos, also with those that were being chosen when the phone ended the app. */
export function useRecordForm<Form extends object>(name: string, empty: () => Form) {
  const [interrupted, interrupt] = useState(false);
  const { form, change, end } = useForm<Held<Form>>(
    name,
    () => ({ record: empty(), photos: [], picking: false }),
    ({ record, photos, picking }) => {
      interrupt(picking);
      // A browser's pictures end with its page.
      return { record, photos: photos.filter(({ uri }) => !uri.startsWith('blob:')), picking: false };
    },
  );
  const add = (picked: readonly PickedImage[]) =>
    change(({ photos }) => ({ photos: [...photos, ...picked].slice(0, MOST_PHOTOS), picking: false }));
  const addPending = useEffectEvent(() =>
    pendingImages().then(add, (error) => console.warn('Could not add the pictures that were being chosen:', error)),
  );
  useEffect(() => {
    if (interrupted) addPending();
  }, [interrupted]);

  const { photos } = form;
  return {
    form: form.record,
    change: (changes: Partial<Form>) => change(({ record }) => ({ record: { ...record, ...changes } })),
    end,
    photos,
    /** For the form's `PhotoField`. */
    photoField: {
      photos,
      async onPick() {
        change({ picking: true });
        add(await pickImages());
      },
      onRemove: (at: number) => change({ photos: photos.filter((_, place) => place !== at) }),
    },
  };
}
