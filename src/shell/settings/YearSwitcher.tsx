/*
 * Shows the active academic and fiscal year as panels that unfold into a list of years to choose
 * from. Both kinds are brought into one shape first, so the same panel and option serve either. A
 * press on an option travels up to the switcher, which ignores the year already active and
 * otherwise runs the change, shows a toast and tells its parent. The years, the active ids and the
 * errors come from `useActiveYears`; only the open panel and the running change are kept here.
 */
import type { ErrorLike } from '@apollo/client';
import BookOpen from 'lucide-react-native/icons/book-open';
import Check from 'lucide-react-native/icons/check';
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronUp from 'lucide-react-native/icons/chevron-up';
import WalletCards from 'lucide-react-native/icons/wallet-cards';
import { useState } from 'react';
import { ActivityIndicator, View } from 'react-native';
import { useActiveYears } from '@/core/years';
import { explain } from '@/data/ask';
import type { Icon } from '@/ui/Button';
import { Card, Column, Line } from '@/ui/Card';
import { FailureLine } from '@/ui/ErrorScreen';
import { IconSquare, type IconTone } from '@/ui/IconRows';
import { Pill } from '@/ui/Pill';
import { Press } from '@/ui/Press';
import { usePalette } from '@/ui/palette';
import { toast } from '@/ui/toast';
import { Colors, Radius, Spacing } from '@/ui/tokens';
import { useAlone } from '@/ui/useAlone';
import { useIsHere } from '@/ui/useIsHere';
import { Words } from '@/ui/Words';

/**
 * The common shape of both kinds. `isCurrent` is the mark a year carries itself and is independent
 * of the year chosen in the app, so one option can wear the badge while another has the tick.
 */
type Year = { id: string; name: string; isCurrent: boolean };
type Kind = {
  label: string;
  icon: Icon;
  tone: IconTone;
  value: string;
  years: Year[];
  activeId: string;
  /**
   * Shown in an open panel only when there are no years, nothing is under way and there is no
   * `error`.
   */
  empty: string;
  error: ErrorLike | undefined;
  change: (id: string) => Promise<void>;
  changed: string;
};

type YearSwitcherProps = {
  roleColor: string;
  roleBgColor: string;
  showFiscalYear?: boolean;
  /** Leaves out frames and gaps, for use in a menu. */
  compact?: boolean;
  /**
   * Called after a change has succeeded, and not when the year already active is pressed.
   */
  onChanged?: () => void;
};

/** Shows the active academic and fiscal year, and switches the whole app to another one. */
export function YearSwitcher({
  roleColor,
  roleBgColor,
  showFiscalYear = true,
  compact = false,
  onChanged,
}: YearSwitcherProps) {
  const active = useActiveYears();
  // Holds the label of the open panel rather than a flag for each, so opening 'Fiscal Year' closes
  // 'Academic Year'. The labels must therefore differ; they are the panels' keys as well.
  const [open, setOpen] = useState('');
  const [alone, busy] = useAlone();
  const isHere = useIsHere();

  // The academic year must stay first, because `slice` below takes one entry when `showFiscalYear`
  // is false. In `years` the spread comes before `id` and `name`, so that these two win over
  // fields of the same name, while `isCurrent` comes through from the spread.
  const kinds: Kind[] = [
    {
      label: 'Academic Year',
      icon: BookOpen,
      tone: [Colors.infoLight, Colors.info],
      value:
        active.activeAcademicYear?.academicYear || (active.error ? 'Academic years unavailable' : 'No academic year'),
      years: active.academicYears.map((year) => ({ ...year, id: year.academicYearId, name: year.academicYear })),
      activeId: active.activeAcademicYearId,
      empty: 'No academic years available.',
      error: active.error,
      change: active.setActiveAcademicYear,
      changed: 'Academic year changed',
    },
    {
      label: 'Fiscal Year',
      icon: WalletCards,
      tone: 'violet',
      value:
        active.activeFiscalYear?.fiscalYear ||
        (active.fiscalYears.length ? 'No fiscal year' : 'Fiscal years unavailable'),
      years: active.fiscalYears.map((year) => ({ ...year, id: year.fiscalYearId, name: year.fiscalYear })),
      activeId: active.activeFiscalYearId,
      empty: 'Fiscal year switching will appear when the backend exposes fiscal years.',
      error: active.fiscalError,
      change: active.setActiveFiscalYear,
      changed: 'Fiscal year changed',
    },
  ];

  // A change that fails throws at the `await`, so neither the toast nor `onChanged` follows.
  // `isHere` is a ref because it has to be read after the wait, not as it was at the press.
  async function choose({ change, changed }: Kind, id: string) {
    await change(id);
    toast('success', changed);
    // When the person has closed the menu meanwhile, `onChanged` would close what they have opened since.
    if (isHere.current) onChanged?.();
  }

  return (
    <View style={{ gap: compact ? 0 : Spacing.md }}>
      {kinds.slice(0, showFiscalYear ? 2 : 1).map((kind) => (
        <Panel
          key={kind.label}
          {...kind}
          open={open === kind.label}
          onToggle={() => setOpen(open === kind.label ? '' : kind.label)}
          onChoose={(id) => {
            // Leaving before `alone` means that a press on the active year starts no change and
            // shows no toast.
            if (id === kind.activeId) return;
            // The panel doesn't wait for this promise, so a failure has to be caught here or it
            // would become an unhandled rejection.
            alone(() => choose(kind, id)).catch((error) => console.warn('Could not change the year:', error));
          }}
          retry={active.refreshYears}
          waiting={busy || active.loading}
          busy={busy}
          framed={!compact}
          roleColor={roleColor}
          roleBgColor={roleBgColor}
        />
      ))}
    </View>
  );
}

