import BookOpen from 'lucide-react-native/icons/book-open';
import Check from 'lucide-react-native/icons/check';
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronUp from 'lucide-react-native/icons/chevron-up';
import WalletCards from 'lucide-react-native/icons/wallet-cards';
import { useRef, useState } from 'react';
import { ActivityIndicator, Pressable, Text, View } from 'react-native';
import { useActiveYears } from '@/core/years';
import type { Icon } from '@/ui/Button';
import { usePalette } from '@/ui/palette';
import { IconSquare, type Tone } from '@/ui/rows';
import { toast } from '@/ui/toast';
import { Colors, FontSize, FontWeight, Radius, Spacing } from '@/ui/tokens';

type Year = { id: string; name: string; isCurrent: boolean };
type Kind = {
  label: string;
  icon: Icon;
  tone: Tone;
  value: string;
  years: Year[];
  activeId: string;
  empty: string;
  change: (id: string) => Promise<void>;
  changed: string;
};

type YearSwitcherProps = {
  roleColor: string;
  roleBgColor: string;
  showFiscalYear?: boolean;
  /** Without frames and gaps, for a menu. */
  compact?: boolean;
  onChanged?: () => void;
};

/** Shows the active academic and fiscal year, and puts the whole app into another one. */
export function YearSwitcher({
  roleColor,
  roleBgColor,
  showFiscalYear = true,
  compact = false,
  onChanged,
}: YearSwitcherProps) {
  const active = useActiveYears();
  const [open, setOpen] = useState('');
  const [busy, setBusy] = useState(false);
  const running = useRef(false);

  const kinds: Kind[] = [
    {
      label: 'Academic Year',
      icon: BookOpen,
      tone: [Colors.infoLight, Colors.info],
      value: active.activeAcademicYear?.academicYear || 'No academic year',
      years: active.academicYears.map((year) => ({ ...year, id: year.academicYearId, name: year.academicYear })),
      activeId: active.activeAcademicYearId,
      empty: 'No academic years available.',
      change: active.setActiveAcademicYear,
      changed: 'Academic year changed',
    },
    {
      label: 'Fiscal Year',
      icon: WalletCards,
      tone: ['#F5F3FF', '#7C3AED'],
      value:
        active.activeFiscalYear?.fiscalYear ||
        (active.fiscalYears.length ? 'No fiscal year' : 'Fiscal years unavailable'),
      years: active.fiscalYears.map((year) => ({ ...year, id: year.fiscalYearId, name: year.fiscalYear })),
      activeId: active.activeFiscalYearId,
      empty: 'Fiscal year switching will appear when the backend exposes fiscal years.',
      change: active.setActiveFiscalYear,
      changed: 'Fiscal year changed',
    },
  ];

  async function choose({ activeId, change, changed }: Kind, id: string) {
    if (running.current || id === activeId) return;
    running.current = true;
    setBusy(true);
    try {
      await change(id);
      toast('success', changed);
      onChanged?.();
    } catch (error) {
      console.warn('Could not change the year:', error);
    }
    running.current = false;
    setBusy(false);
  }

  return (
    <View style={{ gap: compact ? 0 : Spacing.md }}>
      {kinds.slice(0, showFiscalYear ? 2 : 1).map((kind) => (
        <Panel
          key={kind.label}
          {...kind}
          open={open === kind.label}
          onToggle={() => setOpen(open === kind.label ? '' : kind.label)}
          onChoose={(id) => void choose(kind, id)}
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
  waiting: boolean;
  busy: boolean;
  framed: boolean;
  roleColor: string;
  roleBgColor: string;
};

function Panel({ label, icon, tone, value, years, empty, open, onToggle, framed, ...rest }: PanelProps) {
  const colors = usePalette();
  const Chevron = open ? ChevronUp : ChevronDown;
  return (
    <View
      style={{
        overflow: 'hidden',
        backgroundColor: colors.surface,
        ...(framed && { borderWidth: 1, borderColor: colors.border, borderRadius: Radius.lg }),
      }}
    >
      <Pressable
        role="button"
        aria-expanded={open}
        onPress={onToggle}
        style={({ pressed }) => ({
          minHeight: 64,
          flexDirection: 'row',
          alignItems: 'center',
          gap: Spacing.md,
          paddingHorizontal: Spacing.base,
          paddingVertical: Spacing.md,
          opacity: pressed ? 0.6 : 1,
        })}
      >
        <IconSquare icon={icon} tone={tone} />
        <View style={{ flex: 1 }}>
          <Text style={{ fontSize: FontSize.sm, color: colors.secondaryText }}>{label}</Text>
          <Text
            numberOfLines={1}
            style={{ fontSize: FontSize.md, fontWeight: FontWeight.semibold, color: colors.text }}
          >
            {value}
          </Text>
        </View>
        {rest.waiting ? (
          <ActivityIndicator size="small" color={rest.roleColor} aria-label="Loading" />
        ) : (
          <Chevron size={20} color={colors.muted} />
        )}
      </Pressable>
      {open ? (
        <View role="radiogroup" aria-label={label} style={{ gap: 4, padding: Spacing.sm, paddingTop: 0 }}>
          {years.map((year) => (
            <Option key={year.id} {...rest} {...year} />
          ))}
          {years.length || rest.waiting ? null : (
            <Text style={{ padding: Spacing.sm, fontSize: FontSize.base, color: colors.secondaryText }}>{empty}</Text>
          )}
        </View>
      ) : null}
    </View>
  );
}

type OptionProps = Year & Pick<PanelProps, 'activeId' | 'busy' | 'onChoose' | 'roleColor' | 'roleBgColor'>;

function Option({ id, name, isCurrent, activeId, busy, onChoose, roleColor, roleBgColor }: OptionProps) {
  const colors = usePalette();
  const chosen = id === activeId;
  return (
    <Pressable
      role="radio"
      aria-checked={chosen}
      disabled={busy}
      onPress={() => onChoose(id)}
      style={({ pressed }) => ({
        minHeight: 48,
        flexDirection: 'row',
        alignItems: 'center',
        gap: Spacing.sm,
        paddingHorizontal: Spacing.md,
        paddingVertical: Spacing.sm,
        borderRadius: Radius.sm,
        backgroundColor: chosen ? roleBgColor : 'transparent',
        opacity: pressed ? 0.6 : 1,
      })}
    >
      <Text
        style={{
          flexShrink: 1,
          fontSize: FontSize.base,
          fontWeight: chosen ? FontWeight.bold : FontWeight.regular,
          color: chosen ? roleColor : colors.text,
        }}
      >
        {name || 'Untitled year'}
      </Text>
      {isCurrent ? (
        <Text
          style={{
            flexShrink: 0,
            paddingHorizontal: 6,
            paddingVertical: 2,
            borderRadius: 6,
            overflow: 'hidden',
            fontSize: FontSize.xs,
            fontWeight: FontWeight.bold,
            textTransform: 'uppercase',
            color: Colors.success,
            backgroundColor: Colors.successLight,
          }}
        >
          Current
        </Text>
      ) : null}
      <View style={{ flexGrow: 1, alignItems: 'flex-end' }}>
        {chosen ? <Check size={18} color={roleColor} /> : null}
      </View>
    </Pressable>
  );
}
