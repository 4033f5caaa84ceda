import type { Campaign } from '@main/campaign';
import type { AskPreset } from '@shared/sessions/askPresets';
import { momentLines } from './scenePrompt';

const MOST_SCENES = 6;
const MOST_SECRETS = 8;

export const ASK_SYSTEM = `You help a game master who is running D&D 5e (2024 rules) at the table right now. \
Your answer is read in the middle of play: short, concrete, usable at once, without a preamble. Keep to the facts \
given. You may build on the secrets that only the game master knows, but say so where your answer would reveal \
one. Plain text; short lists are fine.`;

const REQUESTS: Record<AskPreset, string> = {
  npc: 'One NPC who could well be here right now: name, ancestry, a look in one line, what they want, a secret, and one line they say.',
  scene:
    'One short scene that could happen here next, with a hook into the open storylines or secrets.',
  complication: 'Three quick complications that could hit the party here, one line each.',
  rumours:
    'Four rumours the party could overhear here: two true ones, from the facts, and two false ones. Mark for the DM which are which.',
  loot: 'A small find or reward that fits this place: one mundane thing, one curious, one useful, one line each.',
  names: 'Eight names that fit this place and its people, as a list with commas.',
};

/** A question about the moment, with all that surrounds the party. */
export function askPrompt(campaign: Campaign, preset: AskPreset | null, ask: string): string {
  const { cameFrom, headingTo, secrets } = campaign.liveWhere();
  const planned = (campaign.prepFor()?.items ?? [])
    .filter(({ kind, done }) => kind === 'scene' && !done)
    .slice(0, MOST_SCENES)
    .map(({ title, locationName, body }) =>
      [title, locationName && `at ${locationName}`, body].filter(Boolean).join(' '),
    );
  const hidden = secrets.slice(0, MOST_SECRETS).map(({ text }) => text);
  const wish = ask.trim();
  const request = preset
    ? [REQUESTS[preset], wish].filter(Boolean).join(' The DM adds: ')
    : wish || 'Give the DM one useful idea for this moment.';
  return [
    ...momentLines(campaign.sceneContext()),
    cameFrom && `They came from: ${cameFrom.name}.`,
    headingTo && `They are heading to: ${headingTo.name}.`,
    planned.length > 0 && `Planned scenes: ${planned.join(' / ')}`,
    hidden.length > 0 && `DM-only secrets here: ${hidden.join(' / ')}`,
    `Request: ${request}`,
  ]
    .filter(Boolean)
    .join('\n');
}
