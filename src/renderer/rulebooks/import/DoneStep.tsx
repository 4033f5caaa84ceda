import { Button, DialogFoot } from '@renderer/kit';
import { IMPORT_KINDS } from '@shared/rulebooks/homebrewPack';
import type { Imported } from '@shared/rulebooks/importRequests';
import { countOf, KIND_WORDS } from './kinds';

/** Where the game master finds them. */
const WHERE = {
  monsters: 'Rules › Monsters, Library and encounters, beside those of the rules',
  items: 'Items',
  spells: 'Spells',
  rules: 'Rules',
};

interface DoneStepProps {
  imported: Imported;
  onChoose: () => void;
  onClose: () => void;
}

/** What came of the import. */
export function DoneStep({ imported, onChoose, onClose }: DoneStepProps) {
  const told = IMPORT_KINDS.filter((kind) => imported[kind] > 0).map(
    (kind) => `${countOf(imported[kind], KIND_WORDS[kind])} (${WHERE[kind]})`,
  );
  if (imported.cards > 0) {
    told.push(`${countOf(imported.cards, 'card')} (updated with the new version)`);
  }
  return (
    <div className="rb-say">
      <p className="rb-done" role="status">
        Imported: {told.join(', ') || 'nothing, for you have all of it'}.
      </p>
      <DialogFoot>
        <Button onClick={onChoose}>Choose more files…</Button>
        <Button look="main" autoFocus onClick={onClose}>
          Done
        </Button>
      </DialogFoot>
    </div>
  );
}
