import type { Campaign } from '@main/campaign';
import type { SecretView } from '@shared/board/secrets';
import type { EntityView } from '@shared/cards/cards';
import { requests } from '@shared/requests';
import { openTestCampaign } from '@tests/campaign';
import { addCard, link } from '@tests/cards';
import { beforeEach, describe, expect, test } from 'vitest';

let campaign: Campaign;
let mira: EntityView;
let brannoch: EntityView;
let ilvane: EntityView;

beforeEach(() => {
  campaign = openTestCampaign();
  mira = addCard(campaign);
  brannoch = addCard(campaign, { name: 'Brannoch' });
  ilvane = addCard(campaign, { name: 'Ilvane' });
});

const tie = (source: EntityView, target: EntityView) => ({
  sourceId: source.id,
  targetId: target.id,
  type: 'MEMBER_OF',
});

/** A clue over Mira–Brannoch and Mira–Ilvane. */
function addClue(text = 'They meet at low tide'): SecretView {
  const connections = [tie(mira, brannoch), tie(mira, ilvane)];
  return campaign.secretView(campaign.saveSecret({ id: null, kind: 'clue', text, connections }))!;
}

test('a secret is named after its links, else its text, else its kind', () => {
  expect(addClue().label).toBe('Mira member of Brannoch; Mira member of Ilvane');
  const saveBare = (text: string) =>
    campaign.saveSecret({ id: null, kind: 'clue', text, connections: [] });
  saveBare('x'.repeat(70));
  expect(campaign.log.state().undoLabel).toBe(`Saved the clue ${'x'.repeat(40)}`);
  saveBare('');
  expect(campaign.log.state().undoLabel).toBe('Saved the clue');
  const labels = campaign.secretViews().map(({ label }) => label);
  expect(labels.sort()).toContain('New clue');
  expect(labels).toContain('x'.repeat(60));
});

describe('saving a secret', () => {
  test('keeps, adds and removes links, and takes free ones in', () => {
    const clue = addClue();
    const free = link(campaign, brannoch, ilvane);
    const other = addClue('Another').connections[0]!;
    const [kept] = clue.connections;
    const connections = [kept!, { ...other }, { id: free, ...tie(brannoch, ilvane) }];

    campaign.saveSecret({ ...clue, connections });
    const after = campaign.secretView(clue.id)!.connections.map(({ id }) => id);
    expect(after).toHaveLength(3);
    expect(after).toEqual(expect.arrayContaining([kept!.id, free]));
    expect(after).not.toContain(other.id);
    expect(campaign.relationshipRow(clue.connections[1]!.id).status).toBe('defunct');

    const { writes } = campaign.log;
    campaign.saveSecret(campaign.secretView(clue.id)!);
    expect(campaign.log.writes).toBe(writes);
  });

  test('leaves links to cards in History alone: they come back with their card', () => {
    const clue = addClue();
    campaign.setEntityStatus(ilvane.id, 'defunct');
    const shown = campaign.secretView(clue.id)!;
    expect(shown.connections).toHaveLength(1);

    campaign.saveSecret({ ...shown, text: 'At high tide' });
    campaign.setEntityStatus(ilvane.id, 'active');
    expect(campaign.secretView(clue.id)).toMatchObject({
      text: 'At high tide',
      connections: clue.connections,
    });
  });

  test('writes its text on every prep sheet', () => {
    const clue = addClue();
    const sheet = campaign.createPrep(1);
    const line = campaign.addPrepSecret(sheet, 'connection');
    expect(campaign.log.state().undoLabel).toBe('Added a link to the prep for session 1');

    campaign.saveSecret({ ...clue, prepItemId: line });
    campaign.saveSecret({ ...clue, text: 'At high tide' });
    expect(campaign.prepItemRow(line)).toMatchObject({ body: 'At high tide', secret_id: clue.id });
  });

  test('without a text leaves the text, and takes that of a line that has none yet', () => {
    const { text: _, ...clue } = addClue('Low tide');
    campaign.saveSecret({ ...clue, kind: 'secret' });
    expect(campaign.secretView(clue.id)?.text).toBe('Low tide');

    const fields = { body: 'The bell is cracked' };
    const line = campaign.addPrepItem(campaign.createPrep(1), 'discovery', fields);
    const id = campaign.saveSecret({ id: null, kind: 'clue', connections: [], prepItemId: line });
    expect(campaign.secretView(id)?.text).toBe('The bell is cracked');
    expect(campaign.prepItemRow(line).secret_id).toBe(id);
  });

  test('of a secret that is gone changes nothing', () => {
    const id = crypto.randomUUID();
    const connections = [tie(mira, brannoch)];
    expect(() => campaign.saveSecret({ id, kind: 'secret', text: 'x', connections })).toThrow(
      'What this belongs to is gone',
    );
    expect(campaign.rows('relationship')).toEqual([]);
  });
});

