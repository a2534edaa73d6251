import { useEffect, useEffectEvent, useState } from 'react';
import { useForm } from '@/core/form';
import { type PickedImage, pendingImages, pickImages } from '@/ui/pictures';

export const MOST_PHOTOS = 4;

/** A form with photos, also with those that were being chosen when the phone ended the app. */
export function useRecordForm<Form extends object>(name: string, empty: () => Form) {
  const { form, change, cancel, begin, deliver } = useForm(name, () => ({
    record: empty(),
    photos: [] as readonly PickedImage[],
    /** The phone's own pictures are open: it may end the app meanwhile. */
    picking: false,
  }));
  const add = (picked: readonly PickedImage[]) =>
    change(({ photos }) => ({ photos: [...photos, ...picked].slice(0, MOST_PHOTOS), picking: false }));
  const addPending = useEffectEvent(() =>
    pendingImages().then(add, (error) => console.warn('Could not add the pictures that were being chosen:', error)),
  );
  const [picksHere, setPicksHere] = useState(false);
  const isInterrupted = form.picking && !picksHere;
  useEffect(() => {
    if (isInterrupted) addPending();
  }, [isInterrupted]);

  const { photos } = form;
  return {
    form: form.record,
    change: (changes: Partial<Form>) => change(({ record }) => ({ record: { ...record, ...changes } })),
    /** For "Clear". */
    clear: () => cancel(),
    begin,
    deliver,
    photos,
    /** For the form's `PhotoField`. */
    photoField: {
      photos,
      async onPick() {
        setPicksHere(true);
        change({ picking: true });
        add(await pickImages());
      },
      onRemove: (at: number) => change({ photos: photos.filter((_, place) => place !== at) }),
    },
  };
}
