import { Dialog, openDialog, PickList } from '@renderer/kit';
import { edit } from '@renderer/store/edit';
import { act, say, useWindow } from '@renderer/store/useWindow';
import { textOf } from '@shared/cards/cards';
import type { UnlinkedName } from '@shared/notes/unlinkedNames';
import type { CardBrief } from '@shared/sessions/wordLinks';
import { type CardField, SECRET, tabFields } from '@shared/stats/cardFields';
import { askForCard } from '../askForCard';
import { cardNamed } from '../library/cardLinkItems';

/** Puts a sentence of a note into a text of a card; the name in it leads to that card from then on. */
export function askAddToCard(found: UnlinkedName): void {
  askForCard({
    title: `Add “${found.name}” to a card`,
    words: found.name,
    onPick: (id) => {
      const card = cardNamed(id);
      if (card) askField(card, found);
    },
  });
}

function askField(card: CardBrief, found: UnlinkedName): void {
  const fields = [{ ...SECRET, label: 'DM Notes' }, ...tabFields(card.type)];
  const items = fields.map(({ key, label }) => ({ value: key, label }));
  openDialog((onClose) => (
    <Dialog open title={`Where on ${card.name}`} kind="card-picker" onClose={onClose}>
      <PickList
        label="Search fields"
        groups={[{ items }]}
        onPick={(key) => {
          onClose();
          void add(card, fields.find((field) => field.key === key)!, found);
        }}
      />
    </Dialog>
  ));
}

async function add(card: CardBrief, field: CardField, { name, text }: UnlinkedName): Promise<void> {
  const isAdded = await edit(`card:${card.id}`, async ({ query, act }) => {
    const sheet = await query('sheet:view', { entityId: card.id });
    if (!sheet) return;
    const before = textOf(sheet.entity.attributes, field.key).trim();
    const whole = [before, text.trim()].filter(Boolean).join('\n\n');
    return act('entity:update', { id: card.id, patch: { attributes: { [field.key]: whole } } });
  });
  if (isAdded === undefined) return;
  const { wordLinks } = useWindow.getState();
  const { own, off } = wordLinks!;
  if (!own.some((link) => link.text.toLowerCase() === name.toLowerCase())) {
    const linked = await act('links:set', {
      own: [...own, { text: name, entityId: card.id }],
      off,
    });
    if (linked === undefined) return;
  }
  say(`Added to ${card.name}’s ${field.label}. “${name}” links to ${card.name} now.`);
}
