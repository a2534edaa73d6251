import { Sheet } from './Sheet';
import { Spacing } from './tokens';
import { Words } from './Words';

/** Tells that a file is being downloaded. */
export const DownloadSheet = ({ open, onClose }: { open: boolean; onClose: () => void }) => (
  <Sheet
    title="Downloading"
    titled={false}
    centred
    open={open}
    onClose={onClose}
    style={{ gap: Spacing.sm, padding: Spacing.xl }}
  >
    <Words heading size="lg" bold>
      Downloading
    </Words>
    <Words quiet>Please wait while we download the file...</Words>
  </Sheet>
);
