import { createHash } from 'node:crypto';
import type { Campaign } from '@main/campaign';
import type { Writer } from '@main/store/writer';
import { plainRules } from '@shared/reference/plainRules';
import type { EntryPatch } from '@shared/rulebooks/bookRequests';
import {
  goodOnes,
  type HomebrewPack,
  type PackCreature,
  type PackItem,
} from '@shared/rulebooks/homebrewPack';
import { PackRecord } from './ruleBook';

const RULE_BOOKS = Symbol('rule books');
const ACTIVE_RULE_BOOKS = Symbol('active rule books');
const RULE_BOOK_STAMP = Symbol('rule-book stamp');

/** A card that takes what a new book says of it. */
export type Overwrite = { entityId: string } & ({ monster: PackCreature } | { item: PackItem });

interface Import {
  /** The same as in the library. */
  id: string;
  file: string;
  /** The names that it replaces. */
  prefer: string[];
  overwrite?: Overwrite[];
  label?: string;
  /** What else is part of the step. */
  also?: () => void;
}

/** The rule books of a campaign lie in its setting "homebrew". */
export const packOperations = {
  /** In the order in which they were added, those in History too; the same list until one changes. */
  homebrewPacks(this: Campaign): readonly PackRecord[] {
    const stored = storedPacks(this);
    return this.madeOf(RULE_BOOKS, [stored], () => Packs.catch([]).parse(stored));
  },

  activePacks(this: Campaign): readonly PackRecord[] {
    const packs = this.homebrewPacks();
    return this.madeOf(ACTIVE_RULE_BOOKS, [packs], () =>
      packs.filter(({ status }) => status === 'active'),
    );
  },

  /** Another text when a rule book of the campaign changes. */
  homebrewStamp(this: Campaign): string {
    const stored = storedPacks(this);
    return this.madeOf(RULE_BOOK_STAMP, [stored], () =>
      createHash('sha1')
        .update(JSON.stringify(stored ?? null))
        .digest('hex'),
    );
  },

  /** Creatures and items become no cards: they stand beside those of the rules. */
  importHomebrew(
    this: Campaign,
    { name, monsters, items, spells, rules }: HomebrewPack,
    { id, file, prefer, overwrite = [], label = `Imported the homebrew ${name}`, also }: Import,
  ): void {
    const pack = {
      id,
      name,
      file,
      at: new Date().toISOString(),
      status: 'active',
      spells,
      rules,
      cards: [],
      monsters: monsters.length,
      items: items.length,
      prefer,
    };
    this.log.run(label, (write) => {
      const source = { name, homebrew: id, file };
      for (const card of overwrite) overwriteCard(this, write, card, source);
      changePacks(this, (packs) => [...packs.filter((known) => known?.id !== id), pack]);
      also?.();
    });
  },

  renameHomebrew(this: Campaign, id: string, name: string): void {
    const pack = packOf(this, id);
    this.log.run(`Renamed the rule book ${pack.name} to ${name}`, () =>
      changePack(this, id, (stored) => ({ ...stored, name })),
    );
  },

  /** Its spells and rules go and come back with it; cards made from it stay. */
  setHomebrewStatus(this: Campaign, id: string, status: PackRecord['status']): void {
    const { name } = packOf(this, id);
    const label =
      status === 'defunct'
        ? `Moved the homebrew ${name} to History`
        : `Brought back the homebrew ${name}`;
    this.log.run(label, () => changePack(this, id, (stored) => ({ ...stored, status })));
  },

  /** Edits this campaign's copy of a rule or a spell. */
  updateHomebrewEntry(this: Campaign, { packId, kind, id, patch }: EntryPatch): void {
    const { name } = packOf(this, packId);
    const { title, text } = patch;
    const [list, key, fields] =
      kind === 'rule'
        ? (['rules', 'id', { title, text }] as const)
        : (['spells', 'key', { name: title, desc: text }] as const);
    const given = Object.fromEntries(
      Object.entries(fields).filter(([, value]) => value !== undefined),
    );
    this.log.run(`Edited ${title ?? 'an entry'} in the homebrew ${name}`, () =>
      changePack(this, packId, (stored) => ({
        ...stored,
        [list]: (stored[list] as Stored[]).map((entry) =>
          entry[key] === id ? { ...entry, ...given } : entry,
        ),
      })),
    );
  },
};

const Packs = goodOnes(PackRecord);

/** As it lies in the file: what nobody here can read stays as it is. */
type Stored = Record<string, unknown>;

/** The same value until it is written: these texts can have megabytes, and every edit asks for them. */
const storedPacks = (campaign: Campaign): unknown =>
  campaign.allRows('campaign_settings').find(({ key }) => key === 'homebrew')?.value;

function packOf(campaign: Campaign, id: string): PackRecord {
  const pack = campaign.homebrewPacks().find((pack) => pack.id === id);
  if (!pack) throw new Error('That homebrew is gone');
  return pack;
}

function changePacks(campaign: Campaign, change: (packs: Stored[]) => Stored[]): void {
  const stored = campaign.setting('homebrew');
  campaign.setSetting('homebrew', change(Array.isArray(stored) ? stored : []), '');
}

const changePack = (campaign: Campaign, id: string, change: (pack: Stored) => Stored): void =>
  changePacks(campaign, (packs) => packs.map((pack) => (pack?.id === id ? change(pack) : pack)));

/** The card keeps its place and its name. */
function overwriteCard(
  campaign: Campaign,
  write: Writer,
  card: Overwrite,
  source: { name: string; homebrew: string; file: string },
): void {
  const { entityId } = card;
  const { attributes } = campaign.entityRow(entityId);
  if ('item' in card) {
    const { summary, description } = card.item;
    write.update('entity', entityId, {
      attributes: { ...attributes, source, summary, description: plainRules(description) },
    });
    return;
  }
  const { statblock, description, abilities } = card.monster;
  write.update('entity', entityId, {
    attributes: {
      ...attributes,
      source,
      statblock,
      ...(description && { description: plainRules(description) }),
    },
  });
  campaign.replaceAbilities(
    write,
    entityId,
    abilities.map((ability) => ({ ...ability, ...BOOK_ABILITY })),
  );
}

/** What an ability from a book has more: nothing is written for a virtual tabletop. */
const BOOK_ABILITY = { macroText: '', showTokenAction: true, showMacroBar: false };
