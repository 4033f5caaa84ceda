import type { ConnectionView } from '@shared/board/secrets';
import type { SheetView } from '@shared/cards/sheet';
import type { SecretKind } from '@shared/store/links';

/** A link, or all links of one secret or clue, as a card's sheet lists them. */
export interface SheetLinkRow {
  key: string;
  kind: SecretKind;
  text: string;
  /** The secret, clue or connection; null for a plain link. */
  secretId: string | null;
  /** The first of its links; empty when it has none. */
  relId: string;
  conns: ConnectionView[];
  /** The party knows every one of its links to the card. */
  known: boolean;
}

export function linkRows({ entity, connections, secrets }: SheetView): SheetLinkRow[] {
  const knownIds = new Set(
    connections.filter(({ partyKnows }) => partyKnows).map(({ relationship }) => relationship.id),
  );
  const touches = ({ sourceId, targetId }: ConnectionView) =>
    sourceId === entity.id || targetId === entity.id;

  const records = secrets
    .filter((secret) => secret.connections.some(touches))
    .map(({ id, kind, text, connections: conns }) => ({
      key: id,
      kind,
      text,
      secretId: id,
      relId: conns[0]?.id ?? '',
      conns,
      // Who learns a secret learns all of its links; the card knows of its own.
      known: conns.filter(touches).every((link) => knownIds.has(link.id)),
    }));
  // Secrets leave out their links to cards in History, whose own sheets list them still.
  const listed = new Set(records.map(({ secretId }) => secretId));
  const others = connections
    .filter(({ relationship: { secretId } }) => !secretId || !listed.has(secretId))
    .map(({ relationship, partyKnows }): SheetLinkRow => {
      const { id, sourceId, targetId, type, isSecret, description } = relationship;
      return {
        key: id,
        kind: relationship.secretKind ?? (isSecret ? 'secret' : 'connection'),
        text: description,
        secretId: relationship.secretId,
        relId: id,
        conns: [{ id, sourceId, targetId, type }],
        known: partyKnows,
      };
    });
  return [...records, ...others];
}
