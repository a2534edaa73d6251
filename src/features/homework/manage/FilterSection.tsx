/*
 * Draws the card that narrows the list of work by class, section and subject. It keeps no state:
 * the chosen values and the reset come from the parent's cascade, and the items of each level come
 * from the class choices. Both are merged into one set of fields for the accordion.
 */
import ListFilter from 'lucide-react-native/icons/list-filter';
import RotateCcw from 'lucide-react-native/icons/rotate-ccw';
import { Button } from '@/ui/Button';
import { Card, Column, Line } from '@/ui/Card';
import { FilterAccordion } from '@/ui/FilterAccordion';
import { Tones } from '@/ui/tokens';
import type { useCascade } from '@/ui/useCascade';
import { Words } from '@/ui/Words';
import type { WorkKind } from './kinds';
import { type ClassChoices, LEVELS, type Level, levelNames } from './useClassChoices';

type FilterSectionProps = {
  kind: WorkKind;
  classes: ClassChoices;
  filter: ReturnType<typeof useCascade<Level>>;
};

/**
 * These stand in for an empty level. An empty value adds no filter to the list's query, so the
 * texts say "All".
 */
const ALL = { classId: 'All Classes', sectionIds: 'All Sections', subjectId: 'All Subjects' };

/** Narrows the list to a class, one of its sections and a subject. */
export function FilterSection({
  kind: { words, clearsBelow },
  classes,
  filter: { values, field, reset },
}: FilterSectionProps) {
  // `clearsBelow` decides between two layouts. With it, "Clear Filters" stands under the fields at
  // all times. Without it, "Reset" stands in the heading, and only while at least one level has a
  // value.
  return (
    <Card>
      <Line>
        {clearsBelow ? null : <ListFilter size={20} color={Tones.blue.icon} />}
        <Column>
          <Words heading strong>
            {words.filter}
          </Words>
          {words.filterText ? (
            <Words size="sm" quiet>
              {words.filterText}
            </Words>
          ) : null}
        </Column>
        {!clearsBelow && LEVELS.some((level) => values[level]) ? (
          <Button look="plain" label="Reset" icon={RotateCcw} color={Tones.blue.icon} onPress={reset} />
        ) : null}
      </Line>
      {classes.none ? (
        <Words color={Tones.amber.ink}>
          No classes are assigned to you yet. Contact your administrator to get classes assigned.
        </Words>
      ) : null}
      <FilterAccordion
        bare
        accentColor={Tones.blue.icon}
        fields={LEVELS.map((level) =>
          field(level, {
            label: levelNames[level],
            placeholder: ALL[level],
            required: level === 'classId',
            ...classes.field(level, values),
          }),
        )}
      />
      {clearsBelow ? <Button look="outlined" label="Clear Filters" color={Tones.blue.icon} onPress={reset} /> : null}
    </Card>
  );
}
