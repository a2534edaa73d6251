/*
 * Checks that both variants of `download` refuse a web page, with the phone's files and `fetch`
 * replaced by fakes.
 */
import { File } from 'expo-file-system';
import { download } from './download';
import { download as downloadInBrowser } from './download.web';

jest.mock('expo-sharing', () => ({}));
jest.mock('expo-file-system', () => ({ File: jest.fn(), FileMode: {}, Paths: {} }));

const PAGE = '\n<!DOCTYPE html><title>Log in to this network</title>';

test('a web page that comes in place of a file is no download', async () => {
  // The first text contains `<html>` too, but the letters of "PDF" come before it, so the pattern
  // in `isPage` doesn't match.
  const files: Record<string, string> = { work: '%PDF-1.4 <html>', page: PAGE, empty: '' };
  const remove = jest.fn();
  File.downloadFileAsync = async (name) =>
    ({
      uri: `file:///${name}`,
      open: () => ({ readBytes: async () => Buffer.from(files[name] ?? ''), close() {} }),
      delete: () => remove(name),
    }) as never;
  expect([await download('work', 'a'), await download('empty', 'a')]).toEqual(['file:///work', 'file:///empty']);
  await expect(download('page', 'a')).rejects.toThrow();
  expect(remove.mock.calls).toEqual([['page']]);

  global.fetch = async () => new Response(PAGE, { headers: { 'content-type': 'text/html; charset=utf-8' } });
  // The answer has status 200, so its type alone must cause the failure. `toEqual` compares the
  // message, so an error with a text of its own wouldn't pass.
  await expect(downloadInBrowser('page', 'a')).rejects.toEqual(new Error());
});
