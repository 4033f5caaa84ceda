import { randomUUID } from 'node:crypto';
import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import type { Writer } from '@main/store/writer';
import { compareNames } from '@shared/basics/byName';
import { findById } from '@shared/basics/findById';
import { groupBy } from '@shared/basics/groupBy';
import { isSameList } from '@shared/basics/isSameList';
import { Kept } from '@shared/basics/kept';
import type { SecretInput } from '@shared/board/linkRequests';
import { linkWords } from '@shared/board/links';
import type { Connection, ConnectionView, SecretView } from '@shared/board/secrets';
import type { SecretKind } from '@shared/store/links';
import { insertSecret } from './links';

const ACTIVE_SECRETS = Symbol('active secrets');
const SECRETS = Symbol('secrets');

type Secret = TableRows['secret'];

/** An active link between cards that aren't in History. */
interface LiveLink {
  link: TableRows['relationship'];
  sourceName: string;
  targetName: string;
}

export const secretOperations = {
  /** The active secrets, clues and connections by id. */
  secretMap(this: Campaign): ReadonlyMap<string, Secret> {
    return this.whileSame(['secret'], ACTIVE_SECRETS, () => {
      const secrets = this.allRows('secret').filter(({ status }) => status === 'active');
      return new Map(secrets.map((secret) => [secret.id, secret]));
    });
  },

  /**
   * Every active secret, clue and connection, by label. They go along with every card that is opened, and
   * windows keep them: after an edit nearly all are the very objects they were.
   */
  secretViews(this: Campaign): readonly SecretView[] {
    const tables = ['secret', 'relationship', 'entity'] as const;
    return this.whileSame<readonly SecretView[]>(tables, SECRETS, (last = []) => {
      const links = linksOfSecrets(this);
      const views = [...this.secretMap().values()]
        .map((secret) => toSecretView(secret, links.get(secret.id)))
        .sort((a, b) => compareNames(a.label, b.label));
      return isSameList(views, last) ? last : views;
    });
  },

  /** One secret as the windows receive it; null when it is in History. */
  secretView(this: Campaign, id: string): SecretView | null {
    return findById(this.secretViews(), id) ?? null;
  },

  /** The links that belong to no secret and can be taken into one. */
  freeLinks(this: Campaign): ConnectionView[] {
    const isFree =
      "status = 'active' AND secret_id IS NULL AND type != 'BOARD_LINK' ORDER BY rowid";
    return this.rows('relationship', isFree).map(toConnectionView);
  },

  /** Stores a secret with its links; answers its id. */
  saveSecret(this: Campaign, input: SecretInput & { boardId?: string }): string {
    const { kind, connections, prepItemId, text = currentText(this, input) } = input;
    for (const connection of connections) this.checkEnds(connection);
    const start = text && ` ${text.slice(0, 40)}`;
    return this.log.run(`Saved the ${kindWord(kind)}${start}`, (write) => {
      const id = input.id ?? insertSecret(write, kind, text);
      write.update('secret', id, { kind, text, status: 'active' });
      tieConnections(this, write, { id, kind, boardId: input.boardId }, connections);
      this.syncSecretText(write, { secretId: id }, text);
      if (prepItemId) {
        write.update('prep_item', prepItemId, { secret_id: id, entity_id: null, body: text });
      }
      return id;
    });
  },

  /** The prep sheets' lines on a secret, or on a clue card, say what it says. */
  syncSecretText(
    this: Campaign,
    write: Writer,
    of: { secretId: string } | { entityId: string },
    text: string,
  ): void {
    const [column, id] = 'secretId' in of ? ['secret_id', of.secretId] : ['entity_id', of.entityId];
    const isLine = `${column} = ? AND kind = 'discovery' AND status = 'active'`;
    for (const line of this.rows('prep_item', isLine, id)) {
      write.update('prep_item', line.id, { body: text });
    }
  },

  removeSecret(this: Campaign, id: string): void {
    this.log.run(`Moved a ${wordOf(this, id)} to History`, (write) => {
      write.update('secret', id, { status: 'defunct' });
      for (const link of this.rows('relationship', "secret_id = ? AND status = 'active'", id)) {
        write.update('relationship', link.id, { status: 'defunct' });
      }
    });
  },

  reviveSecret(this: Campaign, id: string): void {
    this.log.run(`Brought a ${wordOf(this, id)} back from History`, (write) => {
      write.update('secret', id, { status: 'active' });
      for (const line of this.rows('prep_item', "secret_id = ? AND status = 'defunct'", id)) {
        write.update('prep_item', line.id, { status: 'active' });
      }
      for (const link of this.rows('relationship', "secret_id = ? AND status = 'defunct'", id)) {
        if (!isBetweenLive(this, link)) continue;
        write.update('relationship', link.id, {
          status: 'active',
          board_id: this.boardOfLink(link),
        });
      }
    });
  },

  /** An empty secret at the end of a prep sheet; answers the new line's id. */
  addPrepSecret(this: Campaign, prepId: string, kind: SecretKind): string {
    const { number } = this.prepRow(prepId);
    const label = `Added a ${kindWord(kind)} to the prep for session ${number}`;
    return this.log.run(label, (write) => {
      const id = randomUUID();
      write.insert('prep_item', {
        id,
        prep_id: prepId,
        kind: 'discovery',
        sort: this.nextPrepSort(prepId, 'discovery'),
        secret_id: insertSecret(write, kind, ''),
      });
      return id;
    });
  },
};

