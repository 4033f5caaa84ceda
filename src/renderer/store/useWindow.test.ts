import { declaredScreens } from '@renderer/shell/screens';
import { save } from '@renderer/shell/setup/campaignFile';
import type { RequestName } from '@shared/requests';
import { beforeEach, expect, test, vi } from 'vitest';
import { onRulesReset } from './campaignReset';
import { edit } from './edit';
import { type Known, knownOf, NOTHING, showQuestion } from './questions';
import { setScreens } from './screens';
import { campaignStore } from './stores';
import { storeBeforeLeaving, waitForStored } from './unsavedTexts';
import { useWindow } from './useWindow';

/** A core that answers from a table; a function answers by the input, an error fails the request. */
const GLOBAL = 'global';
let answers: Record<string, unknown>;
let sent: string[];

async function invoke(channel: string, input?: unknown) {
  sent.push(channel);
  const answer = answers[channel];
  try {
    const value = await (typeof answer === 'function' ? answer(input) : answer);
    if (value instanceof Error) throw value;
    return { ok: true, value: structuredClone(value ?? null) };
  } catch (error) {
    return { ok: false, error: (error as Error).message };
  }
}
vi.stubGlobal('window', { corvane: { invoke } });

/** An answer that comes when the test says so. */
function slowAnswer() {
  let answer!: (value: unknown) => void;
  const promise = new Promise((resolve) => {
    answer = resolve;
  });
  return { promise, answer };
}

const EVERYWHERE = ['board:view', 'campaign:info', 'calendar:view', 'links:view'];

/** What `useAnswer` does for a part of the window. */
function showPart(channel: RequestName, before?: Known) {
  const onChange = vi.fn();
  const end = showQuestion(channel, { channel, input: undefined, before }, onChange);
  return { onChange, end, known: () => knownOf(channel) };
}

const settled = () => new Promise((done) => setTimeout(done));

// Where Back leads must not depend on which screens are there yet.
setScreens(declaredScreens);
for (const screen of Object.values(declaredScreens)) screen.load ??= async () => () => null;

const board = () => useWindow.getState();
const boardViewOf = ({ boardId }: { boardId: string }) => ({ board: { id: boardId } });

beforeEach(async () => {
  sent = [];
  answers = {
    'campaign:info': { globalBoardId: GLOBAL, name: 'The Hollow Tide', homebrew: 'none' },
    'board:view': boardViewOf,
    'sheet:view': ({ entityId }: { entityId: string }) => ({
      entity: { id: entityId, type: 'NPC', attributes: {} },
    }),
  };
  useWindow.setState({ message: null });
  await board().openCampaign(answers['campaign:info'] as never);
  await board().loadBoard();
  sent = [];
});

test('the back stack keeps the last 20 places, and Back walks through them', async () => {
  for (let card = 1; card <= 25; card++) await board().openSheet(`card ${card}`);
  expect(board().backStack).toHaveLength(20);
  expect(board().backStack[0]).toMatchObject({ screen: 'sheet', sheetId: 'card 5' });

  await board().goBack();
  expect(board()).toMatchObject({ screen: 'sheet', sheetId: 'card 24' });
  expect(board().sheet?.entity.id).toBe('card 24');
  for (let i = 0; i < 20; i++) await board().goBack();
  expect(board()).toMatchObject({ screen: 'board', sheetId: null });
});

test('going where one is already leaves no place to go back to', async () => {
  await board().goTo('board');
  await board().goTo('board');
  expect(board().backStack).toMatchObject([{ screen: 'desk', sheetId: null }]);
  await board().openSheet('a');
  sent = [];
  await board().openSheet('a');
  expect(sent).toEqual([]);
});

test('a request tells its value, that it has none, and that it failed', async () => {
  answers['clock:shift'] = 600;
  answers['entity:update'] = undefined;
  answers['entity:setStatus'] = new Error('No entity with id x');
  expect(await board().act('clock:shift', { minutes: 60 })).toBe(600);
  expect(await board().act('entity:update', { id: 'x', patch: {} })).toBeNull();
  expect(board().message).toBeNull();

  sent = [];
  const failed = await board().act('entity:setStatus', { id: 'x', status: 'active' });
  expect(failed).toBeUndefined();
  expect(sent).toEqual(['entity:setStatus']);
  expect(board().message).toMatchObject({ text: 'No entity with id x', isError: true });
});

test.each([
  { answer: 'Moved Mira', text: 'Undid: Moved Mira', isError: false },
  { answer: null, text: 'Nothing to undo', isError: false },
  { answer: new Error('The disk is full'), text: 'The disk is full', isError: true },
])('undo that answers $answer says "$text"', async ({ answer, text, isError }) => {
  answers['history:undo'] = answer;
  await board().undo();
  expect(board().message).toMatchObject({ text, isError });
});

