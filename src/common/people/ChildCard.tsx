import ChevronRight from 'lucide-react-native/icons/chevron-right';
import GraduationCap from 'lucide-react-native/icons/graduation-cap';
import Hash from 'lucide-react-native/icons/hash';
import LayoutGrid from 'lucide-react-native/icons/layout-grid';
import type { ReactNode } from 'react';
import type { Icon } from '@/ui/Button';
import { Card, Column, Inset, Line } from '@/ui/Card';
import { Fact } from '@/ui/Fact';
import { IconWords } from '@/ui/IconWords';
import { Logo } from '@/ui/Logo';
import { Photo } from '@/ui/Photo';
import { firstText } from '@/ui/text';
import { Colors, Radius, RoleColors, Spacing } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { openRoute, type Route } from '../openRoute';
import type { SelectedStudent } from './parentStudent';

const { primary, light } = RoleColors.Parent;

type ChildCardProps = {
  child: SelectedStudent;
  /** The screen that the card opens, with the child's id. */
  route: Route;
  /** Says at the foot of the card what it opens. */
  action: { icon: Icon; text: string };
  /** Shows the child's photo, or the app's logo when there is none. */
  photo?: boolean;
  /** Shown below the name. */
  children?: ReactNode;
};

/** A child of the parent. A press opens the child's page about the screen's topic, such as attendance. */
export const ChildCard = ({ child, route, action: { icon, text }, photo, children }: ChildCardProps) => (
  <Card onPress={() => openRoute(route, { id: child.studentId ?? '' })} style={{ gap: Spacing.md }}>
    <Line>
      {photo ? <ChildPhoto child={child} size={48} /> : null}
      <Column gap={0}>
        <Words size="lg" bold lines={2}>
          {child.studentName || 'Student Name'}
        </Words>
        <Words size="sm" quiet>
          ID: {child.studentGeneratedId || 'N/A'}
        </Words>
      </Column>
      <ChevronRight size={20} color={Colors.textSecondary} />
    </Line>
    {children}
    <Inset style={{ gap: Spacing.sm }}>
      <Fact apart icon={GraduationCap} label="Class" value={child.studentClass || 'N/A'} />
      <Fact apart icon={LayoutGrid} label="Section" value={child.studentSection || 'N/A'} />
      <Fact apart icon={Hash} label="Roll No." value={child.studentRollNumber || 'N/A'} />
    </Inset>
    <Line style={{ justifyContent: 'center', padding: Spacing.sm, borderRadius: Radius.md, backgroundColor: light }}>
      <IconWords icon={icon} strong color={primary}>
        {text}
      </IconWords>
    </Line>
  </Card>
);

/** The photo of a child, or the app's logo when there is none. */
export const ChildPhoto = ({ child, size }: { child: SelectedStudent; size: number }) => (
  <Photo
    uri={firstText(child.studentPhotoUrl, child.studentPhotoPath)}
    initials=""
    color={primary}
    background={light}
    size={size}
  >
    <Logo name="" size={size * 0.75} />
  </Photo>
);
