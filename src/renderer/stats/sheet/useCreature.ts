import { shortened } from '@shared/basics/shortened';
import type { Attributes, EntityView } from '@shared/cards/cards';
import { type CardPatch, STEP_LABEL_LENGTH } from '@shared/cards/requests';
import type { SheetView } from '@shared/cards/sheet';
import { type HitPoints, hitPointsOf } from '@shared/stats/hitPoints';
import { blockToEdit, withFollowing } from '@shared/stats/sheetEdits';
import { type SlotState, slotState } from '@shared/stats/spellSlots';
import { type Proficiency, profFor } from '@shared/store/characters';
import type { StatBlock } from '@shared/store/statBlock';
import { createContext, useContext, useMemo } from 'react';

/** What a card's sheet hands to the parts that show its numbers. */
export interface OpenCreature {
  sheet: SheetView;
  /** The id of a field: several sheets can stand on one page. */
  fieldId: (part: string) => string;
  /** Edits of one card wait for each other; null changes nothing. */
  updateFromNewest: (change: (card: EntityView) => CardPatch | null) => Promise<unknown>;
}

/** Attributes and, where "Edited Ana: …" tells too little, the words for History. */
export interface Change {
  attributes: Attributes;
  label?: string;
}

/** The ways to change a creature. They stay the same while its numbers change. */
interface Changes {
  /** Makes a change from the card's newest values; null changes nothing. */
  change: (make: (card: EntityView) => Change | null) => Promise<unknown>;
  /** Stores attributes as they are. `what` names them in History. */
  set: (what: string, attributes: Attributes) => Promise<unknown>;
  /** Changes fields of the stat block. */
  setBlock: (
    what: string,
    fields: Partial<StatBlock> | ((block: StatBlock) => Partial<StatBlock>),
  ) => Promise<unknown>;
}

export interface Creature extends Changes, Omit<OpenCreature, 'updateFromNewest'> {
  card: EntityView;
  isPc: boolean;
  /** An empty one while the card has none. */
  block: StatBlock;
  hp: HitPoints;
  prof: Proficiency;
  slots: SlotState;
}

export const CreatureContext = createContext<Creature | null>(null);
export const ChangesContext = createContext<Changes | null>(null);

/** The creature whose sheet stands around a part, its numbers, and the ways to change them. */
export const useCreature = (): Creature => useContext(CreatureContext)!;

/** For the rows of long lists: what uses only this isn't drawn again with every number. */
export const useChanges = (): Changes => useContext(ChangesContext)!;

/** For both contexts. */
export function useOpenCreature({ sheet, fieldId, updateFromNewest }: OpenCreature) {
  const changes = useMemo(() => changesOf(updateFromNewest), [updateFromNewest]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a field's id stays the same
  const creature = useMemo(() => creatureOf(sheet, fieldId, changes), [sheet, changes]);
  return { creature, changes };
}

function creatureOf(
  sheet: SheetView,
  fieldId: OpenCreature['fieldId'],
  changes: Changes,
): Creature {
  const card = sheet.entity;
  const { type, attributes } = card;
  const block = blockToEdit(card);
  return {
    ...changes,
    sheet,
    fieldId,
    card,
    isPc: type === 'PC',
    block,
    hp: hitPointsOf(attributes, block),
    prof: profFor(type, attributes, block),
    slots: slotsOf(card),
  };
}

function changesOf(updateFromNewest: OpenCreature['updateFromNewest']): Changes {
  const change: Creature['change'] = (make) =>
    updateFromNewest((card) => {
      const made = make(card);
      if (!made) return null;
      const { attributes, label } = made;
      return {
        attributes: withFollowing(card, attributes),
        label: label && shortened(label, STEP_LABEL_LENGTH - 1), // two long names can stand in it
      };
    });
  const edited = ({ name }: EntityView, what: string) => `Edited ${name}: ${what}`;
  return {
    change,
    set: (what, attributes) => change((card) => ({ attributes, label: edited(card, what) })),
    setBlock: (what, fields) =>
      change((card) => {
        const block = blockToEdit(card);
        const changed = typeof fields === 'function' ? fields(block) : fields;
        return { attributes: { statblock: { ...block, ...changed } }, label: edited(card, what) };
      }),
  };
}

/** A monster's slots stand in the text of its traits. */
export function slotsOf(card: EntityView): SlotState {
  const traits = blockToEdit(card).traits.map(({ name, desc }) => `${name} ${desc}`);
  return slotState(card.attributes, traits.join('\n'));
}
