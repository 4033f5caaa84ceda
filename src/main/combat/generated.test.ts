import type { Campaign } from '@main/campaign';
import { startGenerator } from '@shared/combat/generators';
import { readBuilding } from '@shared/places/building';
import { openTestCampaign } from '@tests/campaign';
import { addCard } from '@tests/cards';
import { expect, test } from 'vitest';

const read = (campaign: Campaign, ids: string[]) => ids.map((id) => campaign.entityRow(id));
const placeOf = (campaign: Campaign, id: string) =>
  campaign.rows('relationship', "source_id = ? AND type = 'LOCATED_AT'", id)[0]?.target_id;

test('a tavern stands where the party is, with its people in it, and goes with one undo', () => {
  const campaign = openTestCampaign();
  const town = addCard(campaign, { type: 'LOCATION', name: 'Millbrook' });
  campaign.partyNow = () => ({ locationId: town.id, atMin: 0 }) as never;
  const payload = startGenerator(() => 0.5).fillTavern();
  const before = campaign.cardsInPlay().length;

  const ids = campaign.keepGenerated({ kind: 'tavern', payload }, false);
  const [building, ...people] = read(campaign, ids);
  expect(building).toMatchObject({
    type: 'BUILDING',
    status: 'active',
    attributes: { building_kind: 'tavern', location: 'Millbrook', generated: true },
  });
  expect(placeOf(campaign, building!.id)).toBe(town.id);
  expect(people.map(({ name }) => name)).toEqual(
    [payload.keeper, ...payload.patrons].map(({ name }) => name),
  );
  for (const { id } of people) expect(placeOf(campaign, id)).toBe(building!.id);
  const { patrons, secrets } = readBuilding(building!.attributes);
  expect(patrons.map(({ entityId, keeper }) => [entityId, keeper])).toEqual(
    people.map(({ id }, at) => [id, at === 0 || undefined]),
  );
  expect(secrets).toMatchObject([{ kind: 'rumour', text: payload.rumour }]);
  expect(people[0]!.attributes.statblock).toMatchObject({ cr: '0' });

  campaign.log.undo();
  expect(campaign.cardsInPlay()).toHaveLength(before);

  const [later] = read(campaign, campaign.keepGenerated({ kind: 'tavern', payload }, true));
  expect(later).toMatchObject({ status: 'stashed' });
  expect(later!.attributes).not.toHaveProperty('location');
  expect(placeOf(campaign, later!.id)).toBeUndefined();
});

test('a person without a stat block of the rules is a card all the same', () => {
  const campaign = openTestCampaign();
  const person = {
    ...startGenerator(Math.random).rollCharacter(),
    statblockName: 'Nobody',
    species: 'Dwarf',
  };
  const payload = { ...person, occupation: 'smith', attitude: 'gruff', quirk: 'hums at work' };
  const [card] = read(campaign, campaign.keepGenerated({ kind: 'character', payload }, false));
  expect(card!.attributes).toEqual({
    summary: person.summary,
    motivation: person.wants,
    bio: 'Dwarf smith. Gruff; hums at work.',
    generated: true,
  });
});

test('creatures are kept as an encounter, all of them or none', () => {
  const campaign = openTestCampaign();
  const wolf = { key: 'srd-2024_wolf', name: 'Wolf', count: 1 };
  const keep = (key: string) =>
    campaign.keepGenerated(
      {
        kind: 'encounter',
        payload: { summary: 'Two and one', groups: [{ key, name: 'Ogre', count: 2 }, wolf] },
      },
      false,
    );
  expect(() => keep('gone')).toThrow('The rules have no entry gone');
  expect(campaign.cardsInPlay()).toEqual([]);
  const [encounter] = keep('srd-2024_ogre');
  expect(campaign.log.state().undoLabel).toBe('Put on the board: Two and one');
  expect(campaign.encounterView(encounter!)).toMatchObject({
    name: 'Encounter: Ogre and Wolf',
    creatures: [
      { name: 'Ogre', count: 2 },
      { name: 'Wolf', count: 1 },
    ],
  });
});
