import type { PackRule } from '@shared/rulebooks/homebrewPack';
import { sizesOf } from './fivetoolsCreature';
import { entriesText, speedText, untag } from './fivetoolsText';
import { type Entry, entriesOf, listOf, readEach, recordOf, textOf } from './values';

/** Lists whose entries are read as they are, with the chapter that they make. */
export const PLAIN_RULES = new Map([
  ['feat', 'Feats'],
  ['background', 'Backgrounds'],
  ['optionalfeature', 'Options'],
  ['variantrule', 'Variant rules'],
  ['condition', 'Conditions'],
  ['disease', 'Diseases'],
  ['reward', 'Rewards'],
  ['charoption', 'Character options'],
  ['deity', 'Deities'],
  ['trap', 'Traps'],
  ['hazard', 'Hazards'],
]);

/** Classes, subclasses, species, then everything else that has a chapter of its own. */
export function homebrewRules(data: Entry, packName: string, unread: string[]): PackRule[] {
  const rules: PackRule[] = [];
  const add = (chapter: string, title: string, text: string) => {
    if (title && text.trim()) {
      rules.push({ id: ruleId(chapter, title), chapter, title, text, source: packName });
    }
  };
  const each = (list: unknown, read: (entry: Entry) => void) =>
    readEach(entriesOf(list), read, unread);
  each(data.class, (one) => add('Classes', textOf(one.name), classText(one, data)));
  each(data.subclass, (one) => {
    const { name, shortName, className } = one;
    const features = entriesOf(data.subclassFeature).filter(
      (feature) => feature.subclassShortName === shortName && feature.className === className,
    );
    add('Subclasses', `${textOf(name)} (${textOf(className)})`, featuresText(features));
  });
  each([...entriesOf(data.race), ...entriesOf(data.subrace)], (one) => {
    const [name, of] = [textOf(one.name), textOf(one.raceName)];
    add('Species', of ? `${name} (${of})` : name, speciesText(one));
  });
  for (const [key, chapter] of PLAIN_RULES) {
    each(data[key], ({ name, prerequisite, entries, entry }) => {
      const needs = prerequisite ? 'Has a prerequisite. ' : '';
      add(chapter, textOf(name), needs + entriesText(entries ?? entry));
    });
  }
  return rules;
}

export const ruleId = (chapter: string, title: string): string =>
  `hb/${chapter}/${title}`.toLowerCase().replaceAll(/[^a-z0-9/]+/g, '-');

function classText({ name, hd, proficiency, spellcastingAbility }: Entry, data: Entry): string {
  const saves = listOf(proficiency).map((ability) => textOf(ability).toUpperCase());
  const casts = textOf(spellcastingAbility).toUpperCase();
  const head = [
    hd !== undefined && `Hit die: d${textOf(recordOf(hd).faces)}.`,
    saves.length > 0 && `Saving throws: ${saves.join(', ')}.`,
    casts && `Spellcasting ability: ${casts}.`,
  ];
  const features = entriesOf(data.classFeature).filter((feature) => feature.className === name);
  return paragraphs(head.filter(Boolean).join(' '), featuresText(features));
}

const featuresText = (features: Entry[]): string =>
  features
    .toSorted((a, b) => Number(a.level) - Number(b.level))
    .map(
      ({ name, level, entries }) =>
        `**${untag(textOf(name))}** (level ${textOf(level)}). ${entriesText(entries)}`,
    )
    .join('\n\n');

function speciesText(species: Entry): string {
  const [size, speed] = [sizesOf(species), speedText(species.speed)];
  const head = [
    size && `Size: ${size}.`,
    speed && `Speed: ${speed.replace(/\.$/, '')}.`,
    species.darkvision && `Darkvision ${textOf(species.darkvision)} ft.`,
  ];
  return paragraphs(head.filter(Boolean).join(' '), entriesText(species.entries));
}

const paragraphs = (...parts: string[]): string => parts.filter(Boolean).join('\n\n');
