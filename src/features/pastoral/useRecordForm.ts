import { useEffect, useEffectEvent, useState } from 'react';
import { useForm } from '@/core/form';
import { type PickedImage, pendingImages, pickImages } from '@/ui/pictures';

export const MOST_PHOTOS = 4;

/** `useForm` for a form with photos. It also gets photos back that were chosen while Android had closed the app. */
export function useRecordForm<Form extends object>(name: string, blank: Form) {
  const { form, change, ...held } = useForm(name, {
    record: blank,
    photos: [] as readonly PickedImage[],
    /** True while photos are chosen and made smaller. Android may close the app in that time. */
    picking: false,
  });
  const add = (picked: readonly PickedImage[]) =>
    change(({ photos }) => ({ photos: [...photos, ...picked].slice(0, MOST_PHOTOS), picking: false }));
  const addPending = useEffectEvent(() =>
    pendingImages()
      .catch((error) => {
        console.warn('Could not add the pictures that were being chosen:', error);
        return [];
      })
      .then(add),
  );
  const [picksHere, setPicksHere] = useState(false);
  const isInterrupted = form.picking && !picksHere;
  useEffect(() => {
    if (isInterrupted) addPending();
  }, [isInterrupted]);

  const { photos } = form;
  return {
    ...held,
    form: form.record,
    change: (changes: Partial<Form>) => change(({ record }) => ({ record: { ...record, ...changes } })),
    photos,
    /** True until the chosen photos stand in the form. Sent earlier, it would go out without them. */
    picking: form.picking,
    /** The props of the form's `PhotoField`. */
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
