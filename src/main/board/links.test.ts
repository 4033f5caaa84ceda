import type { Campaign } from '@main/campaign';
import { requests } from '@shared/requests';
import { openTestCampaign } from '@tests/campaign';
import { addCard, link } from '@tests/cards';
import { describe, expect, test } from 'vitest';
import { linksElsewhere } from './linkQueries';

function twoCards(campaign: Campaign) {
  const mira = addCard(campaign);
  const brannoch = addCard(campaign, { name: 'Brannoch' });
  return { mira, brannoch, ends: { sourceId: mira.id, targetId: brannoch.id } };
}

test('a kind of link is stored in one form, whatever was typed', () => {
  const { input } = requests['relationship:create'];
  const [sourceId, targetId] = [crypto.randomUUID(), crypto.randomUUID()];
  const typed = { sourceId, targetId, type: ' town  guard ', isSecret: false };
  expect(input.parse(typed).type).toBe('TOWN_GUARD');
});

test('a new kind joins the list, last and with its colour', () => {
  const campaign = openTestCampaign();
  const { mira, ends } = twoCards(campaign);
  const types = [
    { type: 'OWES', colour: '#111111' },
    { type: 'FEARS', colour: null },
  ];
  campaign.setStringTypes(types);
  campaign.createRelationship({ ...ends, type: 'OWES', isSecret: false, colour: '#222222' });

  expect(campaign.log.state().undoLabel).toBe('Linked Mira to Brannoch');
  expect(campaign.boardSettings().stringTypes).toEqual([
    { type: 'FEARS', colour: null },
    { type: 'OWES', colour: '#222222' },
  ]);
  expect(campaign.renameStringType('OWES', 'OWES_MONEY_TO')).toBe(1);
  expect(campaign.boardSettings().stringTypes.at(-1)?.type).toBe('OWES_MONEY_TO');
  expect(campaign.sheet(mira.id).connections[0]?.relationship.type).toBe('OWES_MONEY_TO');

  // Renamed to one that is listed, it becomes that one.
  campaign.renameStringType('OWES_MONEY_TO', 'FEARS');
  expect(campaign.boardSettings().stringTypes).toEqual([{ type: 'FEARS', colour: null }]);

  // A built-in one is on no list, and nobody may have used it yet.
  campaign.renameStringType('KNOWS', 'TRUSTS');
  expect(campaign.boardSettings().stringTypes.at(-1)?.type).toBe('TRUSTS');

  expect(() => link(campaign, mira, mira)).toThrow('A link needs two different cards');
});

test('a link can be tied to another card, but not to itself', () => {
  const campaign = openTestCampaign();
  const { mira, brannoch } = twoCards(campaign);
  const oriel = addCard(campaign, { name: 'Oriel' });
  const id = link(campaign, mira, brannoch);

  campaign.updateRelationship(id, { targetId: oriel.id });
  expect(campaign.relationshipRow(id)).toMatchObject({
    source_id: mira.id,
    target_id: oriel.id,
    type: 'KNOWS',
  });
  expect(campaign.log.state().undoLabel).toBe('Edited link Mira – Oriel');
  expect(() => campaign.updateRelationship(id, { sourceId: oriel.id })).toThrow('two different');
});

describe('a link made secret', () => {
  test('gets a secret with its words, and gives it up as a plain connection', () => {
    const campaign = openTestCampaign();
    const { mira, brannoch } = twoCards(campaign);
    const id = link(campaign, mira, brannoch);
    const shown = () =>
      campaign.toRelationshipView(campaign.relationshipRow(id), campaign.secretMap());

    campaign.updateRelationship(id, { description: 'They were married', isSecret: true });
    expect(shown()).toMatchObject({ secretKind: 'secret', description: 'They were married' });

    campaign.updateRelationship(id, { description: 'They still are' });
    expect(campaign.secretViews()).toMatchObject([{ text: 'They still are' }]);

    campaign.updateRelationship(id, { isSecret: false });
    expect(shown()).toMatchObject({ secretKind: 'connection', isSecret: false });
  });

  test('takes its secret and the prep lines along to History when it was the last', () => {
    const campaign = openTestCampaign();
    const { mira, brannoch, ends } = twoCards(campaign);
    const { id, secretId } = campaign.createRelationship({
      ...ends,
      type: 'KNOWS',
      isSecret: true,
    });
    const other = { ...ends, sourceId: brannoch.id, targetId: mira.id, type: 'KNOWS' };
    const line = campaign.addPrepItem(campaign.createPrep(1), 'discovery', { secretId: secretId! });
    const input = { id: secretId, kind: 'secret', text: 'Married' } as const;
    campaign.saveSecret({ ...input, connections: [{ id, ...ends, type: 'KNOWS' }, other] });
    const [, second] = campaign.secretView(secretId!)!.connections;

    campaign.setRelationshipStatus(second!.id, 'defunct');
    expect(campaign.secretView(secretId!)).not.toBeNull();
    campaign.setRelationshipStatus(id, 'defunct');
    expect(campaign.secretView(secretId!)).toBeNull();
    expect(campaign.prepItemRow(line).status).toBe('defunct');

    campaign.setRelationshipStatus(id, 'active');
    expect(campaign.log.state().undoLabel).toBe('Restored link Mira – Brannoch');
    expect(campaign.secretView(secretId!)?.connections).toHaveLength(1);
    expect(campaign.prepItemRow(line)).toMatchObject({ status: 'active', body: 'Married' });
  });
});

