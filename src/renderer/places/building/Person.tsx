import { Button, ContextMenu, InlineField, type MenuItem } from '@renderer/kit';
import { typeIntoNew } from '@renderer/kit/fields/typeIntoNew';
import { updateCard } from '@renderer/store/editCard';
import { useOtherCards } from '@renderer/store/useOtherCards';
import { act, say, useWindow } from '@renderer/store/useWindow';
import { findById } from '@shared/basics/findById';
import { upperFirst } from '@shared/basics/upperFirst';
import { byScore, newItemId, type Patron, SECRET_SCORES } from '@shared/places/building';
import { type MouseEvent, useRef, useState } from 'react';
import { PATRON_DRAG } from './FloorTabs';
import { useBuilding, useBuildingList, withoutRemoved } from './openBuilding';
import { SecretForm, SecretLine } from './SecretLine';

const KEEPER_WORDS = { tavern: 'barkeeper', shop: 'shopkeeper', other: 'in charge' };

interface PersonProps {
  person: Patron;
  isEdited: boolean;
  onEdit: (isOn: boolean) => void;
}

/** Somebody of the building with what they know, lowest roll first. */
export function Person({ person, isEdited, onEdit }: PersonProps) {
  const { building, fieldId } = useBuilding();
  const secrets = useBuildingList('secrets');
  const { id, name, role, desc, knows, keeper, entityId } = person;
  const [menuAt, setMenuAt] = useState<{ x: number; y: number } | null>(null);
  const more = useRef<HTMLButtonElement>(null);
  const addSecret = () =>
    void typeIntoNew(async () => {
      const secret = newItemId();
      const told = { kind: 'secret', score: SECRET_SCORES.secret, text: 'New secret' } as const;
      if ((await secrets.add({ ...told, id: secret, patronId: id })) === undefined)
        return undefined;
      onEdit(true);
      return fieldId(`told-${secret}`);
    });
  const items = usePersonMenu({ person, isEdited, onEdit, addSecret });
  const told = withoutRemoved(building.secrets)
    .filter(({ patronId }) => patronId === id)
    .sort(byScore);

  const keeperWord = KEEPER_WORDS[building.kind];
  const isSaid = keeper && role.trim().toLowerCase() === keeperWord;
  const barkeep = building.kind === 'tavern' ? 'barkeep' : keeperWord;
  const label = upperFirst(keeper ? barkeep : role.trim());
  const look = [keeper && !isSaid && role.trim(), desc].filter(Boolean).join(' · ');
  const openMenu = (event: MouseEvent) => {
    if ((event.target as Element).closest('input, textarea')) return;
    event.preventDefault();
    setMenuAt({ x: event.clientX, y: event.clientY });
  };
  const openUnderButton = () => {
    const { left, bottom } = more.current!.getBoundingClientRect();
    setMenuAt(menuAt ? null : { x: left, y: bottom });
  };
  return (
    <li
      className="person"
      title={isEdited ? undefined : 'Right-click for more; drag to another floor'}
      draggable={!isEdited}
      onDragStart={({ dataTransfer }) => {
        dataTransfer.setData(PATRON_DRAG, id);
        dataTransfer.effectAllowed = 'move';
      }}
      onContextMenu={openMenu}
    >
      {isEdited ? (
        <PersonForm person={person} placeholder={keeperWord} />
      ) : (
        <>
          <div className="person-top">
            <h3>
              {label && <span>{label}: </span>}
              {name}
            </h3>
            {entityId && (
              <button
                type="button"
                className="card-btn"
                title="Open the card"
                onClick={() => void useWindow.getState().openSheet(entityId)}
              >
                ◆ Card
              </button>
            )}
            <button
              ref={more}
              type="button"
              className="icon-btn"
              aria-label={`More for ${name}`}
              aria-haspopup="menu"
              onClick={openUnderButton}
            >
              ⋯
            </button>
          </div>
          {look && <p className="look">{look}</p>}
          {knows && (
            <p className="knows-line">
              <b>Knows</b> {knows}
            </p>
          )}
        </>
      )}
      <ul>
        {told.map((secret) =>
          isEdited ? (
            <SecretForm
              key={secret.id}
              fieldId={fieldId(`told-${secret.id}`)}
              secret={secret}
              onChange={(patch) => secrets.set(secret.id, patch)}
            />
          ) : (
            <SecretLine key={secret.id} secret={secret} />
          ),
        )}
      </ul>
      {isEdited && (
        <div className="btn-row">
          <Button onClick={addSecret}>+ Secret</Button>
          <Button onClick={() => onEdit(false)}>Done</Button>
        </div>
      )}
      {menuAt && (
        <ContextMenu
          {...menuAt}
          opener={more.current}
          items={items()}
          label={name}
          onClose={() => setMenuAt(null)}
        />
      )}
    </li>
  );
}

