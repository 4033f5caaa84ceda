import { edit } from '@renderer/shell/edit';
import type { StringType } from '@shared/board/links';
import { RelationshipType } from '@shared/store/links';

/** What a new kind of link starts with, and one that has no colour yet. */
export const NEW_KIND_COLOUR = '#3b6e8f';
export const PLAIN_KIND_COLOUR = '#d2453a';

export const KIND_LENGTH = 40;

/** Stores a change of the DM's own kinds of link. */
export function editKinds(change: (kinds: StringType[]) => StringType[]): Promise<unknown> {
  return edit('kinds of link', ({ view, act }) =>
    act('stringTypes:set', { types: change(view!.settings.stringTypes) }),
  );
}

/** Puts a kind of that name at the end of the list; answers how links call it. */
export function addKind(name: string, colour: string): string {
  const type = RelationshipType.parse(name);
  void editKinds((kinds) => [...kinds.filter((kind) => kind.type !== type), { type, colour }]);
  return type;
}
