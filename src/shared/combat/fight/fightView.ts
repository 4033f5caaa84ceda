import type { SlotState } from '@shared/stats/spellSlots';
import type { AbilityKind, EntityType } from '@shared/store/cardTypes';
import type { LimitedUse as CharacterUse } from '@shared/store/characters';
import type { AbilityKey } from '@shared/store/statBlock';
import type { Portrait } from '../encounters';
import type { Aura } from './auras';
import type { LimitedUse, ListedSpell, NamedText } from './creatureTexts';
import type { LeftBehind } from './leftBehind';
import type { OwnSpellRules } from './spellRules';
import type { CombatState, Defences } from './state';

/** A fight with everything that its screen tells. */
export interface CombatView {
  id: string;
  encounterId: string;
  encounterName: string;
  status: 'active' | 'ended';
  /** Characters have the hit points and death saves of their cards. */
  state: CombatState;
  /** The keys of the last changes that were asked for and are done. */
  done: readonly string[];
  /** By card. */
  info: Record<string, CombatantInfo>;
  /** A session log is open, perhaps paused, and doesn't tell of this fight yet. */
  canLog: boolean;
  spellRules: OwnSpellRules;
  /** How much harder or easier than by the rules the party's fights are, as it found the last ones. */
  budgetFactor: number;
}

/** What a fight knows of a card. */
export interface CombatantInfo extends Defences, Portrait {
  cardType: EntityType;
  /** Where it can be seen what became of it: its own card, or the one it was made stronger from. */
  onBoard: string | null;
  creatureType: string;
  leader: boolean;
  /** Traits and actions that make others stronger. */
  boosts: NamedText[];
  /** Of its stat block: what is always so, such as Regeneration. */
  traits: NamedText[];
  /** Those of them that strike whoever is near. */
  auras: Aura[];
  /** What its actions leave on whoever they hit. */
  leftBehind: LeftBehind[];
  /** It has legendary actions. */
  legendary: boolean;
  /** "Fire Breath (Recharge 5–6)" */
  recharge: string[];
  /** "" for characters. */
  cr: string;
  /** Characters only. */
  level: number | null;
  xp: number;
  /** Passive Perception. */
  pp: number | null;
  /** Of its spells, else of the first saving throw that its texts ask for. */
  saveDc: number | null;
  /** What the ability adds that it casts with. */
  casting: number;
  /** A creature's different ones, the lowest first. */
  saveDcs: number[];
  /** "+17"; null without a stat block. */
  initiative: string | null;
  /** The modifier, which armour class leans on. */
  dexterity: number;
  /** The bonus to each save; null without a stat block. */
  saves: Record<AbilityKey, number> | null;
  condImmune: string;
  magicResist: boolean;
  limited: LimitedUse[];
  legendaryActions: number;
  /** It acts in its lair. */
  lair: boolean;
  mirrorImage: boolean;
  displacement: boolean;
  /** `text` is cut short. */
  actions: { name: string; kind: AbilityKind; text: string; full: string }[];
  slots: SlotState;
  spellList: ListedSpell[];
  /** By action: the heading that the game master gave it. */
  actionGroups: Record<string, unknown>;
  /** Characters only. */
  pc: {
    inspiration: boolean;
    exhaustion: number;
    uses: CharacterUse[];
    hitDice: { total: number; dice: string; used: number };
  } | null;
}
