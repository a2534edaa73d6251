/*
 * Turns a plain object of labels and values into one section of the shared Facts display, with a
 * fitting icon beside each label. The profile screens pass only labels and values; the icon is
 * looked up here by the label itself, which is why labels come from a fixed set.
 */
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
import type { ComponentProps, ReactNode } from 'react';
import { type FactRow, Facts } from '@/common/Facts';
import type { Icon } from '@/ui/Button';

/**
 * The keys are the exact labels shown on screen and also the permitted keys of `facts`.
 * `satisfies` checks the icons yet keeps the literal keys, which a plain Record annotation would
 * widen to string. A new label needs an entry here first.
 */
const PICTURES = {
  'Admission Number': Hash,
  'Blood Group': Heart,
  'Contact Name': User,
  'Current Medications': Pill,
  'Date of Birth': Calendar,
  'Date of Birth (BS)': Calendar,
  'Health Issues': Shield,
  'Hostel Student': User,
  'Joining Date (BS)': Calendar,
  'Medical Conditions': Shield,
  'Permanent Address': MapPin,
  'Permanent Pincode': MapPin,
  'Phone Number': Phone,
  'Pickup Point': MapPin,
  'Postal Code': MapPin,
  'Roll Number': Hash,
  'Student ID': Hash,
  'Student Name': User,
  'Temporary Address': MapPin,
  'Temporary Pincode': MapPin,
  'Vehicle Number': Car,
  'Years of Experience': Clock,
  Address: MapPin,
  Allergies: Shield,
  Class: GraduationCap,
  Email: Mail,
  Ethnicity: User,
  Groups: User,
  Medications: Pill,
  Phone,
  Qualifications: Award,
  Relationship: User,
  Section: User,
  Status: Info,
} satisfies Record<string, Icon>;

/**
 * Rows appear in the order in which the caller writes the keys.
 */
type OwnFactsProps = Pick<ComponentProps<typeof Facts>, 'capitals'> & {
  title?: string;
  icon: Icon;
  /**
   * Leaving a key out drops its row, while giving it null keeps the row: `{ Address: null }` shows
   * Address with "N/A", `{}` shows nothing.
   */
  facts: Partial<Record<keyof typeof PICTURES, FactRow[1]>>;
  /**
   * Handed to Facts as the last part of the section, for content such as buttons that belongs with
   * these rows.
   */
  below?: ReactNode;
};

/** One section of a person's own record. A missing value reads "N/A", and an empty list "None". */
export const OwnFacts = ({ title = '', icon, facts, below, ...look }: OwnFactsProps) => (
  <Facts
    {...look}
    missing="N/A"
    none="None"
    sections={[
      [
        title,
        icon,
        Object.entries(facts).map(([label, value]) => [
          label,
          value,
          undefined,
          { icon: PICTURES[label as keyof typeof PICTURES] },
        ]),
        below,
      ],
    ]}
  />
);