describe('links kept per board', () => {
  /** Mira and Brannoch stand on both boards, Ilvane on none. */
  function withBoards() {
    const campaign = openTestCampaign();
    const boardId = campaign.createStoryline('Tide').id;
    const mira = addCard(campaign, { boardId });
    const brannoch = addCard(campaign, { boardId, name: 'Brannoch' });
    const ilvane = addCard(campaign, { name: 'Ilvane', place: false });
    const active = () => campaign.rows('relationship', "status = 'active'");
    const perBoard = { global: campaign.globalBoard().id, storyline: boardId };
    return { campaign, perBoard, mira, brannoch, ilvane, active };
  }

  test('off and on again, every link and what the party knew of it is there', () => {
    const { campaign, perBoard, mira, brannoch, ilvane, active } = withBoards();
    campaign.setStringKnown(link(campaign, mira, brannoch), true);
    link(campaign, mira, brannoch, 'ALLIED_WITH');
    link(campaign, mira, ilvane);

    campaign.setSharedStrings(false);
    expect(active()).toHaveLength(5);
    expect(campaign.boardView(perBoard.storyline).relationships).toHaveLength(2);
    const known = () => campaign.sheet(mira.id).connections.filter(({ partyKnows }) => partyKnows);
    expect(known()).toHaveLength(2);

    campaign.setSharedStrings(true);
    expect(campaign.log.state().undoLabel).toBe(
      'Links shared by every board again (global links kept)',
    );
    const links = campaign
      .sheet(mira.id)
      .connections.map(({ relationship, partyKnows }) => [
        relationship.type,
        relationship.boardId,
        partyKnows,
      ]);
    expect(links).toEqual([
      ['KNOWS', null, true],
      ['ALLIED_WITH', null, false],
      ['KNOWS', null, false],
    ]);
  });

  test('History lists none that nobody removed, and one that comes back is on the boards', () => {
    const { campaign, perBoard, mira, brannoch, ilvane } = withBoards();
    const id = link(campaign, mira, brannoch);
    const away = link(campaign, mira, ilvane);
    const shownOn = (boardId: string) =>
      campaign.boardView(boardId).relationships.map((shown) => shown.id);
    const elsewhere = { entityId: mira.id, boardId: perBoard.global };

    campaign.setSharedStrings(false);
    expect(linksElsewhere(campaign, elsewhere).map((tie) => tie.link.id)).toEqual([away]);
    const [copy] = shownOn(perBoard.storyline).filter((shown) => shown !== id);
    campaign.setRelationshipStatus(copy ?? id, 'defunct');
    campaign.setSharedStrings(true);
    expect(campaign.history().removedStrings).toHaveLength(1);

    campaign.setRelationshipStatus(copy ?? id, 'active');
    expect(shownOn(perBoard.global)).toContain(copy ?? id);
  });

  test.each(['global', 'storyline'] as const)(
    "on again, the %s boards' links win where those boards show both cards",
    (winner) => {
      const { campaign, perBoard, mira, brannoch, active } = withBoards();
      const loser = winner === 'global' ? 'storyline' : 'global';
      const elsewhere = addCard(campaign, { name: 'Kesh', boardId: perBoard[loser] });
      if (loser === 'storyline') {
        for (const { id } of campaign.cardItems(perBoard.global, elsewhere.id)) {
          campaign.setNoteStatus(id, 'defunct');
        }
      }
      campaign.setSharedStrings(false);
      const ends = { sourceId: mira.id, targetId: brannoch.id, isSecret: false };
      const won = { ...ends, type: 'KNOWS', boardId: perBoard[winner] };
      campaign.createRelationship(won);
      campaign.createRelationship({ ...ends, type: 'FEARS', boardId: perBoard[loser] });
      const only = { ...ends, targetId: elsewhere.id, type: 'OWES', boardId: perBoard[loser] };
      campaign.createRelationship(only);

      campaign.setSharedStrings(true, winner);
      expect(active().map(({ type, board_id }) => [type, board_id])).toEqual([
        ['KNOWS', null],
        ['OWES', null],
      ]);
    },
  );
});

test('a card tells of its links to cards that stand on other boards only', () => {
  const campaign = openTestCampaign();
  const board = campaign.createStoryline('Tide');
  const [mira, oriel, bea] = ['Mira', 'Oriel', 'Bea'].map((name) => addCard(campaign, { name }));
  for (const { id } of [mira!, oriel!]) {
    campaign.addToStoryline(id, board.storylineId!, { x: 0, y: 0 });
  }
  link(campaign, mira!, oriel!);
  const away = link(campaign, bea!, mira!);

  const elsewhere = (boardId: string) =>
    linksElsewhere(campaign, { entityId: mira!.id, boardId }).map((tie) => [
      tie.link.id,
      tie.other.name,
    ]);
  expect(elsewhere(board.id)).toEqual([[away, 'Bea']]);
  expect(elsewhere(campaign.globalBoard().id)).toEqual([]);
});
