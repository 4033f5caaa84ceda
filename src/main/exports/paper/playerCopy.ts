import type { Campaign } from '@main/campaign';
import { nameHider } from '@main/sessions/review/playerRecap';
import { escapeRegExp } from '@shared/basics/escapeRegExp';
import type { SheetView } from '@shared/cards/sheet';

/**
 * The cards as the players may have them. Whoever they can't name is named neither in a text nor in what is
 * made of the card's name, such as a file's. Their own characters they know.
 */
export function playerCopies(campaign: Campaign, cards: readonly SheetView[]): SheetView[] {
  const hideNames = nameHider(campaign);
  return cards.map((card) => {
    const { entity, abilities, partyKnows } = card;
    if (entity.type === 'PC') return card;
    const isCreature = entity.type === 'MONSTER' && !partyKnows.name;
    const hideOwn = isCreature ? creatureHider(entity.name) : hideNames;
    const hide = (text: string) => hideNames(hideOwn(text));
    const { picture, ...texts } = entity.attributes;
    return {
      ...card,
      entity: {
        ...entity,
        name: partyKnows.name ? entity.name : 'Unknown',
        attributes: { ...eachText(texts, hide), picture },
      },
      abilities: abilities.map((ability) => ({
        ...ability,
        name: hide(ability.name),
        description: hide(ability.description),
      })),
    };
  });
}

/** "The Drowned King lashes out" is "The creature lashes out". */
function creatureHider(name: string): (text: string) => string {
  const isNamed = `(?<![\\p{L}\\p{N}])(?:(?:the|an?) )?${escapeRegExp(name)}(?![\\p{L}\\p{N}])`;
  const pattern = new RegExp(isNamed, 'giu');
  return (text) =>
    text.replace(pattern, (_, at: number) =>
      /(?:^|[.!?]\s+)$/.test(text.slice(0, at)) ? 'The creature' : 'the creature',
    );
}

/** The same value with every text in it changed. */
function eachText<T>(value: T, change: (text: string) => string): T {
  return JSON.parse(JSON.stringify(value), (_, part) =>
    typeof part === 'string' ? change(part) : part,
  );
}
