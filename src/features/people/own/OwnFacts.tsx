import Award from 'lucide-react-native/icons/award';
import Calendar from 'lucide-react-native/icons/calendar';
import Car from 'lucide-react-native/icons/car';
import Clock from 'lucide-react-native/icons/clock';
import GraduationCap from 'lucide-react-native/icons/graduation-cap';
import Hash from 'lucide-react-native/icons/hash';
import Heart from 'lucide-react-native/icons/heart';
import Info from 'lucide-react-native/icons/info';
import Mail from 'lucide-react-native/icons/mail';
import MapPin from 'lucide-react-native/icons/map-pin';
import Phone from 'lucide-react-native/icons/phone';
import Pill from 'lucide-react-native/icons/pill';
import Shield from 'lucide-react-native/icons/shield';
import User from 'lucide-react-native/icons/user';
import type { ReactNode } from 'react';
import { type Fact, Facts } from '@/common/Facts';
import type { Icon } from '@/ui/Button';
import type { RoleKey } from '@/ui/tokens';

/** What stands before a fact, by a word of its name. */
const PICTURES = [
  [/email/i, Mail],
  [/phone/i, Phone],
  [/address|pickup|code/i, MapPin],
  [/date/i, Calendar],
  [/class/i, GraduationCap],
  [/number|id$/i, Hash],
  [/blood/i, Heart],
  [/medications/i, Pill],
  [/health|allergies|conditions/i, Shield],
  [/vehicle/i, Car],
  [/experience/i, Clock],
  [/qualifications/i, Award],
  [/status/i, Info],
] as const;
const pictureOf = (label: string) => PICTURES.find(([words]) => words.test(label))?.[1] ?? User;

type OwnFactsProps = {
  colors: RoleKey;
  title?: string;
  icon: Icon;
  facts: Record<string, Fact[1]>;
  below?: ReactNode;
};

/** One part of a person's own record: "N/A" is what the school hasn't written down, and "None" a list without anything. */
export const OwnFacts = ({ colors, title = '', icon, facts, below }: OwnFactsProps) => (
  <Facts
    colors={colors}
    missing="N/A"
    none="None"
    sections={[
      [
        title,
        icon,
        Object.entries(facts).map(([label, value]) => [label, value, undefined, { icon: pictureOf(label) }]),
        below,
      ],
    ]}
  />
);
