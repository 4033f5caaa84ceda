import { DEFAULT_LINK_RULES } from '@shared/notes/linkRules';
import { openTestCampaign } from '@tests/campaign';
import { addCard } from '@tests/cards';
import { expect, test } from 'vitest';

test('cards in play come by name, with what they say of themselves', () => {
  const campaign = openTestCampaign();
  addCard(campaign, { type: 'SCENE', name: 'The Low Stair', attributes: { encounter: true } });
  const attributes = { summary: 'Ferryman', link_name: false, colour: '#112233' };
  addCard(campaign, { name: 'Élan', attributes });
  addCard(campaign, { name: 'Gone', status: 'defunct' });

  const [elan, stair, ...others] = campaign.cardBriefs();
  expect(others).toEqual([]);
  expect(elan).toMatchObject({ name: 'Élan', summary: 'Ferryman', linkName: false, picture: '' });
  expect(elan).toMatchObject({ colour: '#112233' });
  expect(elan?.encounter).toBeUndefined();
  expect(stair).toMatchObject({ name: 'The Low Stair', summary: '', encounter: true });
});

test('linked words that do not read leave the rest as it was', () => {
  const campaign = openTestCampaign();
  expect(campaign.wordLinks()).toEqual({ cards: [], own: [], off: [], rules: DEFAULT_LINK_RULES });

  const { id: cardId } = addCard(campaign, { name: 'Oriel' });
  campaign.setWordLinks([{ text: 'the keeper', entityId: cardId }], ['oriel']);
  campaign.setSetting('link_rules', { minLength: 6, never: 'inn' }, 'Changed the rules');
  expect(campaign.wordLinks()).toMatchObject({
    own: [{ text: 'the keeper', entityId: cardId }],
    off: ['oriel'],
    rules: { ...DEFAULT_LINK_RULES, minLength: 6 },
  });
  campaign.setSetting('word_links', { own: 'x', off: ['oriel'] }, 'Broke the links');
  expect(campaign.wordLinks()).toMatchObject({ own: [], off: ['oriel'] });
});

test('cards can be at places and buildings; some are on a map', () => {
  const campaign = openTestCampaign();
  const coast = addCard(campaign, { type: 'LOCATION', name: 'The Coast' });
  addCard(campaign, { type: 'BUILDING', name: 'Harbour Office' });
  addCard(campaign, { name: 'Pell' });
  campaign.log.run('Drew a region', (write) => {
    write.insert('map', { id: 'map', name: 'Map', image_path: 'maps/map.png' });
    write.insert('region_shape', {
      id: 'shape',
      map_id: 'map',
      location_id: coast.id,
      polygon: [],
    });
  });
  expect(campaign.placeOptions()).toMatchObject([
    { name: 'Harbour Office', type: 'BUILDING', fromMap: false },
    { name: 'The Coast', type: 'LOCATION', fromMap: true },
  ]);
});