type PanelProps = Kind & {
  open: boolean;
  onToggle: () => void;
  onChoose: (id: string) => void;
  retry: () => Promise<void>;
  /**
   * True while years are loading or a change is running. It puts the spinner in place of the
   * chevron and holds back the empty and error notes. `busy` covers only the change, and it alone
   * disables the options, so years already listed can be pressed during a reload.
   */
  waiting: boolean;
  busy: boolean;
  framed: boolean;
  roleColor: string;
  roleBgColor: string;
};

/**
 * What isn't named here stays in `rest` and goes on to each option, which takes from it the active
 * id, the colours, `busy` and `onChoose`. An error shows with its retry only when the list is
 * empty; years that are present are listed regardless.
 */
function Panel({ label, icon, tone, value, years, empty, error, retry, open, onToggle, framed, ...rest }: PanelProps) {
  const { muted } = usePalette();
  const Chevron = open ? ChevronUp : ChevronDown;
  return (
    <Card
      framed
      style={{ gap: 0, padding: 0, overflow: 'hidden', ...(!framed && { borderWidth: 0, borderRadius: 0 }) }}
    >
      <Press
        role="button"
        aria-expanded={open}
        onPress={onToggle}
        style={({ pressed }) => ({ opacity: pressed ? 0.6 : 1 })}
      >
        <Line gap="md" style={{ minHeight: 64, paddingHorizontal: Spacing.base, paddingVertical: Spacing.md }}>
          <IconSquare icon={icon} tone={tone} />
          <Column gap={0}>
            <Words size="sm" quiet>
              {label}
            </Words>
            <Words size="md" strong lines={1}>
              {value}
            </Words>
          </Column>
          {rest.waiting ? (
            <ActivityIndicator size="small" color={rest.roleColor} aria-label="Loading" />
          ) : (
            <Chevron size={20} color={muted} />
          )}
        </Line>
      </Press>
      {open ? (
        <View role="group" aria-label={label} style={{ gap: 4, padding: Spacing.sm, paddingTop: 0 }}>
          {years.map((year) => (
            <Option key={year.id} {...rest} {...year} />
          ))}
          {years.length || rest.waiting ? null : (
            <View style={{ padding: Spacing.sm }}>
              {error ? <FailureLine text={explain(error)} onRetry={retry} /> : <Words quiet>{empty}</Words>}
            </View>
          )}
        </View>
      ) : null}
    </Card>
  );
}

type OptionProps = Year & Pick<PanelProps, 'activeId' | 'busy' | 'onChoose' | 'roleColor' | 'roleBgColor'>;

function Option({ id, name, isCurrent, activeId, busy, onChoose, roleColor, roleBgColor }: OptionProps) {
  // At most one year is chosen as long as the ids are unique. The chosen option can still be
  // pressed, and `onChoose` then does nothing.
  const chosen = id === activeId;
  return (
    <Press
      role="radio"
      aria-checked={chosen}
      disabled={busy}
      onPress={() => onChoose(id)}
      style={({ pressed }) => ({
        borderRadius: Radius.sm,
        backgroundColor: chosen ? roleBgColor : 'transparent',
        opacity: pressed ? 0.6 : 1,
      })}
    >
      <Line style={{ minHeight: 48, paddingHorizontal: Spacing.md, paddingVertical: Spacing.sm }}>
        <Words bold={chosen} color={chosen ? roleColor : undefined}>
          {name || 'Untitled year'}
        </Words>
        {isCurrent ? (
          <Pill
            small
            letters="uppercase"
            text="Current"
            colors={CURRENT}
            style={{ borderRadius: 6, paddingHorizontal: 6 }}
          />
        ) : null}
        <View style={{ flexGrow: 1, alignItems: 'flex-end' }}>
          {chosen ? <Check size={18} color={roleColor} /> : null}
        </View>
      </Line>
    </Press>
  );
}

/**
 * Stands below its use without harm, since `Option` reads it only when it renders, after the whole
 * module has run. `as const` keeps it a pair instead of a list of any length.
 */
const CURRENT = [Colors.successLight, Colors.success] as const;