test('a refresh without changes keeps every view, and a change keeps the rest', async () => {
  const { view, info } = board();
  await board().refresh();
  expect(board()).toMatchObject({ view, info });
  expect(board().view).toBe(view);

  answers['campaign:info'] = { ...(answers['campaign:info'] as object), name: 'Salt Roads' };
  await board().refresh();
  expect(board().view).toBe(view);
  expect(board().info).not.toBe(info);
});

test('a late answer never replaces a newer one', async () => {
  const desk = showPart('desk:view');
  const slow = slowAnswer();
  answers['board:view'] = answers['desk:view'] = () => slow.promise;
  const late = board().refresh();
  answers['board:view'] = { board: { id: GLOBAL, name: 'new' } };
  answers['desk:view'] = 'new';
  await board().refresh();
  slow.answer({ board: { id: GLOBAL, name: 'old' } });
  await late;
  expect(board().view?.board.name).toBe('new');
  expect(desk.known()).toEqual({ answer: 'new' });
  desk.end();
});

test('one refresh asks at once for everything that is shown, and for nothing else', async () => {
  answers['timeline:view'] = { acts: [{ id: 'flood' }] };
  const parts = [showPart('timeline:view'), showPart('timeline:view'), showPart('desk:view')];
  await settled();
  expect(sent).toEqual(['timeline:view', 'desk:view']);
  const { answer } = parts[1]!.known()!;
  expect(answer).toEqual(answers['timeline:view']);

  const wave = () => {
    sent = [];
    const done = board().refresh();
    const asked = [...sent].sort(); // before any answer has come
    return done.then(() => {
      expect(sent).toHaveLength(asked.length);
      return asked.filter((channel) => !EVERYWHERE.includes(channel));
    });
  };
  expect(await wave()).toEqual(['desk:view', 'timeline:view']);
  expect(parts[0]!.known()!.answer).toBe(answer);
  expect(parts[0]!.onChange).toHaveBeenCalledOnce();

  parts[0]!.end();
  parts[2]!.end();
  expect(await wave()).toEqual(['timeline:view']);
  parts[1]!.end();
  expect(await wave()).toEqual([]);
});

test('a part that is shown again has its last answer at once, but none of another campaign', async () => {
  answers['desk:view'] = ['laid'];
  showPart('desk:view').end();
  const first = showPart('desk:view');
  await settled();
  const { answer } = first.known()!;
  first.end();

  // It may have gone before its own first answer came.
  const again = showPart('desk:view', NOTHING);
  expect(again.known()!.answer).toBe(answer);
  answers['desk:view'] = ['cleared'];
  await board().refresh();
  expect(again.known()).toEqual({ answer: ['cleared'] });

  board().forgetCampaign();
  again.end();
  expect(again.known()).toBeUndefined();
});

test('a part that is slow, or fails, holds up nothing and keeps what it showed', async () => {
  answers['storage:sizes'] = 'small';
  answers['desk:view'] = 'laid';
  const parts = [showPart('storage:sizes'), showPart('desk:view')];
  await settled();
  const slow = slowAnswer();
  answers['storage:sizes'] = () => slow.promise;
  answers['desk:view'] = new Error('The database is locked');
  answers['campaign:info'] = { globalBoardId: GLOBAL, name: 'Salt Roads' };
  expect(await board().refresh()).toBe(true);
  expect(board().info?.name).toBe('Salt Roads');
  expect(parts.map((part) => part.known())).toEqual([
    { answer: 'small' },
    { answer: 'laid', failure: 'The database is locked' },
  ]);
  slow.answer('large');
  await settled();
  expect(parts[0]!.known()).toEqual({ answer: 'large' });
  for (const { end } of parts) end();
});

test('whoever goes on while a screen loads is not called back', async () => {
  const slow = slowAnswer();
  answers['sheet:view'] = () => slow.promise;
  const opening = board().openSheet('gone');
  const going = board().goTo('calendar');
  slow.answer(new Error('No entity with id gone'));
  await Promise.all([opening, going]);
  expect(board().screen).toBe('calendar');
  expect(board().message).toBeNull();
});

test.each([
  ['is gone', new Error('No board with id storyline')],
  ['has its storyline in History', { board: { storylineId: 'tide', storyline: null } }],
])('a board that %s gives way to the global one', async (_, answer) => {
  await board().showBoard('storyline');
  answers['board:view'] = (input: { boardId: string }) =>
    input.boardId === GLOBAL ? boardViewOf(input) : answer;
  await board().refresh();
  expect(board().boardId).toBe(GLOBAL);
  expect(board().view?.board.id).toBe(GLOBAL);
  expect(board().message).toBeNull();
});

