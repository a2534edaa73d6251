/*
 * Runs `pickImages` with a faked picker and manipulator, to check which pictures are copied and
 * what one unreadable file does to the rest. The fake copy has its format in the `uri`, so `a
 * jpeg` was copied and a plain `a` was passed on as it came.
 */
import { launchImageLibraryAsync } from 'expo-image-picker';
import { pickImages } from './pictures';
import { onDialog, titles } from './testing';

jest.mock('expo-image-picker', () => ({ launchImageLibraryAsync: jest.fn() }));
jest.mock('expo-image-manipulator', () => ({
  SaveFormat: { JPEG: 'jpeg', PNG: 'png' },
  ImageManipulator: {
    manipulate: (uri: string, { maxWidth }: { maxWidth: number }) => ({
      async renderAsync() {
        if (uri === 'damaged') throw new Error('No picture');
        const saveAsync = async ({ format }: { format: string }) => ({ uri: `${uri} ${format}`, width: maxWidth });
        return { saveAsync, release() {} };
      },
      release() {},
    }),
  },
}));

/**
 * The default width of 4000 is over the limit of 1600 and forces a copy; at 1200 only a JPEG or
 * PNG stays as it is.
 */
const picked = (fileName: string | null, mimeType: string | undefined, width = 4000) => ({
  uri: 'a',
  fileName,
  mimeType,
  width,
  height: 900,
});
const pick = (...assets: object[]) => {
  jest.mocked(launchImageLibraryAsync).mockResolvedValueOnce({ canceled: false, assets } as never);
  return pickImages();
};

test.each([
  ['a large photo', picked('A.JPG', 'image/jpeg'), 'a jpeg', 'A.jpg', 'image/jpeg'],
  ['a small photo', picked('A.JPG', 'image/jpeg', 1200), 'a', 'A.JPG', 'image/jpeg'],
  ['a photo that few phones can show', picked('A.HEIC', 'image/heic', 1200), 'a jpeg', 'A.jpg', 'image/jpeg'],
  ['a photo without a name or a kind', picked(null, undefined), 'a jpeg', undefined, 'image/jpeg'],
  ['a large drawing', picked('a.png', 'image/png'), 'a png', 'a.png', 'image/png'],
])('%s is sent in a form that every phone can show', async (_, image, uri, fileName, mimeType) => {
  expect(await pick(image)).toMatchObject([{ uri, fileName, mimeType }]);
});

// A width of 0 would pass the size limit, so `shrink` checks for it separately and tries a copy,
// which fails.
test.each([
  ['a damaged file', picked('b.jpg', 'image/jpeg')],
  ['a text with the name of a picture', { ...picked('b.png', 'image/png', 0), height: 0 }],
])('with %s among them no picture is added, and the person is told', async (_, file) => {
  onDialog();
  jest.spyOn(console, 'warn').mockImplementation();
  // The first picture, 9 pixels wide, needs no copy, yet the second one's failure discards it too.
  expect(await pick(picked('a.jpg', 'image/jpeg', 9), { ...file, uri: 'damaged' })).toEqual([]);
  expect(titles()).toEqual(['Pictures not added']);
});
