import type { Campaign } from '@main/campaign';
import { sessionsHandlers } from '@main/sessions/handlers';
import type { Asked } from '@main/shell/handlers';
import { useWindow } from '@renderer/store/useWindow';
import { openTestCampaign } from '@tests/campaign';
import { nextQuestion } from '@tests/nextQuestion';
import { beforeEach, expect, test, vi } from 'vitest';
import { markScenePlayed, type PreparedScene, tickPlayed } from './playedScenes';
import { ensureSessionLog } from './sessionLogs';
import { useTrackerPrep } from './trackerPrep';

let campaign: Campaign;
let scene: PreparedScene;

/** The window asks a core that has only this campaign, and hears of every change. */
async function invoke(channel: string, input: unknown) {
  const handler = (sessionsHandlers as Record<string, (input: unknown, asked: Asked) => unknown>)[
    channel
  ];
  const value = handler ? await handler(input, { campaign } as Asked) : campaign.shiftClock(30);
  useWindow.setState({ info: campaign.info() });
  return { ok: true, value: value ?? null };
}

const prefs = new Map<string, string>();
beforeEach(() => {
  vi.stubGlobal('window', { corvane: { invoke } });
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => prefs.get(key) ?? null,
    setItem: (key: string, value: string) => prefs.set(key, value),
    removeItem: (key: string) => prefs.delete(key),
  });
  campaign = openTestCampaign();
  const id = campaign.addPrepItem(campaign.createPrep(2), 'scene', { title: 'The mill' });
  scene = { id, name: 'The mill', prepNumber: 2 };
  useWindow.setState({ info: campaign.info(), boardId: null });
  return () => useWindow.setState({ info: null });
});

/** Answers the questions that come, in turn; answers which they were. */
async function answering(answers: (string | null)[], work: Promise<unknown>): Promise<string[]> {
  const asked: string[] = [];
  for (const answer of answers) {
    const { name, props } = await nextQuestion();
    asked.push(props.title ?? name);
    props.onAnswer(answer);
  }
  await work;
  return asked;
}
const lineOf = () => campaign.prepItemRow(scene.id);
const logged = () => {
  const log = campaign.openSession();
  return log
    ? campaign.logRows(log.id).some(({ text }) => text === 'Scene played: The mill')
    : false;
};

test.each<{
  log: 'none' | 'its own' | 'another' | 'paused';
  answers: (string | null)[];
  asked: string[];
  played: 'logged' | 'archived' | 'no';
}>([
  { log: 'its own', answers: [], asked: [], played: 'logged' },
  { log: 'another', answers: ['add'], asked: ['Add to log?'], played: 'logged' },
  { log: 'another', answers: ['archive'], asked: ['Add to log?'], played: 'archived' },
  { log: 'another', answers: [null], asked: ['Add to log?'], played: 'no' },
  { log: 'paused', answers: ['resume'], asked: ['Recording paused'], played: 'logged' },
  { log: 'none', answers: ['start'], asked: ['NotRecordingBox'], played: 'logged' },
  { log: 'none', answers: [null], asked: ['NotRecordingBox'], played: 'no' },
])('log: $log, answered $answers: $played', async ({ log, answers, asked, played }) => {
  campaign.createPrep(7);
  if (log !== 'none') campaign.startSession({ prepNumber: log === 'its own' ? 2 : 7 });
  if (log === 'paused') campaign.pauseSession(true);
  useWindow.setState({ info: campaign.info() });

  expect(await answering(answers, tickPlayed(scene, true))).toEqual(asked);
  expect(logged()).toBe(played === 'logged');
  expect(lineOf()).toMatchObject({ done: played !== 'no', archived: played === 'archived' });
});

test('a sheet that was picked for one evening is not the next one’s', async () => {
  campaign.createPrep(3);
  useTrackerPrep.getState().set(2);
  await ensureSessionLog();
  expect(campaign.runningSession()!.prepNumber).toBe(2);

  campaign.endSession(campaign.openSession()!.id);
  useWindow.setState({ info: campaign.info() });
  await answering(['new'], ensureSessionLog());
  expect(campaign.runningSession()!.prepNumber).toBe(3);
});

test('who only marks scenes played is left alone for a while, and asked about the clock', async () => {
  expect(await answering(['archive'], tickPlayed(scene, true))).toEqual(['NotRecordingBox']);
  await tickPlayed(scene, false);
  expect(lineOf()).toMatchObject({ done: false, archived: false });

  // Its planned end lies before its start.
  const marking = markScenePlayed({ ...scene, minutes: -30 }, true);
  const { props } = await nextQuestion();
  expect(props.minutes).toBe(60);
  expect(lineOf()).toMatchObject({ done: true, archived: true });
  props.onAnswer(30);
  await marking;
  expect(campaign.clockMin()).toBe(570);
});
