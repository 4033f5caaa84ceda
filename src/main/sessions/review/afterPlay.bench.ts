import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { buildExample } from '@tests/example/example';
import { fastestMs, print } from '@tests/measure';

const LINES = 900;

/** Prints how long the players' view and the review take, and taking back an evening of 900 steps. */
export async function benchAfterPlay(): Promise<void> {
  const folder = mkdtempSync(join(tmpdir(), 'corvane-bench-'));
  const campaign = await buildExample(folder, 'large');
  try {
    const open = campaign.openSession();
    if (open) campaign.endSession(open.id);
    const { id } = campaign.startSession();
    const people = campaign.rows('entity', `type = 'NPC' LIMIT ${LINES}`);
    for (let line = 0; line < LINES; line++) {
      const entityId = people[line % people.length]!.id;
      campaign.addLog({ kind: 'meeting', text: `Line ${line}`, entityId });
    }
    const sql = campaign.db.prepare('SELECT * FROM entity');
    const sqlMs = fastestMs(() => sql.all());
    const plain = 'the bare SQL of the cards';
    let notes = 0;
    const change = () => campaign.setDmNotes({ text: `Note ${++notes}` });
    print(
      'players:view',
      fastestMs(() => campaign.playersView(), change),
      sqlMs,
      plain,
    );
    print(
      'review:view',
      fastestMs(() => campaign.review(id), change),
      sqlMs,
      plain,
    );
    const start = performance.now();
    const steps = campaign.undoSession(id);
    print(`review:undoSession, ${steps} steps`, performance.now() - start, sqlMs, plain);
  } finally {
    await campaign.close();
    rmSync(folder, { recursive: true, force: true });
  }
}
