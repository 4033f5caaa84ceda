import { counted } from '@shared/basics/counted';
import { formatClock } from '@shared/calendar/clock';
import { RATING_LABELS } from '@shared/combat/budgets';
import { goalText, type WhereView } from '@shared/sessions/live';
import type { PrepView } from '@shared/sessions/prep';

/** Where the party is, in plain sentences: what the game master could make use of. */
export function whereTips(
  where: Omit<WhereView, 'tips'>,
  prep: PrepView | null,
  /** The buildings of the place. */
  buildingIds: ReadonlySet<string>,
): string[] {
  const { place, cameFrom, headingTo, people, secrets, encounters } = where;
  const met = people.filter((person) => person.met);
  const strangers = people.filter(({ met, type, keyNpc }) => !met && (type === 'NPC' || keyNpc));
  return [
    ...encounters
      .filter(({ runs }) => runs === 0)
      .map(({ name, rating }) => `Encounter planned here: ${name} (${RATING_LABELS[rating]}).`),
    cameFrom &&
      (cameFrom.leftMin === null
        ? `They came from ${cameFrom.name}.`
        : `They left ${cameFrom.name} at ${formatClock(cameFrom.leftMin)}.`),
    headingTo && goalText(headingTo),
    met.length > 0 && `They have met ${names(met)} here before.`,
    strangers.length > 0 && `Not met yet: ${names(strangers)}.`,
    secrets.length > 0 && `${counted(secrets.length, 'secret')} could come out here.`,
    ...sceneTips(place?.locationId, prep, buildingIds),
  ].filter((tip) => typeof tip === 'string');
}

const names = (people: { name: string }[]): string => people.map(({ name }) => name).join(', ');

/** The scenes planned for this place, and the one that comes next wherever it is. */
function sceneTips(
  placeId: string | undefined,
  prep: PrepView | null,
  buildingIds: ReadonlySet<string>,
): string[] {
  const toPlay = (prep?.items ?? []).filter(
    ({ kind, done, archived }) => kind === 'scene' && !done && !archived,
  );
  const isHere = ({ locationId }: { locationId: string | null }) =>
    locationId !== null && (locationId === placeId || buildingIds.has(locationId));
  const tips = toPlay.filter(isHere).map(({ title, sceneType }) => {
    const type = sceneType ? ` (${sceneType})` : '';
    return `Planned here: ${title || 'a scene'}${type}.`;
  });
  const [next] = toPlay;
  if (next && !isHere(next)) {
    const at = next.locationName ? ` at ${next.locationName}` : '';
    tips.push(`Next planned scene: ${next.title || 'untitled'}${at}.`);
  }
  return tips;
}