test('a secret goes to History with its links and comes back with those whose cards are there', () => {
  const clue = addClue();
  campaign.removeSecret(clue.id);
  expect(campaign.log.state().undoLabel).toBe('Moved a clue to History');
  expect(campaign.secretViews()).toEqual([]);
  campaign.setEntityStatus(ilvane.id, 'defunct');
  campaign.reviveSecret(clue.id);
  expect(campaign.secretView(clue.id)?.connections).toEqual([clue.connections[0]]);
});

describe('what the party knows of a secret', () => {
  const known = () => campaign.rows('relationship_known', "status = 'active'").length;
  const save = (record: SecretView, isKnown: boolean) =>
    campaign.saveLink({ ...record, known: isKnown });

  test.each([
    { knew: 1, ticked: false, knows: 1 },
    { knew: 2, ticked: false, knows: 0 },
    { knew: 1, ticked: true, knows: 2 },
    { knew: 0, ticked: false, knows: 0 },
  ])('knew $knew of 2, saved with the tick $ticked: knows $knows', ({ knew, ticked, knows }) => {
    const clue = addClue();
    for (const { id } of clue.connections.slice(0, knew)) campaign.setStringKnown(id, true);
    expect(campaign.linkRecord({ secretId: clue.id }).known).toBe(knew === 2);

    save({ ...clue, text: 'At high tide' }, ticked);
    expect(known()).toBe(knows);
    expect(campaign.log.undo()).toBe('Saved the clue');
    expect(known()).toBe(knew);
  });

  test('is learnt once in a session log, whatever the number of links', () => {
    const { id } = campaign.startSession();
    save(addClue(), true);
    const learnt = campaign.rows('log_entry', "session_id = ? AND kind = 'secret'", id);
    expect(learnt.map(({ text }) => text)).toEqual(['Party learned: They meet at low tide']);
  });
});

// Links of the second kind are never offered, but can be opened from a card.
test.each(['FEARS', 'BOARD_LINK'])(
  'a plain link (%s) opens in the Link window as a connection that is not saved yet',
  (type) => {
    const id = link(campaign, mira, brannoch, type);
    campaign.updateRelationship(id, { description: 'Since the wreck' });
    const { record, cards } = campaign.linkRecord({ relationshipId: id });
    expect(record).toMatchObject({ id: null, kind: 'connection', text: 'Since the wreck' });
    expect(cards.map(({ name }) => name)).toEqual(['Brannoch', 'Ilvane', 'Mira']);

    const secretId = campaign.saveLink({ ...record!, known: false });
    expect(campaign.rows('relationship')).toMatchObject([{ id, secret_id: secretId }]);
  },
);

test('ids of secrets made by an upgrade are taken; other odd ids and 51 links are not', () => {
  const { input } = requests['secret:save'];
  const isTaken = (patch: object) =>
    input.safeParse({ id: null, kind: 'clue', text: '', connections: [], ...patch }).success;
  expect(isTaken({ id: `sg-${crypto.randomUUID()}` })).toBe(true);
  expect(isTaken({ id: 'sg-1' })).toBe(false);
  expect(isTaken({ connections: Array(50).fill(tie(mira, brannoch)) })).toBe(true);
  expect(isTaken({ connections: Array(51).fill(tie(mira, brannoch)) })).toBe(false);
});
