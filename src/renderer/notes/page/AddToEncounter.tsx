import { askName, Button, useMenu } from '@renderer/kit';
import { runEncounter } from '@renderer/store/runEncounter';
import { act, say } from '@renderer/store/useWindow';
import type { CardBrief } from '@shared/sessions/wordLinks';
import type { NoteWords } from './noteWords';

interface AddToEncounterProps {
  card: CardBrief;
  words: NoteWords;
  isLink?: boolean;
}

/** Leads a creature from the page into a fight: one that is planned, or a new one. */
export function AddToEncounter({ card, words, isLink }: AddToEncounterProps) {
  const encounters = [...words.cards.values()].filter(({ encounter }) => encounter);
  const add = async (id: string, name: string) => {
    const creature = { encounterId: id, entityId: card.id, count: 1 };
    if ((await act('encounter:addCreature', creature)) === undefined) return;
    const run = () => void runEncounter({ id });
    say(`${card.name} added to ${name}.`, false, { label: 'Run encounter', run });
  };
  const make = () =>
    askName({
      title: 'New encounter',
      label: 'Name',
      value: card.name,
      ok: 'Make it',
      onDone: async (name) => {
        const id = await act('encounter:create', { name });
        if (id) await add(id, name);
        return id;
      },
    });
  const { button, menu } = useMenu('Add to an encounter', () => [
    ...encounters.map(({ id, name }) => ({ label: name, onClick: () => void add(id, name) })),
    ...(encounters.length > 0 ? (['separator'] as const) : []),
    { label: 'New encounter…', onClick: make },
  ]);
  if (card.encounter || (card.type !== 'MONSTER' && card.type !== 'NPC')) return null;
  return (
    <>
      <Button look={isLink ? 'link' : undefined} {...button}>
        Add to an encounter…
      </Button>
      {menu}
    </>
  );
}
