import { Dialog, Select, SettingsForm } from '@renderer/kit';
import { IS_WEB } from '@renderer/store/site';
import { act } from '@renderer/store/useWindow';
import type { AbilityView } from '@shared/cards/abilities';
import type { EntityView } from '@shared/cards/cards';
import { BOOK_FOR_DMS } from '@shared/reference/bookTitles';
import { CR_STEPS, crStep } from '@shared/stats/challengeRatings';
import { changeRating } from '@shared/stats/changedRating';
import type { StatBlock } from '@shared/store/statBlock';
import { useId, useMemo, useState } from 'react';

interface ChangeCrDialogProps {
  card: EntityView;
  statBlock: StatBlock;
  abilities: AbilityView[];
  /** The rating it starts with. */
  start: string;
  onClose: () => void;
}

/** Shows what another challenge rating does to a creature before it is stored. */
export function ChangeCrDialog({
  card,
  statBlock,
  abilities,
  start,
  onClose,
}: ChangeCrDialogProps) {
  const id = useId();
  const [cr, setCr] = useState(start);
  const { changes, problem } = useMemo(() => {
    try {
      const creature = { statblock: statBlock, abilities };
      return { changes: changeRating(creature, cr, card.attributes.original_creature).changes };
    } catch (error) {
      return { changes: [], problem: (error as Error).message };
    }
  }, [card, statBlock, abilities, cr]);
  return (
    <Dialog open title={`Change the challenge rating of ${card.name}`} onClose={onClose}>
      <SettingsForm
        needsButton
        saveLabel="Apply"
        canSave={!problem && crStep(cr) !== crStep(statBlock.cr)}
        onSave={() => act('entity:scaleCr', { entityId: card.id, cr })}
        onClose={onClose}
      >
        <Select
          id={id}
          label="New challenge rating"
          hint={`Worked out ${IS_WEB ? 'by Corvane (no AI)' : 'on this computer'} from the ${BOOK_FOR_DMS} table: hit points and damage scale, AC, attacks and DCs shift.`}
          problem={problem}
          value={cr}
          options={CR_STEPS.map((step) => ({ value: step, label: step }))}
          onChange={setCr}
        />
        {changes.length > 0 && (
          <ul className="cr-changes" aria-label="What changes">
            {changes.map((line) => (
              <li key={line}>{line}</li>
            ))}
          </ul>
        )}
      </SettingsForm>
    </Dialog>
  );
}
