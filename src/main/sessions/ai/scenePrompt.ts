import { clip } from '@main/ai/clip';
import type { SceneContext } from '@main/places/sceneContext';

export const SCENE_SYSTEM = `You help a game master who runs a D&D 5e campaign. Write a text to read aloud: \
what the players see, hear and smell right now, in the second person ("You …"). Two short paragraphs at most, \
about 90 to 140 words together, vivid and plain. Never decide what the characters do or feel. Never reveal \
secrets, numbers or rules, and name nobody whom the party has not met, unless the game master asks for it. Use \
only the facts given; small details for the senses may be new, but no new people, places or plot. Reply with the \
text to read aloud alone, without a title or notes.`;

/** The question for a text to read aloud. */
export function scenePrompt(context: SceneContext, ask: string): string {
  const current = clip(context.current, 1500);
  const wish = clip(ask, 600);
  return [
    ...momentLines(context),
    current && `The DM's current text, to rework: ${current}`,
    wish ? `The DM asks for: ${wish}` : 'Describe the scene as the party arrives or looks around.',
  ]
    .filter(Boolean)
    .join('\n');
}

/** When and where the party is, who is there and what has just happened. */
export function momentLines(context: SceneContext): string[] {
  const { campaignName, when, light, moon, weather, place, present, recent } = context;
  const there = present.slice(0, 12).map(({ name, type }) => `${name} (${type.toLowerCase()})`);
  const happened = recent.slice(-5).map((line) => clip(line, 200));
  return [
    `Campaign: ${campaignName}.`,
    `Time: ${when} (${light}). Moon: ${moon}.${weather && ` Weather: ${weather}.`}`,
    ...placeLines(place),
    there.length > 0 ? `Also there (from the DM's cards): ${there.join(', ')}.` : '',
    happened.length > 0 ? `What just happened: ${happened.join(' / ')}` : '',
  ].filter(Boolean);
}

function placeLines(place: SceneContext['place']): string[] {
  if (!place) return ['Where the party is: not placed on a map.'];
  const { name, isOnRoad, inside, looks, notes } = place;
  const road = isOnRoad ? 'on the road, in ' : '';
  return [
    `Where the party is: ${road}${name}${inside ? `, in ${inside}` : ''}.`,
    looks && `What the players see there: ${clip(looks, 800)}`,
    notes && `DM notes on this place: ${clip(notes, 1200)}`,
  ].filter(Boolean);
}
