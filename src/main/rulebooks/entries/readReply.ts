import { extractJson, type Reply, repliesIn, textOf, wholeOf } from '@main/ai/readJson';
import { parseStatBlock } from '@main/ai/readStatBlock';
import { upperFirst } from '@shared/basics/upperFirst';
import type {
  HomebrewPack,
  PackCreature,
  PackItem,
  PackRule,
  PackSpell,
} from '@shared/rulebooks/homebrewPack';

import { ruleId } from '../homebrew/fivetoolsRules';
import { firstDice } from '../homebrew/values';

const NAME = 120;
const TEXT = 20_000;

/** The chapter of the Rules that a kind of rule stands in. */
const CHAPTERS: Record<string, string> = {
  class: 'Classes',
  subclass: 'Subclasses',
  species: 'Species',
  race: 'Species',
  feat: 'Feats',
  background: 'Backgrounds',
  option: 'Options',
  rule: 'Variant rules',
};

/** Reads what a service copied out of a book. Entries without what they are nothing without are dropped. */
export function readBookReply(reply: string, book: string, locator: string): HomebrewPack {
  const { creatures, items, spells, rules } = extractJson(reply);
  const read = <Entry>(list: unknown, form: (reply: Reply, name: string) => Entry | null) =>
    repliesIn(list).flatMap((one) => {
      const name = textOf(one.name, NAME);
      return (name && form(one, name)) || [];
    });
  return {
    name: book,
    monsters: read(creatures, (one, name) => readMonster(one, name, locator)),
    items: read(items, (one, name) => readItem(one, name, locator)),
    spells: read(spells, (one, name) => readSpell(one, name, book)),
    rules: read(rules, (one) => readRule(one, book)),
    skipped: 0,
  };
}

function readMonster(reply: Reply, name: string, source: string): PackCreature {
  const { statblock, actions } = parseStatBlock({ statblock: reply, actions: reply.actions });
  return { name, source, statblock, abilities: actions };
}

function readItem(reply: Reply, name: string, source: string): PackItem {
  const { rarity, type, attunement, desc } = reply;
  const facts = [textOf(rarity, 40), textOf(type, 60), attunementOf(textOf(attunement, 120))];
  const summary = facts.filter(Boolean).join(' · ');
  return { name, source, summary, description: textOf(desc, TEXT) };
}

function attunementOf(said: string): string {
  if (!said || /^(?:no|false|none)$/i.test(said)) return '';
  if (/^(?:yes|true)$/i.test(said)) return 'requires attunement';
  return /attunement/i.test(said) ? said : `requires attunement ${said}`;
}

function readSpell(reply: Reply, name: string, book: string): PackSpell {
  const duration = textOf(reply.duration, 80);
  const desc = textOf(reply.desc, TEXT);
  return {
    key: `hb:${book}:${name}`.toLowerCase(),
    name,
    level: wholeOf(reply.level, { min: 0, max: 9, otherwise: 0 }),
    school: capital(textOf(reply.school, 40)),
    time: textOf(reply.time, 80),
    range: textOf(reply.range, 80),
    components: textOf(reply.components, 300),
    duration,
    concentration: reply.concentration === true || /\bconcentration\b/i.test(duration),
    ritual: reply.ritual === true,
    attack: reply.attack === true,
    save: capital(textOf(reply.save, 20)),
    dice: firstDice(desc),
    types: wordsOf(reply.damageTypes, 20),
    classes: wordsOf(reply.classes, 40),
    desc,
    higher: textOf(reply.higher, 5000),
  };
}

function readRule({ kind, name, desc }: Reply, source: string): PackRule | null {
  const chapter = CHAPTERS[textOf(kind, 40).toLowerCase()] ?? 'Rules';
  const title = textOf(name, 200);
  const text = textOf(desc, 50_000);
  return text ? { id: ruleId(chapter, title), chapter, title, text, source } : null;
}

const capital = (word: string): string => upperFirst(word.toLowerCase());

const wordsOf = (value: unknown, most: number): string[] =>
  Array.isArray(value) ? value.map((one) => capital(textOf(one, most))).filter(Boolean) : [];
