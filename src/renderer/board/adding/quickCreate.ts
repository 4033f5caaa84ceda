import type { MenuItem } from '@renderer/kit';
import { callChannel } from '@renderer/store/callChannel';
import { srdMonsters } from '@renderer/store/rulesLists';
import { act, say, useWindow } from '@renderer/store/useWindow';
import type { Position } from '@shared/basics/schemas';
import type { QuickCard } from '@shared/combat/rollTables/quickCards';
import { showType } from '../preferences/displayMenu';

/** Somebody, somewhere or something, rolled at once where the menu was opened. */
export function quickCreateMenu(spot: Position): MenuItem {
  const roll = (label: string, kind: QuickCard) => ({
    label,
    onClick: () => void createRolled(kind, spot),
  });
  return {
    label: 'Quick create',
    hint: 'Rolled on the Roll tables, ready to change',
    items: [
      roll('Roll character', 'character'),
      roll('Roll tavern', 'tavern'),
      roll('Roll shop', 'shop'),
      {
        label: 'Roll monster',
        hint: 'Suits the party’s level',
        onClick: () => void createMonster(spot),
      },
    ],
  };
}

async function createRolled(kind: QuickCard, position: Position): Promise<void> {
  const { view } = useWindow.getState();
  // The words of all tables come with it, so they are read when first needed.
  const [{ rollQuickCard }, tables] = await Promise.all([
    import('@shared/combat/rollTables/quickCards'),
    callChannel('tables:view').catch(() => []),
  ]);
  const own = tables.filter(({ status }) => status === 'active');
  const card = rollQuickCard(kind, own);
  showType(card.type);
  showAdded(await act('entity:create', { boardId: view!.board.id, position, ...card }));
}

async function createMonster(position: Position): Promise<void> {
  const { view } = useWindow.getState();
  const [{ pickMonster }, monsters, encounters] = await Promise.all([
    import('@shared/combat/rollTables/quickCards'),
    srdMonsters.ask().catch(() => []),
    callChannel('encounters:view').catch(() => null),
  ]);
  const monster = pickMonster(monsters, encounters?.party.level ?? 1);
  if (!monster) return say('No monsters to pick from yet.');
  showType('MONSTER');
  showAdded(await act('srd:addCopy', { key: monster.key, boardId: view!.board.id, position }));
}

function showAdded(card: { id: string; name: string } | undefined): void {
  if (!card) return;
  const { select } = useWindow.getState();
  select({ kind: 'entity', id: card.id });
  say(`Added ${card.name}.`);
}
