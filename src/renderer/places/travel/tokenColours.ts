import type { MapScreenView } from '@shared/places/mapScreen';

/** The line colours of groups that have none of their own, by their place in the list. */
const TOKEN_COLOURS = ['#2f5a8f', '#3f7a4a', '#6b3f8f', '#b06a1f', '#1f7a7a', '#8a6a10'] as const;

/** The colour of a group's way on its map. */
export function groupColour({ groups }: Pick<MapScreenView, 'groups'>, groupId: string): string {
  const at = groups.findIndex(({ id }) => id === groupId);
  return groups[at]?.colour ?? TOKEN_COLOURS[Math.max(0, at) % TOKEN_COLOURS.length]!;
}
