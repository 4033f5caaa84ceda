import type { Campaign } from '@main/campaign';
import { findById } from '@shared/basics/findById';
import type { EntityView } from '@shared/cards/cards';
import { openTestCampaign } from '@tests/campaign';
import { addCard, itemOf, link } from '@tests/cards';
import { rectangle } from '@tests/outlines';
import { expect, test } from 'vitest';

const contentOf = (campaign: Campaign, card: EntityView) => itemOf(campaign, card).content;

test('buildings and places hold cards, but nothing ends up inside itself', () => {
  const campaign = openTestCampaign();
  const inn = addCard(campaign, { type: 'BUILDING', name: 'The Anchor' });
  const cellar = addCard(campaign, { type: 'LOCATION', name: 'Cellar' });
  const mira = addCard(campaign);
  const into = (card: EntityView, home: EntityView | null) => {
    const inside = home && itemOf(campaign, home).id;
    const { id: itemId, x, y } = itemOf(campaign, card);
    return { itemId, x: x + 10, y, inside };
  };

  campaign.moveItems([into(cellar, inn)]);
  expect(campaign.log.state().undoLabel).toBe('Moved Cellar into The Anchor');
  expect(contentOf(campaign, cellar)).toEqual({ inside: itemOf(campaign, inn).id });

  campaign.moveItems([into(inn, cellar)]);
  expect(campaign.log.state().undoLabel).toBe('Moved The Anchor');
  expect(contentOf(campaign, inn)).toBeNull();

  campaign.moveItems([into(cellar, mira)]);
  expect(contentOf(campaign, cellar)).toBeNull();

  campaign.moveItems([into(cellar, inn), into(inn, cellar)]);
  expect(contentOf(campaign, cellar)).toEqual({ inside: itemOf(campaign, inn).id });
  expect(contentOf(campaign, inn)).toBeNull();
});

/** A map of 1200 × 800 pixels that lies 1:1 on the global board, with a place at its top left. */
function addMap(campaign: Campaign): EntityView {
  const mapId = crypto.randomUUID();
  campaign.log.run('Imported a map', (write) => {
    const map = { id: mapId, name: 'Coast', image_path: 'maps/coast.webp' };
    const size = { width: 1200, height: 800 };
    write.insert('map', { ...map, ...size });
    campaign.worldMapOnBoard(write, campaign.mapRow(mapId));
  });
  const place = addCard(campaign, { type: 'LOCATION', name: 'Saltmere', place: false });
  campaign.createRegion({ mapId, polygon: rectangle(0, 0, 400, 400), locationId: place.id });
  return place;
}

test('a card dropped on a place of a map is there from then on', () => {
  const campaign = openTestCampaign();
  const saltmere = addMap(campaign);
  const mira = addCard(campaign, { position: { x: 2000, y: 0 } });
  const itemId = itemOf(campaign, mira).id;
  expect(
    findById(campaign.boardView(campaign.globalBoard().id).entities, saltmere.id),
  ).toBeDefined();

  const drop = { itemId, x: 100, y: 100 };
  expect(campaign.moveItems([drop])).toEqual(['Mira is now at Saltmere.']);
  expect(campaign.log.state().undoLabel).toBe('Moved Mira to Saltmere');
  expect(campaign.entityRow(mira.id).attributes.location).toBe('Saltmere');
  expect(campaign.moveItems([{ ...drop, x: 120 }])).toEqual([]);

  const cave = addCard(campaign, { type: 'LOCATION', name: 'Sea cave', place: false });
  expect(campaign.moveItems([{ ...drop, placeId: cave.id }])).toEqual(['Mira is now at Sea cave.']);
});

test('a card that was asked about takes its "located at" link along', () => {
  const campaign = openTestCampaign();
  const [inn, quay] = ['The Anchor', 'Quay'].map((name) =>
    addCard(campaign, { type: 'LOCATION', name }),
  ) as [EntityView, EntityView];
  const mira = addCard(campaign, { attributes: { location: 'The Anchor' } });
  const first = link(campaign, mira, inn, 'LOCATED_AT');
  const second = link(campaign, mira, inn, 'LOCATED_AT');
  const move = { itemId: itemOf(campaign, mira).id, x: 0, y: 0 };

  campaign.moveItems([move], [{ entityId: mira.id, placeId: quay.id }]);
  expect(campaign.log.state().undoLabel).toBe('Moved Mira to Quay');
  expect(campaign.relationshipRow(first)).toMatchObject({ target_id: quay.id, status: 'active' });
  expect(campaign.relationshipRow(second).status).toBe('defunct');

  campaign.moveItems([move], [{ entityId: mira.id, placeId: null }]);
  expect(campaign.log.state().undoLabel).toBe('Moved Mira to no location');
  expect(campaign.entityRow(mira.id).attributes).toEqual({});
  expect(campaign.relationshipRow(first).status).toBe('defunct');
});

test('whoever is moved on the map is nowhere else any more, but a secret hiding place stays secret', () => {
  const campaign = openTestCampaign();
  const saltmere = addMap(campaign);
  const inn = addCard(campaign, { type: 'BUILDING', name: 'The Anchor' });
  const mira = addCard(campaign, { attributes: { location: 'The Anchor' } });
  link(campaign, mira, inn, 'LOCATED_AT');
  const hidden = { sourceId: mira.id, targetId: inn.id, type: 'LOCATED_AT', isSecret: true };
  const secret = campaign.createRelationship(hidden).id;
  const ambush = campaign.createEncounter('Ambush', null);
  campaign.encounterToBoard(ambush);
  const drop = (card: { id: string; name: string }) =>
    campaign.moveItems([{ itemId: itemOf(campaign, card as EntityView).id, x: 100, y: 100 }]);

  expect(drop(mira)).toEqual(['Mira is now at Saltmere.']);
  const at = (place: EntityView) =>
    campaign
      .whereabouts()
      .at(place)
      .map(({ name }) => name);
  campaign.setRelationshipStatus(secret, 'defunct');
  expect([at(inn), at(saltmere)]).toEqual([[], ['Mira']]);
  expect(campaign.relationshipRow(secret).target_id).toBe(inn.id);

  drop({ id: ambush, name: 'Ambush' });
  expect(campaign.encounterView(ambush).locationName).toBe('Saltmere');
});

test('any number of moves is one step', () => {
  const campaign = openTestCampaign();
  const boardId = campaign.globalBoard().id;
  const notes = campaign.log.many('Added notes', () =>
    Array.from({ length: 600 }, (_, x) =>
      campaign.addNote({ boardId, position: { x, y: 0 }, text: '' }),
    ),
  );
  campaign.moveItems(notes.map(({ id, x }) => ({ itemId: id, x, y: 50 })));
  expect(campaign.log.undo()).toBe('Moved 600 items');
  expect(campaign.rows('board_item', 'y = 0')).toHaveLength(600);
  expect(campaign.moveItems([])).toEqual([]);
});
