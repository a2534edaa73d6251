import { Column } from '@/ui/Card';
import { Words } from '@/ui/Words';

/** One of several columns: a small name over its value. */
export const Fact = ({ label, value, color }: { label: string; value: string | null; color?: string }) => (
  <Column>
    <Words size="xs" quiet>
      {label}
    </Words>
    <Words strong color={color}>
      {value}
    </Words>
  </Column>
);