function currentText(campaign: Campaign, { id, prepItemId }: SecretInput): string {
  if (id) return campaign.row('secret', id)?.text ?? '';
  return (prepItemId && campaign.row('prep_item', prepItemId)?.body) || '';
}

/** A connection is a link to the game master. */
export function kindWord(kind: SecretKind): string {
  return kind === 'connection' ? 'link' : kind;
}

const wordOf = (campaign: Campaign, id: string): string =>
  kindWord(campaign.row('secret', id)?.kind ?? 'secret');

const isBetweenLive = (campaign: Campaign, link: TableRows['relationship']): boolean =>
  [link.source_id, link.target_id].every((id) => campaign.entityRow(id).status !== 'defunct');

function linksOfSecrets(campaign: Campaign): Map<string, LiveLink[]> {
  const cards = campaign.cardsInPlay();
  const links = campaign.allRows('relationship').flatMap((link): LiveLink[] => {
    if (!link.secret_id || link.status !== 'active') return [];
    const source = findById(cards, link.source_id);
    const target = findById(cards, link.target_id);
    return source && target ? [{ link, sourceName: source.name, targetName: target.name }] : [];
  });
  return groupBy(links, ({ link }) => link.secret_id!);
}

function toSecretView(secret: Secret, links: readonly LiveLink[] = []): SecretView {
  const parts = links.flatMap(({ link, sourceName, targetName }) => [link, sourceName, targetName]);
  return kept.of(secret, [links.length, ...parts], () => {
    const { id, kind, text } = secret;
    const label = links
      .map(
        ({ sourceName, link, targetName }) => `${sourceName} ${linkWords(link.type)} ${targetName}`,
      )
      .join('; ');
    return {
      id,
      kind,
      text,
      connections: links.map(({ link }) => toConnectionView(link)),
      label: label || text.slice(0, 60) || `New ${kindWord(kind)}`,
    };
  });
}
const kept = new Kept<Secret, SecretView>();

const toConnectionView = (link: TableRows['relationship']): ConnectionView => ({
  id: link.id,
  sourceId: link.source_id,
  targetId: link.target_id,
  type: link.type,
});

/**
 * Gives a secret the links of the list: its own and free ones are rewritten, others are new. Those
 * it was shown with and that aren't in the list go to History. Links to cards in History aren't
 * shown, so they stay.
 */
function tieConnections(
  campaign: Campaign,
  write: Writer,
  secret: { id: string; kind: SecretKind; boardId?: string },
  connections: Connection[],
): void {
  const is_secret = secret.kind !== 'connection';
  const own = campaign.rows('relationship', "secret_id = ? AND status = 'active'", secret.id);
  const unnamed = new Set(own.map(({ id }) => id));

  for (const { id, sourceId, targetId, type } of connections) {
    const link = {
      source_id: sourceId,
      target_id: targetId,
      type,
      is_secret,
      secret_id: secret.id,
    };
    if (id && (unnamed.delete(id) || isFree(campaign, id))) write.update('relationship', id, link);
    else {
      const board_id = campaign.boardOfNewLinks(secret.boardId);
      write.insert('relationship', { id: randomUUID(), board_id, ...link });
    }
  }
  for (const link of own.filter(({ id }) => unnamed.has(id))) {
    const isShown = isBetweenLive(campaign, link);
    write.update('relationship', link.id, isShown ? { status: 'defunct' } : { is_secret });
  }
}

function isFree(campaign: Campaign, linkId: string): boolean {
  const link = campaign.row('relationship', linkId);
  return link?.status === 'active' && link.secret_id === null;
}