interface PersonMenuProps extends PersonProps {
  addSecret: () => void;
}

function usePersonMenu({ person, isEdited, onEdit, addSecret }: PersonMenuProps) {
  const { card, building, floors } = useBuilding();
  const { set } = useBuildingList('patrons');
  const { id, name, keeper, entityId } = person;
  const makeCard = async (type: 'NPC' | 'PC') => {
    const made = await act('building:patronCard', { buildingId: card.id, patronId: id, type });
    const article = type === 'NPC' ? 'an' : 'a';
    if (made) say(`Made ${article} ${type} card for ${name}, linked to ${card.name}.`);
  };
  const keeperWord = KEEPER_WORDS[building.kind];
  return (): MenuItem[] => [
    {
      label: 'Open card',
      hidden: !entityId,
      onClick: () => void useWindow.getState().openSheet(entityId!),
    },
    { label: 'Make NPC card', hidden: !!entityId, onClick: () => void makeCard('NPC') },
    { label: 'Make PC card', hidden: !!entityId, onClick: () => void makeCard('PC') },
    'separator',
    { label: isEdited ? 'Done editing' : 'Edit', onClick: () => onEdit(!isEdited) },
    { label: 'Add secret', onClick: addSecret },
    {
      label: keeper ? `Not the ${keeperWord}` : `Make ${keeperWord}`,
      onClick: () => void set(id, { keeper: !keeper }),
    },
    {
      label: 'Move to floor',
      hidden: floors.length < 2,
      items: floors
        .filter((floor) => floor.id !== person.floor)
        .map((floor) => ({
          label: floor.name,
          onClick: () => void set(id, { floor: floor.id }),
        })),
    },
    'separator',
    { label: 'Move to History', danger: true, onClick: () => void set(id, { removed: true }) },
  ];
}

function PersonForm({ person, placeholder }: { person: Patron; placeholder: string }) {
  const { card, fieldId } = useBuilding();
  const { set } = useBuildingList('patrons');
  const own = findById(useOtherCards(card.id), person.entityId ?? '');
  // Who is called as their card is changes their name there, and the building follows.
  const rename = (name: string) =>
    own?.name === person.name ? updateCard(own.id, { name }) : set(person.id, { name });
  const field = (key: 'name' | 'role' | 'desc' | 'knows', label: string) => ({
    id: fieldId(`patron-${person.id}-${key}`),
    label,
    value: person[key],
    maxLength: 2_000,
    onCommit: (text: string) => set(person.id, { [key]: text }),
  });
  return (
    <div className="person-form" data-tab-leads-on>
      <InlineField {...field('name', 'Name')} required maxLength={200} onCommit={rename} />
      <InlineField {...field('role', 'Role')} placeholder={placeholder} />
      <InlineField {...field('desc', 'Look and manner')} className="wide" />
      <InlineField {...field('knows', 'Knows')} className="wide" />
    </div>
  );
}
