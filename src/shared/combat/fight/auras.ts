import { type NamedText, savingThrowIn } from './creatureTexts';
import type { Hit } from './damage';
import { hitsIn } from './hitsInText';
import type { Condition } from './state';
import { type ABILITIES6, CONDITIONS, CREATURE_TYPES, namedIn } from './words';

/** What a creature has about it: whoever is near suffers for it on a turn, without being attacked. */
export interface Aura {
  name: string;
  text: string;
  /** On the turns of those who are near, as they start; or on its own. */
  on: 'theirs' | 'own';
  save: (typeof ABILITIES6)[number] | null;
  dc: number | null;
  hit: Hit;
  /** With when they end, on the turns of whoever has them. */
  conditions: { name: string; until: 'start' | 'end' }[];
  /** Whoever is near starts burning. */
  burns: boolean;
  /** Only these creature types; empty: all. */
  types: string[];
  foesOnly: boolean;
  /** A success is enough for the day. */
  spares: boolean;
  /** There is none while its bearer is Incapacitated. */
  needsWits: boolean;
}

const THEIRS = /\b(?:creature|enemy|foe|Beast|Humanoid)\b[^.]*?\bstarts its turn (?:in|within)\b/i;
const OWN =
  /\b(?:start|end) of each of (?:its|the [\w' -]+?['’]s) turns,? [^.]*?\bcreatures?\b[^.]*?\btakes?\b/i;
const UNTIL = /\buntil the (start|end) of (?:its|that) (?:next )?turn\b/i;

/** Not only things do. */
export const BURNS = /\bcreatures?\b[^.]*\bstarts? burning\b/i;
/** Until somebody puts the fire out. */
export const BURNING = {
  name: 'Burning',
  rounds: null,
  harm: { damage: '1d4 fire', at: 'start', due: false },
} as const satisfies Condition;

/** Traits like Stench and Fire Aura, whichever book words them. */
export const aurasIn = (traits: readonly NamedText[]): Aura[] =>
  traits.flatMap(({ name, text }): Aura[] => {
    const theirs = THEIRS.exec(text)?.[0];
    const [hit] = hitsIn(text);
    const isOwn = !theirs && OWN.test(text) && hit !== undefined && !hit.heals;
    const { save, dc } = savingThrowIn(text);
    if (!isOwn && !(theirs && save)) return [];
    const [, until] = UNTIL.exec(text) ?? [];
    const [given] = until ? namedIn(text, CONDITIONS) : [];
    return [
      {
        name,
        text,
        on: isOwn ? 'own' : 'theirs',
        save,
        dc,
        hit: hit?.hit ?? [],
        conditions: given ? [{ name: given, until: until!.toLowerCase() as 'start' | 'end' }] : [],
        burns: BURNS.test(text),
        types: theirs ? namedIn(theirs, CREATURE_TYPES) : [],
        foesOnly: /\benem(?:y|ies)\b|\bof its choice\b/i.test(theirs ?? text),
        spares: /\bimmune to\b[^.]*\b24 hours\b/i.test(text),
        needsWits: /\bincapacitated\b/i.test(text),
      },
    ];
  });