test('who wants to see a card that is gone is told so', async () => {
  answers['sheet:view'] = new Error('No entity with id gone');
  await board().openSheet('gone');
  expect(board().message?.text).toBe('That card isn’t in this campaign');
});

test('the sheet of a deleted card gives way to the board', async () => {
  await board().openSheet('a');
  answers['sheet:view'] = new Error('No entity with id a');
  await board().refresh();
  expect(board()).toMatchObject({ screen: 'board', sheetId: null, message: null });
});

test('a failed refresh keeps what is shown and says why', async () => {
  const { view, info } = board();
  answers['board:view'] = new Error('The database is locked');
  answers['campaign:info'] = { globalBoardId: GLOBAL, name: 'Salt Roads' };
  expect(await board().refresh()).toBe(false);
  expect(board()).toMatchObject({ view, info, message: { text: 'The database is locked' } });
});

test('a campaign that cannot be shown is closed again', async () => {
  answers['campaign:info'] = new Error('The file is damaged');
  await board().openCampaign({ globalBoardId: 'damaged' } as never, { screen: 'map' });
  expect(board()).toMatchObject({ info: null, boardId: null });
  expect(sent, 'other windows may be at work in it').not.toContain('campaign:close');
  await board().openCampaign({ globalBoardId: 'damaged' } as never);
  expect(sent).toContain('campaign:close');
  expect(board()).toMatchObject({ info: null, boardId: null });
  expect(board().message).toMatchObject({ text: 'The file is damaged', isError: true });
});

test('the panel beside the board is the one that was last open on this computer', async () => {
  const stored = new Map<string, string>();
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: string) => stored.set(key, value),
  });
  const reopen = async () => {
    board().forgetCampaign();
    await board().openCampaign(answers['campaign:info'] as never);
    return board().panel;
  };
  board().setPanel('storylines');
  expect(await reopen()).toBe('storylines');
  for (const key of stored.keys()) stored.set(key, 'a panel of another version');
  expect(await reopen()).toBe('inspector');
});

test('a text that could not be stored keeps its campaign open, and nothing says that all is saved', async () => {
  answers['entity:update'] = new Error('The disk is full');
  const store = () => waitForStored(board().act('entity:update', { id: 'x', patch: {} }));
  const forget = storeBeforeLeaving(store);
  await board().closeCampaign();
  await save();
  expect(sent).toEqual(['entity:update', 'entity:update']);
  expect(board().message).toMatchObject({ text: 'The disk is full', isError: true });

  answers['entity:update'] = null;
  await save();
  expect(board().message).toMatchObject({ text: 'Everything is saved', isError: false });
  forget();
});

test.each([
  { elsewhere: 'closes the campaign', info: null, boardId: null },
  { elsewhere: 'opens another', info: { globalBoardId: 'other' }, boardId: 'other' },
])('the window follows when another window $elsewhere', async ({ info, boardId }) => {
  answers['campaign:info'] = info;
  answers['board:view'] = (input: { boardId: string }) =>
    input.boardId === boardId ? boardViewOf(input) : new Error(`No board with id ${input.boardId}`);
  await board().refresh();
  expect(board()).toMatchObject({ info, boardId, message: null });
});

test('half-done work goes with its campaign, and lists of the rule books when those change', async () => {
  const useMade = campaignStore(() => ({ words: '' }));
  const drop = vi.fn();
  onRulesReset(drop);
  const openIn = async (folder: string, homebrew: string) => {
    answers['campaign:info'] = { globalBoardId: GLOBAL, folder, homebrew };
    await board().refresh();
    return [useMade.getState().words, drop.mock.calls.length];
  };
  await openIn('/tide', 'no books');
  useMade.setState({ words: 'A narrow pier' });
  drop.mockClear();
  expect(await openIn('/tide', 'no books')).toEqual(['A narrow pier', 0]);
  board().say('Put aside', false, { label: 'Bring it back', run: () => {} });
  expect(await openIn('/tide', 'a book')).toEqual(['A narrow pier', 1]);
  expect(board().message?.text).toBe('Put aside');
  expect(await openIn('/copy of tide', 'its book')).toEqual(['', 2]);
  expect(board().message).toBeNull();
});

test('two quick edits of one thing add up', async () => {
  let tags = ['a'];
  answers['campaign:info'] = () => ({ globalBoardId: GLOBAL, tags });
  answers['entity:update'] = (input: { patch: { tags: string[] } }) => {
    tags = input.patch.tags;
  };
  await board().refresh();
  const add = (tag: string) =>
    edit('card:x', ({ info, act }) => {
      const held = (info as unknown as { tags: string[] }).tags;
      return act('entity:update', { id: 'x', patch: { tags: [...held, tag] } });
    });
  await Promise.all([add('b'), add('c')]);
  expect(tags).toEqual(['a', 'b', 'c']);
});
