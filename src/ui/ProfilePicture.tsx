import { Photo } from './Photo';
import { Pill } from './Pill';
import { initials } from './text';
import { Deep, Tones, tint } from './tokens';

const INKS = [Deep.red, Tones.amber.ink, Deep.green, '#0E7490', Deep.blue, Deep.violet, '#BE185D'] as const;
/** Gives the same person the same colour each time. */
const inkByName = (name: string) =>
  INKS[[...name].reduce((sum, letter) => sum + letter.charCodeAt(0), 0) % INKS.length];

type ProfilePictureProps = { uri?: string | null; name: string; size?: number };

/** The picture of a person in a list: their photo, or coloured initials if there is none. */
export function ProfilePicture({ uri, name, size = 48 }: ProfilePictureProps) {
  const ink = inkByName(name) ?? INKS[0];
  return <Photo uri={uri} initials={initials(name)} size={size} color={ink} background={tint(ink, '1F')} />;
}

/** Whether somebody's account is in use. */
export function StatusBadge({ status, dot }: { status?: string | null; dot?: boolean }) {
  const active = status?.toLowerCase() === 'active';
  const colors = active ? (['#DCFCE7', '#166534'] as const) : (['#FEE2E2', Tones.red.ink] as const);
  return <Pill dot={dot} text={status || 'Unknown'} colors={colors} />;
}
