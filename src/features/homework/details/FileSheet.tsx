import Download from 'lucide-react-native/icons/download';
import Eye from 'lucide-react-native/icons/eye';
import FileText from 'lucide-react-native/icons/file-text';
import { useState } from 'react';
import { View } from 'react-native';
import { Button } from '@/ui/Button';
import { DownloadSheet } from '@/ui/DownloadSheet';
import { CloseButton, Sheet } from '@/ui/Sheet';
import { Colors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import type { WorkFile } from '../work';
import { downloadWorkFile, openWorkFile } from '../workFiles';

type FileSheetProps = {
  /** The file that was pressed. Without one, the sheet is closed. */
  file: WorkFile | undefined;
  onClose: () => void;
  /**
   * Gives the name of the downloaded copy if the file has none. Without this function nothing is downloaded: both buttons open the file,
   * and the sheet stays open.
   */
  fallbackName?: () => string;
};

/** What can be done with a file of a homework or an assignment. */
export function FileSheet({ file, onClose, fallbackName }: FileSheetProps) {
  const [running, setRunning] = useState<AbortController>();
  const name = file?.fileName || 'File';
  const open = () => openWorkFile(file?.fileUrl, 'Failed to open file in browser');
  function view() {
    onClose();
    openWorkFile(file?.fileUrl, 'Unable to open this file. Please try downloading it instead.');
  }
  function store() {
    onClose();
    if (file && fallbackName) downloadWorkFile(file, { fallbackName: fallbackName(), onWait: setRunning });
  }
  return (
    <>
      <Sheet title={name} titled={false} open={!!file} onClose={onClose}>
        <View style={{ gap: Spacing.base, padding: Spacing.base }}>
          <View style={{ alignItems: 'flex-end' }}>
            <CloseButton onClose={onClose} />
          </View>
          <View style={{ alignItems: 'center', gap: Spacing.md }}>
            <FileText size={64} strokeWidth={1.25} color={Colors.primary} />
            <Words heading size="lg" bold centred lines={3}>
              {name}
            </Words>
          </View>
          <Button label="View File" icon={Eye} onPress={fallbackName ? view : open} />
          <Button label="Download" icon={Download} look="outlined" onPress={fallbackName ? store : open} />
        </View>
      </Sheet>
      <DownloadSheet open={!!running} onClose={() => running?.abort()} />
    </>
  );
}
