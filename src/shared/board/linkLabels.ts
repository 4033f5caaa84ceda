import type { SecretKind } from '@shared/store/links';
import type { RelationshipView } from './links';

export const LINK_KIND_LABELS: Record<SecretKind, string> = {
  secret: 'Secret',
  clue: 'Clue',
  connection: 'Link',
};

/** A dashed link without a record of its own is a secret all the same. */
export const linkKind = ({ secretKind, isSecret }: RelationshipView): SecretKind =>
  secretKind ?? (isSecret ? 'secret' : 'connection');

/** The kinds in the order in which they are listed. */
export const LINK_KINDS = ['connection', 'secret', 'clue'] as const satisfies SecretKind[];

/** What its text tells. */
export const LINK_TEXT_LABELS: Record<SecretKind, string> = {
  secret: 'The secret',
  clue: 'The clue (what the players can find)',
  connection: 'Description',
};
