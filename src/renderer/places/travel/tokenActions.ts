import { askName, singly } from '@renderer/kit';
import { act, say, useWindow, type WindowState } from '@renderer/store/useWindow';
import type { MapScreenView } from '@shared/places/mapScreen';
import type { Point } from '@shared/places/polygon';
import { besideParty } from '@shared/places/travel/beside';

type TokensView = Pick<MapScreenView, 'map' | 'party' | 'groups'>;

/** Half of the size that a picture is taken to have when it can't be read. */
const MIDDLE_PX = 500;
/** How far a further token stands from the party, to the right and down, at least. */
const BESIDE_PX = 24;
/** So many of these steps are a map's width: on a whole map the party's own token covers less. */
const STEPS_ACROSS = 20;

/**
 * Places the party on a map that it isn't on, else another party token beside it, with trips of its
 * own. Pressed again before that one is there, it does nothing: the second would take its name.
 */
export const addPartyToken = singly(placeToken);

async function placeToken({ map, party, groups }: TokensView, point?: Point): Promise<unknown> {
  const { id: mapId, width, height } = map;
  if (!party) {
    const [x, y] = point ?? [width ? width / 2 : MIDDLE_PX, height ? height / 2 : MIDDLE_PX];
    return act('party:move', { mapId, x, y, minutes: 0 });
  }
  const least = Math.max(BESIDE_PX, (width ?? 0) / STEPS_ACROSS);
  const [x, y] = point ?? besideParty(party, groups, { least, width });
  return act('group:add', { mapId, name: nextPartyName(groups), x, y });
}

/** "Party 2", or the first number after it that is free. */
function nextPartyName(groups: TokensView['groups']): string {
  const isFree = freeName(groups);
  let number = 2;
  while (!isFree(`Party ${number}`)) number++;
  return `Party ${number}`;
}

/**
 * Renames the party (`groupId` null) or another group on the map, and answers whether that was done. No
 * two tokens of a map have one name.
 */
export async function renameToken(
  { groups }: Pick<TokensView, 'groups'>,
  groupId: string | null,
  typed: string,
): Promise<boolean> {
  const name = typed.trim();
  if (!name) return false;
  if (!takeName(groups, name, groupId)) return false;
  const answer = groupId
    ? await act('group:update', { groupId, name })
    : await act('campaign:update', { partyName: name });
  return answer !== undefined;
}

/** Asks for another name for the party (`groupId` null) or a group. */
export function askTokenName(view: TokensView, groupId: string | null, title = 'Rename the token') {
  askName({
    title,
    label: 'Name',
    value: tokenName(view, groupId),
    onDone: async (name) => (await renameToken(view, groupId, name)) || undefined,
  });
}

/** Asks who else travels on a map, and puts their token there. */
export function askNewToken({ map, groups }: TokensView, [x, y]: Point): void {
  askName({
    title: 'Add a token',
    label: 'Name (a caravan, a rival party…)',
    value: '',
    onDone: async (name) =>
      takeName(groups, name) ? await act('group:add', { mapId: map.id, name, x, y }) : undefined,
  });
}

const partyName = ({ info }: Pick<WindowState, 'info'>): string => info?.partyName ?? 'The party';

export const usePartyName = (): string => useWindow(partyName);

/** The name of the party (`groupId` null) or of a group that is on the map. */
function tokenName({ groups }: Pick<TokensView, 'groups'>, groupId: string | null): string {
  if (groupId) return groups.find(({ id }) => id === groupId)?.name ?? '';
  return partyName(useWindow.getState());
}

/** Whether a token can be called that; says so when another one already is. */
function takeName(groups: TokensView['groups'], name: string, tokenId?: string | null): boolean {
  const isFree = freeName(groups, tokenId)(name);
  if (!isFree) {
    const taken = `There is already a token called ${name}. Pick another name.`;
    say(taken, true);
  }
  return isFree;
}

/** Whether no other token than the one to be named has a name. Null is the party, as everywhere. */
function freeName(groups: TokensView['groups'], tokenId?: string | null) {
  const tokens = [{ id: null, name: partyName(useWindow.getState()) }, ...groups];
  const taken = new Set(tokens.filter(({ id }) => id !== tokenId).map(({ name }) => folded(name)));
  return (name: string): boolean => !taken.has(folded(name));
}

const folded = (name: string): string => name.trim().toLowerCase();
