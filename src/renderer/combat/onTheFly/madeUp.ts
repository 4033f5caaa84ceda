import { campaignStore } from '@renderer/store/stores';
import { query, say } from '@renderer/store/useWindow';
import type { GeneratedOf } from '@shared/combat/generatorRequests';
import { rememberRoll } from '../rollTables/recentRolls';

export type MadeUp = GeneratedOf<'character' | 'tavern'>;

export const MADE_TITLES = { character: 'Roll a character', tavern: 'Fill a tavern' };

/** What was made up last. It waits while the game master looks something up on another screen. */
export const useMade = campaignStore<{ made: MadeUp | null }>(() => ({ made: null }));
export const setMade = (made: MadeUp | null): void => useMade.setState({ made });

export async function makeUp(kind: MadeUp['kind']): Promise<void> {
  const made = await query(kind === 'tavern' ? 'generate:tavern' : 'generate:character');
  if (!made) return;
  rememberRoll({ name: MADE_TITLES[kind], text: inShort(made), made });
  setMade(made);
}

export function dismiss(made: MadeUp): void {
  setMade(null);
  const action = { label: 'Bring it back', run: () => setMade(made) };
  say(`${made.payload.name} stays among the recent rolls`, false, action);
}

/** In a line of the recent rolls. */
function inShort({ kind, payload }: MadeUp): string {
  if (kind === 'character') return `${payload.name}: ${payload.summary}. Wants ${payload.wants}.`;
  const { name, keeper, patrons, rumour } = payload;
  const guests = [keeper, ...patrons].map((guest) => guest.name).join(', ');
  return `${name}: ${guests}. Rumour: ${rumour}`;
}
