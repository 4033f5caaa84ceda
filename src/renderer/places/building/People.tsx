import { Button } from '@renderer/kit';
import { typeIntoNew } from '@renderer/kit/fields/typeIntoNew';
import { act } from '@renderer/store/useWindow';
import { findById } from '@shared/basics/findById';
import { newItemId, type Patron } from '@shared/places/building';
import { useState } from 'react';
import { FromHistory } from './FromHistory';
import { HouseSection } from './HouseSection';
import { useBuilding, useBuildingList, withoutRemoved } from './openBuilding';
import { Person } from './Person';
import { RolledBar } from './RolledBar';

const HEADINGS = {
  tavern: 'Barkeeper & patrons',
  shop: 'Shopkeeper & customers',
  other: 'People here',
};

/** Who is on this floor, and what they know. */
export function People() {
  const { building, floors, floor, fieldId, isThere, isInHistory } = useBuilding();
  const { all, add, set } = useBuildingList('patrons');
  const [edited, edit] = useState<string | null>(null);
  // Whose floor is in History is met on every other.
  const isLost = ({ floor }: Patron) => !floors.some(({ id }) => id === floor);
  const here = withoutRemoved(all)
    .filter((patron) => isThere(patron) && (patron.floor === floor.id || isLost(patron)))
    .sort((a, b) => Number(b.keeper ?? false) - Number(a.keeper ?? false));
  const heading = HEADINGS[building.kind];

  const addPerson = () =>
    typeIntoNew(async () => {
      const id = newItemId();
      const person = { id, name: 'New patron', role: '', desc: '', knows: '', floor: floor.id };
      if ((await add(person)) === undefined) return undefined;
      edit(id);
      return fieldId(`patron-${id}-name`);
    });
  const bringBack = (id: string) => {
    const person = findById(all, id)!;
    if (!isInHistory(person)) return set(id, { removed: false });
    return act('entity:setStatus', { id: person.entityId!, status: 'active' });
  };
  return (
    <HouseSection
      title={heading}
      brief={here.length}
      action={
        <Button onClick={({ detail }) => detail < 2 && void addPerson()}>
          {building.kind === 'shop' ? '+ Person' : '+ Patron'}
        </Button>
      }
    >
      <RolledBar />
      {here.length === 0 && (
        <p className="hint">
          Nobody on this floor yet. Add someone, or drag a person onto its tab.
        </p>
      )}
      <ul>
        {here.map((person) => (
          <Person
            key={person.id}
            person={person}
            isEdited={edited === person.id}
            onEdit={(isOn) => edit(isOn ? person.id : null)}
          />
        ))}
      </ul>
      {here.length > 0 && (
        <p className="hint">
          What needs the lowest roll stands first; purple has a card of its own. Right-click a
          person for more.
        </p>
      )}
      <FromHistory items={all} name={({ name }) => name} onRestore={bringBack} />
    </HouseSection>
  );
}
