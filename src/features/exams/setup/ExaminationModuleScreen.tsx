/*
 * Draws a menu of link cards from a constant list below a header and a short introduction. It
 * loads nothing and keeps no state: each entry is spread into a `LinkCard`, which gets its icon,
 * colour, texts and route that way. A new destination therefore needs just another entry in the
 * list.
 */
import BadgeCheck from 'lucide-react-native/icons/badge-check';
import BookOpenCheck from 'lucide-react-native/icons/book-open-check';
import ClipboardList from 'lucide-react-native/icons/clipboard-list';
import FileDown from 'lucide-react-native/icons/file-down';
import ListChecks from 'lucide-react-native/icons/list-checks';
import Settings from 'lucide-react-native/icons/settings';
import Sofa from 'lucide-react-native/icons/sofa';
import { ModuleHeader } from '@/common/headers/ModuleHeader';
import { LinkCard } from '@/common/LinkCard';
import { Page } from '@/ui/Page';
import { Words } from '@/ui/Words';

/**
 * The cards appear in this order. The title is also the React key, so two entries must not share
 * one. 'Subject Marks' and 'Exam Settings' lead to the same screen: with `tab=settings` it starts
 * on its settings, and without the parameter on the marks. `as const` keeps tones and routes as
 * literal types, so that they can be checked against narrower props than plain strings.
 */
const CARDS = [
  {
    icon: ClipboardList,
    tone: 'red',
    title: 'Create Exam',
    text: 'Create examinations and review existing exams',
    route: '/(examinationModule)/manage',
  },
  {
    icon: ListChecks,
    tone: 'sky',
    title: 'Classes & Subjects',
    text: 'Assign classes and subjects to an exam',
    route: '/(examinationModule)/assignments',
  },
  {
    icon: BookOpenCheck,
    tone: 'emerald',
    title: 'Subject Marks',
    text: 'Give full marks, practical marks, and credit hours',
    route: '/(examinationModule)/marks-settings',
  },
  {
    icon: Settings,
    tone: 'violet',
    title: 'Exam Settings',
    text: 'Visibility and evaluation settings',
    route: '/(examinationModule)/marks-settings?tab=settings',
  },
  {
    icon: Sofa,
    tone: 'amber',
    title: 'Seat & Teacher Plan',
    text: 'View seat plan and teacher invigilation plan',
    route: '/(examinationModule)/plans',
  },
  {
    icon: FileDown,
    tone: 'slate',
    title: 'Admit Card',
    text: 'View admit cards and request print/download',
    route: '/(examinationModule)/admit-card',
  },
  {
    icon: BadgeCheck,
    tone: 'orange',
    title: 'Exam Routine',
    text: 'Open existing exam routine viewer',
    route: '/(adminScreen)/examRoutine',
  },
] as const;

/** The menu from which administrators open the screens about examinations. */
export const ExaminationModuleScreen = () => (
  <Page header={<ModuleHeader kicker="School Admin" title="Examination Module" />} gap="md">
    <Words quiet style={{ lineHeight: 20 }}>
      Create exams, assign classes and subjects, configure marks and settings, review plans, and handle admit cards from
      mobile.
    </Words>
    {CARDS.map((card) => (
      <LinkCard key={card.title} {...card} />
    ))}
  </Page>
);
