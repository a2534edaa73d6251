/*
 * Lets teachers maintain the tree of themes, key learning outcomes and elaborations. Adding and
 * editing both work by setting one target, which opens a sheet that asks for the text and sends
 * it. Deleting skips the sheet: it asks for confirmation and sends at once. Names, documents and
 * id fields come from `levels`, so the same buttons serve all three levels.
 */
import Pencil from 'lucide-react-native/icons/pencil';
import Plus from 'lucide-react-native/icons/plus';
import Trash from 'lucide-react-native/icons/trash-2';
import { useState } from 'react';
import { renewed } from '@/data/changes';
import { useSend } from '@/data/send';
import { Button, IconButton } from '@/ui/Button';
import { Card, Line } from '@/ui/Card';
import { confirm } from '@/ui/dialogs';
import { useUnfolded } from '@/ui/Expandable';
import { Spacing, Tones } from '@/ui/tokens';
import { Words } from '@/ui/Words';
import { ObjectivePage, useObjectives } from './ObjectivePage';
import { ObjectiveSheet, type Target } from './ObjectiveSheet';
import { ObjectiveTree } from './ObjectiveTree';
import { type Level, levels, spoken } from './objectives';

export const CasObjectiveSetupScreen = () => <CasObjectiveSetup />;

/** Where teachers add, correct and delete the learning objectives of a subject. */
export function CasObjectiveSetup() {
  const objectives = useObjectives();
  const unfolded = useUnfolded();
  // Undefined while the sheet is closed. A target with an `id` makes the sheet correct that
  // objective, and one with a `parent` makes it add a new one, so the two buttons set different
  // fields.
  const [target, setTarget] = useState<Target>();
  // The keys of `parent` go into the request as they are. A new theme gets the whole room, a KLO
  // just its `themeId`, and an elaboration just its `kloId`.
  const add = (level: Level, parent: object) => (
    <Button
      label={`Add ${levels[level].name}`}
      icon={Plus}
      look={level === 'theme' ? 'filled' : 'outlined'}
      onPress={() => setTarget({ level, parent })}
    />
  );
  // Ids and texts may be null in the answer, but a target and the input for a deletion need
  // strings.
  const tools = (level: Level, id: string | null, text: string | null) => (
    <Tools level={level} id={id ?? ''} text={text ?? ''} onEdit={setTarget} />
  );
  return (
    <>
      <ObjectivePage
        empty="No themes found. Add a new theme to get started."
        action={add('theme', objectives.room)}
        objectives={objectives}
      >
        {(themes) => (
          <ObjectiveTree
            themes={themes}
            unfolded={unfolded}
            themeTools={({ themeId, name }) => tools('theme', themeId, name)}
            themeHead={({ themeId }) => add('klo', { themeId })}
            kloTools={({ kloId, description }) => tools('klo', kloId, description)}
            kloHead={({ kloId }) => add('elaboration', { kloId })}
            elaboration={({ elaborationId, description }) => (
              <Card framed style={{ padding: Spacing.md }}>
                <Words>{description}</Words>
                <Line style={{ justifyContent: 'flex-end' }}>{tools('elaboration', elaborationId, description)}</Line>
              </Card>
            )}
          />
        )}
      </ObjectivePage>
      {target ? <ObjectiveSheet target={target} room={objectives.room} onClose={() => setTarget(undefined)} /> : null}
    </>
  );
}

type ToolsProps = { level: Level; id: string; text: string; onEdit: (target: Target) => void };

/**
 * A component of its own because `useSend` is a hook and its document depends on the level. Called
 * in a loop over the objectives, the hook would run a changing number of times.
 */
function Tools({ level, id, text, onEdit }: ToolsProps) {
  // `idField` is the name of the input field, not an id. Used as a computed key below, it gives `{
  // kloId: 'Adds' }` for a KLO with that id.
  const { name, id: idField, remove, warning } = levels[level];
  const [send] = useSend(remove, {
    done: ['Success', `${name} deleted successfully`, 'always'],
    refused: ['Error', `Failed to delete ${spoken(level)}`],
  });
  async function destroy() {
    // `renewed` follows without a look at the result, so it also runs when the send resolves
    // unconfirmed. After a lost answer the objective may be gone already, and the list has to show
    // that. A declined question sends nothing.
    if (await confirm(`Delete ${name}`, warning(text), 'Delete', { destructive: true }))
      await send({ input: { [idField]: id } }).then(renewed);
  }
  return (
    <>
      <IconButton label={`Edit ${text}`} icon={Pencil} size={18} onPress={() => onEdit({ level, id, text })} />
      <IconButton label={`Delete ${text}`} icon={Trash} size={18} color={Tones.red.icon} onPress={destroy} />
    </>
  );
}
