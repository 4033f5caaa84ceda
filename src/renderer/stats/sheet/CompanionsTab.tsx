import { Button, GroupedPicker } from '@renderer/kit';
import { useAnswerOrFailure } from '@renderer/store/useAnswer';
import { useOtherCards } from '@renderer/store/useOtherCards';
import { act, useWindow } from '@renderer/store/useWindow';
import { findById } from '@shared/basics/findById';
import type { CardRef } from '@shared/cards/cards';
import { readStatBlock, statLine } from '@shared/store/statBlock';
import { type FormEvent, useId, useState } from 'react';
import { useCreature } from './useCreature';

const COMPANION = 'COMPANION';

/** Creatures that go with this one. Each is a card of its own, tied to it by a link. */
export function CompanionsTab() {
  const { sheet, card } = useCreature();
  const companions = sheet.connections.filter(
    ({ outgoing, relationship }) => outgoing && relationship.type === COMPANION,
  );
  const others = useOtherCards(card.id);
  const { openSheet } = useWindow.getState();
  const tie = (targetId: string) =>
    act('relationship:create', {
      sourceId: card.id,
      targetId,
      type: COMPANION,
      isSecret: false,
    });
  return (
    <section className="companions" aria-label="Companions, familiars, mounts">
      <h3 className="section">Companions, familiars, mounts</h3>
      {companions.length === 0 && (
        <p className="hint">
          Creatures that go with {card.name}. Each is its own card, connected by a Companion link on
          the board.
        </p>
      )}
      {companions.length > 0 && (
        <ul>
          {companions.map(({ relationship, other }) => (
            <CompanionRow
              key={relationship.id}
              companion={other}
              onOpen={() => void openSheet(other.id)}
              onUntie={() =>
                void act('relationship:setStatus', { id: relationship.id, status: 'defunct' })
              }
            />
          ))}
        </ul>
      )}
      <TieCard
        cards={others.filter(
          ({ id, type }) =>
            (type === 'MONSTER' || type === 'NPC') &&
            !companions.some(({ other }) => other.id === id),
        )}
        onTie={tie}
      />
      <MakeCompanion onTie={tie} />
    </section>
  );
}

interface CompanionRowProps {
  companion: CardRef;
  onOpen: () => void;
  onUntie: () => void;
}

function CompanionRow({ companion, onOpen, onUntie }: CompanionRowProps) {
  const { answer } = useAnswerOrFailure('sheet:view', { entityId: companion.id });
  return (
    <li>
      <Button look="link" onClick={onOpen}>
        {companion.name}
      </Button>
      <span className="muted">{answer && lineOf(answer.entity.attributes)}</span>
      <Button aria-label={`Untie ${companion.name}`} onClick={onUntie}>
        Untie
      </Button>
    </li>
  );
}

/** "Small beast · CR 0 · HP 1 · AC 11 · HP now 1" */
function lineOf(attributes: Record<string, unknown>): string {
  const block = readStatBlock(attributes.statblock);
  const { current_hp } = attributes;
  const now = typeof current_hp === 'number' && `HP now ${current_hp}`;
  return [block ? statLine(block) : 'No stat block yet', now].filter(Boolean).join(' · ');
}

interface TieCardProps {
  cards: readonly CardRef[];
  onTie: (id: string) => Promise<unknown>;
}

function TieCard({ cards, onTie }: TieCardProps) {
  const id = useId();
  const [chosen, setChosen] = useState('');
  const add = async () => {
    if ((await onTie(chosen)) !== undefined) setChosen('');
  };
  return (
    <div className="btn-row">
      <GroupedPicker
        id={id}
        button={findById(cards, chosen)?.name ?? 'Choose a creature card…'}
        label="Search creature cards"
        groups={[{ items: cards.map(({ id, name }) => ({ value: id, label: name })) }]}
        value={chosen}
        onPick={setChosen}
      />
      <Button disabled={!chosen} onClick={() => void add()}>
        Add
      </Button>
    </div>
  );
}

function MakeCompanion({ onTie }: { onTie: (id: string) => Promise<unknown> }) {
  const [name, setName] = useState('');
  const [isBusy, setBusy] = useState(false);
  const make = async (event: FormEvent) => {
    event.preventDefault();
    const { info, openSheet } = useWindow.getState();
    if (!name.trim() || !info || isBusy) return;
    setBusy(true);
    const made = await act('entity:create', {
      type: 'MONSTER',
      name: name.trim(),
      boardId: info.globalBoardId,
    });
    const isTied = made && (await onTie(made.id)) !== undefined;
    setBusy(false);
    if (!isTied) return;
    setName('');
    await openSheet(made.id);
  };
  return (
    <form className="btn-row" data-stores-itself onSubmit={(event) => void make(event)}>
      <input
        className="input"
        aria-label="New companion name"
        placeholder="Name of a new one (e.g. Owl familiar)"
        maxLength={200}
        value={name}
        onChange={(event) => setName(event.target.value)}
      />
      <Button submit disabled={!name.trim() || isBusy}>
        Make a companion card
      </Button>
    </form>
  );
}
