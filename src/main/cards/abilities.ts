import { randomUUID } from 'node:crypto';
import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import type { Writer } from '@main/store/writer';
import type { RowStatus } from '@shared/basics/schemas';
import type { AbilityPatch, AbilityView, NewAbility } from '@shared/cards/abilities';
import { macroOfChanged } from '@shared/stats/readAttack';

export const abilityOperations = {
  /** A card's attacks, spells and actions, in their order. */
  abilitiesOf(this: Campaign, entityId: string): AbilityView[] {
    const isOfCard = "entity_id = ? AND status = 'active' ORDER BY sort, rowid";
    return this.rows('ability', isOfCard, entityId).map(toAbilityView);
  },

  /** Adds an ability within the caller's step; answers its id. */
  insertAbility(
    this: Campaign,
    write: Writer,
    entityId: string,
    ability: NewAbility,
    sort: number,
  ): string {
    const id = randomUUID();
    write.insert('ability', {
      id,
      entity_id: entityId,
      name: ability.name,
      ...toColumns(ability),
      sort,
    });
    return id;
  },

  addAbility(this: Campaign, entityId: string, ability: NewAbility): AbilityView {
    const { name } = this.entityRow(entityId);
    const id = this.log.run(`Added ${ability.name} to ${name}`, (write) =>
      this.insertAbility(write, entityId, ability, nextSort(this, entityId)),
    );
    return toAbilityView(this.abilityRow(id));
  },

  /** Answers how many were added. */
  addAbilities(this: Campaign, entityId: string, abilities: NewAbility[]): number {
    const { name } = this.entityRow(entityId);
    const what =
      abilities.length === 1 ? abilities[0]!.name : `${abilities.length} attacks and spells`;
    this.log.run(`Added ${what} to ${name}`, (write) => {
      const first = nextSort(this, entityId);
      for (const [index, ability] of abilities.entries()) {
        this.insertAbility(write, entityId, ability, first + index);
      }
    });
    return abilities.length;
  },

  /** Within the caller's step what the card held goes to History; answers the ids of what it has now. */
  replaceAbilities(
    this: Campaign,
    write: Writer,
    entityId: string,
    abilities: readonly NewAbility[],
  ): string[] {
    for (const { id } of this.abilitiesOf(entityId)) {
      write.update('ability', id, { status: 'defunct' });
    }
    return abilities.map((ability, sort) => this.insertAbility(write, entityId, ability, sort));
  },

  updateAbility(this: Campaign, id: string, patch: AbilityPatch): void {
    const ability = this.abilityRow(id);
    const cardName = this.nameOf(ability.entity_id);
    const { description } = patch;
    const macroText =
      description === undefined ? undefined : macroOfChanged(toAbilityView(ability), description);
    this.log.run(`Edited ${patch.name ?? ability.name} on ${cardName}`, (write) => {
      write.update('ability', id, toColumns({ macroText, ...patch }));
    });
  },

  setAbilityStatus(this: Campaign, id: string, status: RowStatus): void {
    const ability = this.abilityRow(id);
    const verb = status === 'defunct' ? 'Removed' : 'Restored';
    this.log.run(`${verb} ${ability.name} on ${this.nameOf(ability.entity_id)}`, (write) => {
      write.update('ability', id, { status });
    });
  },
};

/** After everything the card ever had, so that what comes back finds its place free. */
function nextSort(campaign: Campaign, entityId: string): number {
  const sorts = campaign.rows('ability', 'entity_id = ?', entityId).map(({ sort }) => sort);
  return sorts.length > 0 ? Math.max(...sorts) + 1 : 0;
}

function toColumns(ability: AbilityPatch): Partial<TableRows['ability']> {
  return {
    name: ability.name,
    kind: ability.kind,
    description: ability.description,
    macro_text: ability.macroText,
    show_token_action: ability.showTokenAction,
    show_macro_bar: ability.showMacroBar,
  };
}

function toAbilityView(ability: TableRows['ability']): AbilityView {
  return {
    id: ability.id,
    name: ability.name,
    kind: ability.kind,
    description: ability.description,
    macroText: ability.macro_text,
    showTokenAction: ability.show_token_action,
    showMacroBar: ability.show_macro_bar,
  };
}
