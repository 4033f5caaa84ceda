import { Button, Dialog, DialogFoot, openDialog } from '@renderer/kit';
import { RulesPage } from '@renderer/reference/RulesPage';
import { StatBlockView } from '@renderer/stats/StatBlockView';
import { callChannel } from '@renderer/store/callChannel';
import { srdItems, useRulesList } from '@renderer/store/rulesLists';
import { useAnswer } from '@renderer/store/useAnswer';
import { act, say } from '@renderer/store/useWindow';
import type { SrdItem } from '@shared/rulebooks/srd';

interface EntryProps {
  entryKey: string;
  onClose: () => void;
}

/** All that the rules say of a creature or an item, to read; nothing is added to the campaign. */
export function openSrdEntry(kind: 'creature' | 'item', key: string): void {
  const Entry = { creature: StatBlockDialog, item: ItemDialog }[kind];
  openDialog((close) => <Entry entryKey={key} onClose={close} />);
}

function ItemDialog({ entryKey, onClose }: EntryProps) {
  const item = useRulesList(srdItems).list?.find(({ key }) => key === entryKey);
  if (!item) return null;
  return (
    <Dialog title={item.name} open wide onClose={onClose}>
      <p className="muted">{factsOf(item)}</p>
      <div className="rules-page">
        <RulesPage text={item.desc} self={item.name} />
      </div>
      <DialogFoot>
        <Button autoFocus onClick={onClose}>
          Close
        </Button>
      </DialogFoot>
    </Dialog>
  );
}

const factsOf = ({ category, rarity, attunement }: SrdItem) =>
  [category, rarity === 'Varies' ? 'Rarity varies' : rarity, attunement && 'Needs Attunement']
    .filter(Boolean)
    .join(' · ');

function StatBlockDialog({ entryKey, onClose }: EntryProps) {
  const monster = useAnswer('srd:monster', { key: entryKey });
  if (!monster) return null;
  const add = async () => {
    const board = await callChannel('campaign:info');
    if (!board) return;
    const added = await act('srd:addCopy', { key: entryKey, boardId: board.globalBoardId });
    if (!added) return;
    say(`Added ${monster.name} to the board.`);
    onClose();
  };
  const abilities = monster.actions.map(({ name, kind, desc }) => ({
    name,
    kind,
    description: desc,
  }));
  return (
    <Dialog title={monster.name} open wide onClose={onClose}>
      {monster.book && <p className="muted">{monster.book}</p>}
      {!monster.bare && (
        <StatBlockView name={monster.name} statBlock={monster.statblock} abilities={abilities} />
      )}
      {monster.description && (
        <div className="rules-page">
          <RulesPage text={monster.description} self={monster.name} />
        </div>
      )}
      {monster.bare && <p className="hint">Its file has no stat block.</p>}
      <DialogFoot>
        <Button onClick={onClose}>Close</Button>
        {!monster.bare && (
          <Button look="main" title="Adds a Monster card with this stat block" onClick={add}>
            Add to board
          </Button>
        )}
      </DialogFoot>
    </Dialog>
  );
}
