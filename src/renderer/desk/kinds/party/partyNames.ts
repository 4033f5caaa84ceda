import { shortened } from '@shared/basics/shortened';
import type { PartyMember } from '@shared/desk/deskView';

export const NAME_FORMS = [
  { value: 'full', label: 'Full name' },
  { value: 'nick', label: 'Nickname' },
  { value: 'both', label: 'Both' },
] as const;
export type NameForm = (typeof NAME_FORMS)[number]['value'];

/** What the party window calls a character. Who has no nickname is called by the name. */
export function partyName(
  { name, nickname }: Pick<PartyMember, 'name' | 'nickname'>,
  form: NameForm = 'full',
): string {
  if (!nickname || form === 'full') return name;
  return form === 'nick' ? nickname : `${name} (${nickname})`;
}

/** A name as it fits into a row, and into the row of a narrow window. */
export const fittingName = (name: string) => ({
  full: shortened(name, 25),
  short: shortened(name.trim().split(/\s+/)[0]!, 12),
});
