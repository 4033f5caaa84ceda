import type { Campaign } from '@main/campaign';
import { type CardCopy, srdAttacks } from '@main/rulebooks/srdView';
import type { TableRows } from '@main/store/tables';
import type { Writer } from '@main/store/writer';
import { checkAttributes } from '@shared/attributes';
import { isRecord } from '@shared/basics/isRecord';
import type { NewAbility } from '@shared/cards/abilities';
import { type Attributes, textOf } from '@shared/cards/cards';
import { SRD_SOURCE } from '@shared/rulebooks/srd';
import { changeRating } from '@shared/stats/changedRating';
import { followSheet } from '@shared/stats/followSheet';
import { withLevel } from '@shared/stats/levels';
import type { CharSheet } from '@shared/stats/requests';
import { withFollowing } from '@shared/stats/sheetEdits';
import { isBlankBlock } from '@shared/stats/statBlocks';
import { CHAR_ATTRS } from '@shared/store/characters';
import { readStatBlock, type StatBlock } from '@shared/store/statBlock';

type Card = TableRows['entity'];
type Action = Required<Pick<NewAbility, 'name' | 'kind' | 'description'>>;

/** Puts on cards what was worked out or suggested elsewhere, each as one step. */
export const appliedOperations = {
  /** The titles of the storylines that the card plays in. */
  storylinesOf(this: Campaign, entityId: string): string[] {
    const isOfCard = "entity_id = ? AND status = 'active' ORDER BY rowid";
    return this.rows('storyline_entity', isOfCard, entityId).flatMap(({ storyline_id }) => {
      const storyline = this.row('storyline', storyline_id);
      return storyline && !storyline.removed && storyline.title ? [storyline.title] : [];
    });
  },

  scaleCr(this: Campaign, entityId: string, cr: string): void {
    const { name, attributes } = this.entityRow(entityId);
    const block = readStatBlock(attributes.statblock);
    if (!block) throw new Error(`${name} has no stat block yet`);
    const creature = { statblock: block, abilities: this.abilitiesOf(entityId) };
    const { statblock, abilities, original } = changeRating(
      creature,
      cr,
      attributes.original_creature,
    );
    this.log.run(`${name}: challenge rating ${block.cr} → ${cr}`, (write) => {
      write.update('entity', entityId, {
        attributes: { ...attributes, statblock, original_creature: original },
      });
      for (const { id, description, macroText } of abilities) {
        write.update('ability', id, { description, macro_text: macroText });
      }
    });
  },

  /** The attacks and spells that the program wrote follow the card's numbers, within the caller's step. */
  moveAttacks(this: Campaign, write: Writer, card: Card, attributes: Attributes): void {
    const after = { type: card.type, attributes };
    for (const moved of followSheet(() => this.abilitiesOf(card.id), card, after, srdAttacks)) {
      const { id, description, macroText } = moved;
      write.update('ability', id, { description, macro_text: macroText });
    }
  },

  /** The numbers, traits and actions of a creature of the rules; everything else of the card stays. */
  copyNumbers(this: Campaign, entityId: string, creature: CardCopy): void {
    const { name, attributes } = this.entityRow(entityId);
    const { statblock } = creature.attributes;
    if (!isBlankBlock(attributes.statblock)) throw new Error(`${name} has a stat block already`);
    this.log.run(`Gave ${name} the numbers of ${creature.name}`, (write) => {
      write.update('entity', entityId, { attributes: { ...attributes, statblock } });
      this.addAbilities(entityId, creature.abilities);
    });
  },

  applyStatBlock(
    this: Campaign,
    entityId: string,
    statblock: StatBlock,
    actions: Action[],
    source: string,
  ): void {
    const { name, attributes } = this.entityRow(entityId);
    this.log.run(`New stat block for ${name} (AI)`, (write) => {
      const ai_filled = { ...Object(attributes.ai_filled), statblock: source };
      const written = { statblock, ai_filled, original_creature: null };
      write.update('entity', entityId, { attributes: { ...attributes, ...written } });
      this.replaceAbilities(write, entityId, actions);
    });
  },

  /** Puts a read character sheet on its card, or makes one; answers the card's id. */
  applyCharSheet(this: Campaign, sheet: CharSheet): string {
    const { entityId, name, actions } = sheet;
    const card = entityId === null ? null : this.entityRow(entityId);
    const read = sheetAttributes(card?.attributes ?? {}, sheet);
    // The numbers of a sheet are right as they stand; those that were there before follow it.
    const attributes = card && !sheet.statblock ? withFollowing(card, read) : read;
    const label = card
      ? `Filled ${card.name} from a character sheet (AI)`
      : `Made ${name} from a character sheet (AI)`;
    return this.log.run(label, (write) => {
      const position = this.freeGlobalSpot();
      const id =
        card?.id ??
        this.insertEntity(write, {
          type: 'PC',
          name,
          attributes,
          boardId: this.globalBoard().id,
          position,
        });
      if (card) write.update('entity', id, { attributes });
      if (!actions) {
        if (card) this.moveAttacks(write, card, attributes);
        return id;
      }
      const ids = this.replaceAbilities(write, id, actions);
      const wanted = new Set(sheet.prepared.map((spell) => spell.toLowerCase()));
      const prepared = ids.filter((_, at) => {
        const { kind, name } = actions[at]!;
        return kind === 'SPELL' && wanted.has(name.toLowerCase());
      });
      if (prepared.length > 0) {
        write.update('entity', id, { attributes: { ...attributes, prepared } });
      }
      return id;
    });
  },

  /** Fills in what is still blank; answers the attributes it wrote. */
  applyFill(
    this: Campaign,
    entityId: string,
    fields: Record<string, string>,
    source: string,
    srd: CardCopy | null,
  ): string[] {
    const card = this.entityRow(entityId);
    const attributes: Attributes = { ...card.attributes };
    const aiFilled: Attributes = { ...Object(attributes.ai_filled) };
    const written: string[] = [];
    for (const [key, text] of Object.entries(fields)) {
      // The game master may have typed something since it was suggested.
      if (!text.trim() || NEVER_FILLED.has(key) || textOf(attributes, key).trim()) continue;
      attributes[key] = text.trim();
      aiFilled[key] = source;
      written.push(key);
    }
    const block = srd?.attributes.statblock;
    const takesBlock = srd && isRecord(block) && isBlankBlock(attributes.statblock);
    if (takesBlock) {
      attributes.statblock = block;
      const { name } = srd.attributes.source;
      const based = name === SRD_SOURCE ? `${srd.name} in the rules` : `${srd.name} in ${name}`;
      aiFilled.statblock = `${source}, based on ${based}`;
      written.push('statblock');
    }
    if (written.length === 0) return [];
    this.log.run(`Filled blanks on ${card.name} with AI`, (write) => {
      if (takesBlock && this.abilitiesOf(entityId).length === 0) {
        for (const [sort, ability] of srd.abilities.entries()) {
          this.insertAbility(write, entityId, ability, sort);
        }
      }
      write.update('entity', entityId, { attributes: { ...attributes, ai_filled: aiFilled } });
    });
    return written;
  },
};

