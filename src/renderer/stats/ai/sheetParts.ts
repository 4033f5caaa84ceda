import type { AiAnswer } from '@shared/ai/question';
import { cardAttributes } from '@shared/attributes';
import type { SheetView } from '@shared/cards/sheet';
import type { CharacterFound } from '@shared/stats/aiRequests';
import { classesLine } from '@shared/stats/levels';
import { charValueText, statSummary } from '@shared/stats/readSheet';
import type { CharSheet } from '@shared/stats/requests';
import { isBlankBlock } from '@shared/stats/statBlocks';
import { CARD_TEXT_LENGTH } from '@shared/store/cardAttribute';
import { CHAR_ATTRS } from '@shared/store/characters';
import { readStatBlock } from '@shared/store/statBlock';

/** One part of a read character sheet, to keep or to leave. */
export interface SheetPart {
  key: string;
  label: string;
  text: string;
  /** For a text that can be changed. */
  maxLength?: number;
  /** What the card says there now. */
  now: string;
  nowNote?: string;
}

const ATTR = 'attr:';

export function sheetPartsOf(read: CharacterFound, card: SheetView | undefined): SheetPart[] {
  const attributes = card?.entity.attributes ?? {};
  const { statblock, actions, level, classes, currentHp, spellSlots, fields, attrs } = read;
  const names = (list: readonly { name: string }[]) => list.map(({ name }) => name).join(', ');
  const slots = (value: unknown) => (Array.isArray(value) ? value.join(' · ') : '');
  const block = readStatBlock(attributes.statblock);
  const parts: (SheetPart | false)[] = [
    !isBlankBlock(statblock) && {
      key: 'statblock',
      label: 'Stat block',
      text: statSummary(statblock),
      now: block ? statSummary(block) : '',
    },
    actions.length > 0 && {
      key: 'actions',
      label: `Attacks, spells and actions (${actions.length})`,
      text: names(actions),
      now: names(card?.abilities ?? []),
      nowNote: ' (these go to History)',
    },
    level !== '' && {
      key: 'level',
      label: classes.length > 0 ? `Level and classes (${classesLine(classes)})` : 'Level',
      text: level,
      maxLength: 10,
      now: String(attributes.level ?? ''),
    },
    currentHp !== null && {
      key: 'currentHp',
      label: 'Hit points now',
      text: String(currentHp),
      now: String(attributes.current_hp ?? ''),
    },
    spellSlots !== null && {
      key: 'spellSlots',
      label: 'Spell slots (levels 1–9)',
      text: slots(spellSlots),
      now: slots(attributes.spell_slots),
    },
    ...Object.entries(attrs).map(([key, value]) => ({
      key: ATTR + key,
      label: sheetLabel(key),
      text: charValueText(key, value),
      now: charValueText(key, attributes[key]),
    })),
    ...Object.entries(fields).map(([key, text]) => ({
      key,
      label: sheetLabel(key),
      text,
      maxLength: CARD_TEXT_LENGTH,
      now: String(attributes[key] ?? ''),
      nowNote: key === 'notes' ? ' (this stays above)' : undefined,
    })),
  ];
  return parts.filter((part) => part !== false);
}

function sheetLabel(key: string): string {
  if (key === 'proficiencies') return 'Armor, weapons, tools';
  return CHAR_ATTRS[key as keyof typeof CHAR_ATTRS] ?? cardAttributes.get(key)?.label ?? key;
}

/** What goes on the card: the kept parts, with their texts as they were changed. */
export function toKeep(
  read: AiAnswer<CharacterFound>,
  kept: readonly string[],
  texts: Readonly<Record<string, string>>,
): Omit<CharSheet, 'entityId' | 'name'> {
  const has = (key: string) => kept.includes(key);
  const { source, statblock, actions, level, classes, fields, attrs } = read;
  return {
    source,
    statblock: has('statblock') ? statblock : null,
    saveNotes: (has('statblock') && read.saveNotes) || null,
    actions: has('actions') ? actions : null,
    spellAbility: has('actions') ? read.spellAbility : null,
    prepared: has('actions') ? read.prepared : [],
    level: has('level') ? (texts.level ?? level) : null,
    classes: has('level') && classes.length > 0 ? classes : null,
    currentHp: has('currentHp') ? read.currentHp : null,
    spellSlots: has('spellSlots') ? read.spellSlots : null,
    fields: Object.fromEntries(
      Object.entries(fields)
        .filter(([key]) => has(key))
        .map(([key, text]) => [key, texts[key] ?? text]),
    ),
    attrs: Object.fromEntries(Object.entries(attrs).filter(([key]) => has(ATTR + key))),
  };
}
