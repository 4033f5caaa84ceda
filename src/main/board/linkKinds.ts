import type { Campaign } from '@main/campaign';
import { linkKinds, type StringType } from '@shared/board/links';
import type { EntityType } from '@shared/store/cardTypes';

export const linkKindOperations = {
  setStringTypes(this: Campaign, types: StringType[]): void {
    this.setSetting('string_types', types, 'Changed the kinds of link');
  },

  /** Answers how many links were of the old kind. */
  renameStringType(this: Campaign, from: string, to: string): number {
    const links = this.rows('relationship', 'type = ?', from);
    const label = `Renamed link kind ${from} to ${to}`;
    this.log.run(label, (write) => {
      for (const { id } of links) write.update('relationship', id, { type: to });
      const { stringTypes } = this.boardSettings();
      const isListed = (name: string) => stringTypes.some(({ type }) => type === name);
      if (from === to) return;
      if (!isListed(from)) {
        // A built-in kind stays where it is; the new one can be chosen from now on.
        if (linkKinds(stringTypes).includes(to)) return;
        this.setSetting('string_types', [...stringTypes, { type: to, colour: null }], label);
        return;
      }
      const renamed = isListed(to)
        ? stringTypes.filter(({ type }) => type !== from)
        : stringTypes.map((kind) => (kind.type === from ? { ...kind, type: to } : kind));
      this.setSetting('string_types', renamed, label);
    });
    return links.length;
  },

  /** Null gives cards of that type their standard colour. */
  setTypeColour(this: Campaign, type: EntityType, colour: string | null, clearOwn: boolean): void {
    const label = `Changed the colour of ${type.toLowerCase()} cards`;
    this.log.run(label, (write) => {
      const { [type]: _, ...others } = this.boardSettings().typeColours;
      this.setSetting('type_colours', colour ? { ...others, [type]: colour } : others, label);
      if (!clearOwn) return;
      for (const card of this.rows('entity', 'type = ?', type)) {
        const { colour: own, ...attributes } = card.attributes;
        if (typeof own === 'string') write.update('entity', card.id, { attributes });
      }
    });
  },
};
