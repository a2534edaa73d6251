/*
 * Draws one visit as a card whose upper part is a button. The card keeps no state: the parent says
 * whether it is open and reacts to the press. People, notes and photos are rendered just while it
 * is open, and the address is then freed from its limit of one line.
 */
import ChevronDown from 'lucide-react-native/icons/chevron-down';
import ChevronUp from 'lucide-react-native/icons/chevron-up';
import type { ResultOf } from '@/api/graphql';
import { Card, Column, Line } from '@/ui/Card';
import { Pill } from '@/ui/Pill';
import { Press } from '@/ui/Press';
import { byWord, joinParts } from '@/ui/text';
import { Colors, type Tone } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import type { GET_MY_HOME_VISITS } from '../documents';
import { StoredPhotos } from '../photos';
import { showVisitTime } from './visitTime';

/**
 * One row of the query's answer. It is derived from the document, so a field added to the query
 * appears here without a second definition.
 */
export type Visit = NonNullable<NonNullable<ResultOf<typeof GET_MY_HOME_VISITS>['getMyHomeVisits']>['visits']>[number];

/**
 * A status not named here has no tone, and the pill then falls back to 'sky'.
 */
const toneOf = byWord<Tone>({ RESOLVED: 'emerald', CLOSED: 'emerald', IN_PROGRESS: 'amber' });

type VisitCardProps = { visit: Visit; open: boolean; onPress: () => void };

/** A visit with its time, place and status. A press unfolds the people and the notes. */
export function VisitCard({ visit, open, onPress }: VisitCardProps) {
  const { visitedAt, address, status, students, parents, attachments } = visit;
  const Chevron = open ? ChevronUp : ChevronDown;
  // The order here is the order on the card. A note that is null or blank is left out together
  // with its label.
  const notes = [
    ['Suggestion', visit.suggestion],
    ['Feedback', visit.feedback],
    ['Issue', visit.issue],
    ['Admin follow-up', visit.internalFollowUpNote],
  ] as const;
  return (
    <Card>
      <Press role="button" aria-expanded={open} onPress={onPress}>
        <Line>
          <Column>
            <Words strong>{showVisitTime(visitedAt)}</Words>
            <Words size="sm" quiet lines={open ? undefined : 1}>
              {address}
            </Words>
          </Column>
          {status ? <Pill small text={status.replace('_', ' ')} tone={toneOf(status) ?? 'sky'} /> : null}
          <Chevron size={20} color={Colors.textSecondary} />
        </Line>
      </Press>
      {open ? (
        <>
          <Words>
            {joinParts(
              [...(students ?? []), ...(parents ?? [])].map(({ name }) => name),
              ', ',
            )}
          </Words>
          {notes.map(([label, text]) =>
            text?.trim() ? (
              <Column key={label}>
                <Words size="xs" strong quiet capitals>
                  {label}
                </Words>
                <Words>{text}</Words>
              </Column>
            ) : null,
          )}
          <StoredPhotos attachments={attachments} />
        </>
      ) : null}
    </Card>
  );
}
