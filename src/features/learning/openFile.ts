import { FileService } from '@/core/files';
import { openPage } from '@/core/links';

/** Opens a file in the phone's browser, by its full address or by its path at the school. */
export const openFile = (file: string) =>
  openPage(FileService.address(file), { refused: ['Unable to open file', 'Please try again later.'] });
