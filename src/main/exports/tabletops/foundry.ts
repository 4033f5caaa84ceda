import { escapeHtml } from '@shared/basics/escapeHtml';
import type { AbilityView } from '@shared/cards/abilities';
import { type EntityView, textOf } from '@shared/cards/cards';
import type { MapInfo } from '@shared/places/maps';
import { initiativeOf } from '@shared/stats/initiative';
import {
  ABILITY_KEYS,
  abilityModifier,
  crToNumber,
  type StatBlock,
  statBlockOf,
} from '@shared/store/statBlock';
import { paragraphs, rulesHtml } from '../paper/printedTexts';

/*
 * Files for "Import Data" of Foundry VTT and its dnd5e system. What is missing there, Foundry fills in.
 */

/** The address of a picture once its folder lies where the README says. */
export const foundryPicture = (file: string): string =>
  `corvane/pictures/${encodeURIComponent(file)}`;

/** The kinds of creatures that the system knows; others go by their own name. */
const CREATURE_TYPES = [
  'aberration',
  'beast',
  'celestial',
  'construct',
  'dragon',
  'elemental',
  'fey',
  'fiend',
  'giant',
  'humanoid',
  'monstrosity',
  'ooze',
  'plant',
  'undead',
];

const SIZES: Record<string, string> = {
  tiny: 'tiny',
  small: 'sm',
  medium: 'med',
  large: 'lg',
  huge: 'huge',
  gargantuan: 'grg',
};

export function foundryActor(
  card: EntityView,
  abilities: readonly AbilityView[],
  picture: string | undefined,
) {
  const block = statBlockOf(card);
  const say = (key: string) => textOf(card.attributes, key);
  const isCharacter = card.type === 'PC';
  const hp = firstNumber(block?.hp) ?? 0;
  const now = card.attributes.current_hp;
  const traits = block?.traits ?? [];
  return {
    name: card.name,
    type: isCharacter ? 'character' : 'npc',
    img: picture,
    system: {
      abilities: Object.fromEntries(
        ABILITY_KEYS.map((key) => [key, { value: block?.[key] ?? 10 }]),
      ),
      attributes: {
        ac: { calc: 'flat', flat: firstNumber(block?.ac) ?? 10 },
        hp: { value: typeof now === 'number' ? now : hp, max: hp },
        init: { bonus: initiativeBonus(card, block) },
        movement: { walk: firstNumber(block?.speed) ?? 30, units: 'ft' },
      },
      details: {
        cr: block ? (crToNumber(block.cr) ?? 0) : undefined,
        alignment: block?.alignment ?? '',
        biography: {
          value: [
            ...['summary', 'bio', 'background'].map((key) => paragraphs(say(key))),
            ...traits.map(
              ({ name, desc }) => `<p><b>${escapeHtml(name)}.</b> ${rulesHtml(desc)}</p>`,
            ),
          ].join(''),
        },
        type: creatureType(block),
      },
      traits: {
        languages: { custom: block?.languages ?? '' },
        size: SIZES[block?.size.trim().toLowerCase() ?? ''] ?? 'med',
      },
    },
    items: [
      ...traits.map(({ name, desc }) => item(name, 'feat', desc)),
      ...abilities.map((ability) => item(ability.name, itemType(ability), ability.description)),
    ],
    prototypeToken: {
      name: card.name,
      actorLink: isCharacter,
      texture: picture === undefined ? undefined : { src: picture },
    },
  };
}

/** What is more than Dexterity, which the tabletop adds itself. */
function initiativeBonus({ attributes }: EntityView, block: StatBlock | null): string {
  const bonus = block && Number(initiativeOf(attributes, block).replace('−', '-'));
  const more = bonus ? bonus - abilityModifier(block.dex) : 0;
  return more ? String(more) : '';
}

const firstNumber = (text = ''): number | null => {
  const digits = /\d+/.exec(text);
  return digits ? Number(digits[0]) : null;
};

function creatureType(block: StatBlock | null) {
  const text = block?.creatureType.trim() ?? '';
  const [first = ''] = text.toLowerCase().split(/[\s,(]/);
  if (CREATURE_TYPES.includes(first)) {
    return { value: first, subtype: text.slice(first.length).replace(/[(),]/g, '').trim() };
  }
  return text ? { value: 'custom', custom: text } : { value: '' };
}

function itemType({ kind, description }: AbilityView): string {
  if (kind === 'SPELL') return 'spell';
  return /attack roll/i.test(description) ? 'weapon' : 'feat';
}

const item = (name: string, type: string, text: string) => ({
  name,
  type,
  system: { description: { value: paragraphs(text) } },
});

const SMALLEST_SQUARE = 50;
const NO_GRID = { type: 0, size: 100 };
const SQUARES = 1;
/** With a point on top, every other row half a hex to the right. */
const HEXES = 2;

/** The scene is as wide as its columns together: so the picture, which fills it, fits the grid. */
export function foundryScene(map: MapInfo, picture: string) {
  const { name, gridCols: cols, gridHex } = map;
  const width = map.width ?? 2000;
  const height = map.height ?? 2000;
  const size = cols ? Math.max(SMALLEST_SQUARE, Math.round(width / cols)) : 0;
  const sceneWidth = cols ? size * cols : width;
  return {
    name,
    width: sceneWidth,
    height: Math.round((height * sceneWidth) / width),
    padding: 0,
    background: { src: picture },
    grid: {
      ...(cols ? { type: gridHex ? HEXES : SQUARES, size } : NO_GRID),
      distance: 5,
      units: 'ft',
    },
    tokenVision: false,
    fog: { exploration: false },
  };
}

export function foundryJournal({ name, attributes }: EntityView) {
  const from = textOf(attributes, 'from').trim();
  const text = textOf(attributes, 'text').trim() || textOf(attributes, 'summary');
  const content = (from && `<p><i>From ${escapeHtml(from)}</i></p>`) + paragraphs(text);
  return { name, pages: [{ name, type: 'text', text: { format: 1, content } }] };
}

export const FOUNDRY_README = `Foundry VTT, from Corvane

1. Copy the folder "pictures" into the Data folder of Foundry, inside a folder named "corvane": Data/corvane/pictures.
2. Actors: create an actor of any name, right-click it in the sidebar, choose Import Data, and a file from "actors".
3. Scenes: the same with a scene and a file from "scenes". Should its background be missing, set it to the picture of the same name in the folder of step 1.
4. Journal: the same with a journal entry and a file from "journal".

The actors use the dnd5e system. Look them over after the import: Foundry fills in what Corvane doesn’t know.
`;
