import { cpSync, mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Campaign } from '@main/campaign';
import { openCampaign } from '@main/shell/openCampaign';
import { testFolder } from '@tests/campaign';
import { dice } from '@tests/dice';
import { buildExample } from '@tests/example/example';
import { expect, onTestFinished, test } from 'vitest';

/** What windows show, most of it kept from one edit to the next. */
function viewsOf(campaign: Campaign) {
  const cards = campaign.cardsInPlay();
  const sheets = ['LOCATION', 'BUILDING', 'NPC'].map(
    (kind) => cards.find(({ type }) => type === kind)!.id,
  );
  const { warning: _, folder: _folder, homebrew: _homebrew, ...info } = campaign.info();
  return {
    info,
    boards: campaign.boards().map(({ id }) => campaign.boardView(id)),
    find: campaign.findIndex(),
    wordLinks: campaign.wordLinks(),
    calendar: campaign.calendarView(),
    desk: campaign.deskView(),
    timeline: campaign.timeline(),
    library: campaign.search({ query: 'ha' }),
    encounters: campaign.encountersView(),
    maps: campaign.maps().map(({ id }) => campaign.mapScreen(id)),
    sheets: sheets.map((id) => campaign.sheet(id)),
    history: campaign.history(),
    notes: campaign.notesScreen(),
  };
}

async function openedAnew(campaign: Campaign): Promise<ReturnType<typeof viewsOf>> {
  const folder = join(testFolder(), 'copy');
  mkdirSync(folder);
  // A note whose file isn't there is not shown.
  cpSync(join(campaign.folder, 'assets/notes'), join(folder, 'assets/notes'), { recursive: true });
  writeFileSync(join(folder, 'campaign.db'), campaign.db.serialize());
  const copy = openCampaign(folder);
  try {
    return viewsOf(copy);
  } finally {
    await copy.close();
  }
}

test('whatever was edited, undone and redone, every view is as of a campaign that was just opened', async () => {
  const campaign = await buildExample(testFolder(), 'small');
  onTestFinished(() => campaign.close());
  const below = dice(2);
  const one = <Row>(rows: readonly Row[]) => rows[below(rows.length)]!;
  const card = () => one(campaign.allRows('entity')).id;
  const note = () => one(campaign.allRows('note_doc')).id;
  const boardId = () => one(campaign.boards()).id;
  let names = 0;
  const edits = [
    () => campaign.updateEntity(card(), { name: `${'MAZ'[below(3)]} ${++names}` }),
    () =>
      campaign.updateEntity(card(), { attributes: { location: one(campaign.cardRefs()).name } }),
    () => campaign.setEntityStatus(card(), one(['active', 'resolved', 'stashed', 'defunct'])),
    () =>
      campaign.createEntity({
        boardId: boardId(),
        type: 'NPC',
        name: `New ${++names}`,
        attributes: {},
        position: { x: 0, y: 0 },
      }),
    () => campaign.log.run('Deleted for good', (write) => write.remove('entity', card())),
    () => {
      const [sourceId, targetId] = [card(), card()];
      if (sourceId !== targetId)
        campaign.createRelationship({
          sourceId,
          targetId,
          type: 'LOCATED_AT',
          isSecret: below(2) === 0,
        });
    },
    () =>
      campaign.setRelationshipStatus(
        one(campaign.allRows('relationship')).id,
        one(['active', 'defunct']),
      ),
    () => {
      const { id, x } = one(campaign.allRows('board_item'));
      campaign.moveItems([{ itemId: id, x: x + 500, y: 0 }]);
    },
    () => campaign.setNoteDocStatus(note(), one(['active', 'defunct'])),
    () => campaign.setNoteFolder([note()], one(['', 'Act 1', 'Act 2/Caves'])),
    () => campaign.setNoteMeta(note(), { card: card() }),
    () => campaign.log.undo(),
    () => campaign.log.undo(),
    () => campaign.log.redo(),
    () => campaign.setActMark(card(), one(campaign.numberedActs()).id, below(2) === 0),
  ];
  for (let round = 0; round < 12; round++) {
    for (let edit = below(6); edit >= 0; edit--) one(edits)();
    const views = viewsOf(campaign);
    expect(views).toEqual(await openedAnew(campaign));
  }
});
