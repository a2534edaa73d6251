import { FileService } from '@/core/files';
import { openPage } from '@/core/links';

/** Hands a file of the school to the system, by its address or its path on the server. */
export const openFile = (file: string) =>
  openPage(FileService.address(file), { refused: ['Unable to open file', 'Please try again later.'] });
