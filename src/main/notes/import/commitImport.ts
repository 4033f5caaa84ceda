import { randomUUID } from 'node:crypto';
import type { Campaign } from '@main/campaign';
import { addToNotes } from '@main/sessions/dmNotes';
import type { Writer } from '@main/store/writer';
import { freeSpot } from '@shared/board/freeSpot';
import { textOf } from '@shared/cards/cards';
import {
  type CardProposal,
  cardOfRef,
  type ImportDraft,
  type StorylineProposal,
} from '@shared/notes/import/draft';
import type { Imported } from '@shared/notes/import/requests';
import { type Created, createdKey } from './drafts';

const DAY_MIN = 1440;
const ACT_MIN = 720;

export const commitImportOperations = {
  /** Creates all that was chosen of a draft, as one step. */
  commitImport(this: Campaign, id: string): Promise<Imported> {
    return this.useImportDraft(id, (draft) =>
      this.log.run(`Imported notes: ${draft.title}`, (write) =>
        new Import(this, write, draft).run(),
      ),
    );
  },
};

class Import {
  /** The cards that proposals became. */
  readonly #cards = new Map<string, string>();
  readonly #boardId: string;

  constructor(
    readonly campaign: Campaign,
    readonly write: Writer,
    readonly draft: ImportDraft,
  ) {
    this.#boardId = campaign.globalBoard().id;
  }

  run(): Imported {
    const { cards, storylines } = this.draft;
    // Looked at before anything is created: two links of the same kind in the notes are both wanted.
    const before = this.#linksBefore();
    const chosen = cards.filter(({ decision }) => decision !== 'skip');
    const merged = chosen.filter((card) => this.#merge(card));
    const fresh = chosen.filter(({ id }) => !this.#cards.has(id));
    this.#create(fresh);
    const told = storylines.filter(({ decision }) => decision === 'create');
    const created: Created = {
      storylines: Object.fromEntries(told.map((story, at) => [story.id, this.#tell(story, at)])),
    };
    this.campaign.setSetting(createdKey(this.draft.id), created, 'Imported notes');
    const links = this.#link(before);
    this.#keepAnswers();
    return {
      created: fresh.length,
      merged: merged.length,
      storylines: told.length,
      links,
    };
  }

  /** Fills what is empty on a card that is there already, and replaces what was chosen. */
  #merge({ id, duplicateOf, decision, overwrite = [], ...proposal }: CardProposal): boolean {
    const card = duplicateOf && this.write.get('entity', duplicateOf.id);
    if (decision !== 'merge' || !card || card.status === 'defunct') return false;
    const attributes = { ...card.attributes };
    for (const [key, text] of Object.entries({ summary: proposal.summary, ...proposal.details })) {
      const isFree = overwrite.includes(key) || !textOf(attributes, key).trim();
      if (text.trim() && isFree) attributes[key] = text;
    }
    const known = Array.isArray(attributes.provenance) ? attributes.provenance : [];
    attributes.provenance = [...known, ...this.#provenance(proposal)];
    const tags = [...new Set([...card.tags, ...proposal.tags])];
    this.write.update('entity', card.id, { attributes, tags });
    this.#cards.set(id, card.id);
    return true;
  }

  #create(proposals: readonly CardProposal[]): void {
    const places = this.campaign.lyingOn(this.#boardId);
    const { title, source } = this.draft;
    for (const proposal of proposals) {
      const { id, type, name, tags, summary, details, basis } = proposal;
      const position = freeSpot({ x: 0, y: 0 }, places);
      places.push(position);
      const attributes = {
        summary,
        ...details,
        provenance: this.#provenance(proposal),
        imported: { ai: source, basis, import: title },
      };
      const card = { boardId: this.#boardId, position, type, tags, attributes };
      const cardId = this.campaign.insertEntity(this.write, {
        ...card,
        name: name.trim() || 'Unnamed',
      });
      this.#cards.set(id, cardId);
    }
  }

  /** Where in the notes a card comes from: its sheet shows it. */
  #provenance({ sources }: Pick<CardProposal, 'sources'>): object[] {
    const { title, source } = this.draft;
    return sources.map((place) => ({ ...place, import: title, ai: source }));
  }

  /** A storyline with its cards on its board, and an act a day from now on. */
  #tell({ title, summary, cardIds, acts, sources }: StorylineProposal, at: number): string {
    const { campaign, write } = this;
    const name = title.trim() || 'Imported storyline';
    const boardId = campaign.createStoryline(name).id;
    const storylineId = campaign.boardRow(boardId).storyline_id!;
    if (summary.trim()) {
      const places = sources.map(({ file, locator }) => `${file}, ${locator}`).join('; ');
      const text = `${summary.trim()}\n\n(From notes: ${places}; read by ${this.draft.source})`;
      const place = { x: 40, y: 40, w: 260, h: 140 };
      const note = { id: randomUUID(), board_id: boardId, kind: 'note' as const };
      write.insert('board_item', { ...note, ...place, content: { text } });
    }
    const cards = cardIds.flatMap((id) => this.#cards.get(id) ?? []);
    for (const [n, cardId] of [...new Set(cards)].entries()) {
      const position = { x: 340 + (n % 4) * 260, y: 40 + Math.floor(n / 4) * 200 };
      campaign.linkToStoryline(write, cardId, storylineId, boardId, position);
    }
    for (const [n, act] of acts.entries()) {
      const startMin = campaign.clockMin() + (at + n) * DAY_MIN;
      const span = { startMin, endMin: startMin + ACT_MIN };
      const id = campaign.createAct({ storylineId, title: act.title.trim() || 'Act', ...span });
      write.update('act', id, { summary: act.summary });
    }
    return storylineId;
  }

  #linksBefore(): Set<string> {
    const links = this.campaign.rows('relationship', "status = 'active'");
    return new Set(links.map((link) => linkKey(link.source_id, link.target_id, link.type)));
  }

  #link(before: ReadonlySet<string>): number {
    let made = 0;
    for (const { decision, fromId, toId, type, secret: isSecret } of this.draft.links) {
      const [sourceId, targetId] = [this.#cardOf(fromId), this.#cardOf(toId)];
      if (decision === 'skip' || !sourceId || !targetId || sourceId === targetId) continue;
      if (before.has(linkKey(sourceId, targetId, type))) continue;
      this.campaign.insertRelationship(this.write, { sourceId, targetId, type, isSecret });
      made += 1;
    }
    return made;
  }

  /** The card that a proposal became, or the one of the campaign that is meant. */
  #cardOf(ref: string): string | null {
    const id = cardOfRef(ref) ?? this.#cards.get(ref);
    return id && this.write.get('entity', id) ? id : null;
  }

  /** What the game master answered goes into the notes of the card that was asked about. */
  #keepAnswers(): void {
    const { campaign, write, draft } = this;
    for (const { status, text, answer, aboutId } of draft.questions) {
      if (status !== 'answered' || !answer.trim()) continue;
      const piece = `Q (notes import): ${text}\nA: ${answer.trim()}`;
      const cardId = aboutId && this.#cardOf(aboutId);
      if (!cardId) {
        addToNotes(campaign, piece, 'Added to the DM notes', null);
        continue;
      }
      const { attributes } = write.get('entity', cardId)!;
      const notes = [textOf(attributes, 'notes').trim(), piece].filter(Boolean).join('\n\n');
      write.update('entity', cardId, { attributes: { ...attributes, notes } });
    }
  }
}

const linkKey = (from: string, to: string, type: string): string => [from, to, type].join();