/** Only the program itself writes these. */
const NEVER_FILLED = new Set([
  'statblock',
  'custom',
  'provenance',
  'imported',
  'ai_filled',
  'source',
]);

/** The card's attributes with everything that was read from the sheet and is to be kept. */
function sheetAttributes(before: Attributes, sheet: CharSheet): Attributes {
  const attrs = Object.fromEntries(
    Object.entries(sheet.attrs ?? {}).filter(([key]) => Object.hasOwn(CHAR_ATTRS, key)),
  );
  checkAttributes(attrs);

  const { source } = sheet;
  const fields = Object.entries(sheet.fields).filter(([key]) => !NEVER_FILLED.has(key));
  const read = {
    statblock: sheet.statblock,
    level: sheet.level,
    current_hp: sheet.currentHp,
    spell_slots: sheet.spellSlots,
    spell_ability: sheet.spellAbility,
    classes: sheet.classes?.length ? sheet.classes : null,
    save_notes: sheet.saveNotes || null,
  };
  const attributes: Attributes = {
    ...before,
    ...Object.fromEntries(
      fields.map(([key, text]) => [
        key,
        key === 'notes' ? addedNotes(textOf(before, key), text) : text.trim(),
      ]),
    ),
    ...Object.fromEntries(Object.entries(read).filter(([, value]) => value !== null)),
    ...attrs,
    ai_filled: {
      ...Object(before.ai_filled),
      ...Object.fromEntries(fields.map(([key]) => [key, source])),
      ...(sheet.statblock && { statblock: source }),
    },
  };
  // The level may have been put right; the class that was read then rises along.
  return { ...attributes, ...(sheet.level !== null && withLevel(attributes, sheet.level)) };
}

/** The game master's own notes stay above those of a sheet; one that is read again adds nothing twice. */
function addedNotes(before: string, read: string): string {
  const [own, more] = [before.trim(), read.trim()];
  return own.includes(more) ? own : [own, more].filter(Boolean).join('\n\n');
}
