import type { Campaign } from '@main/campaign';
import { compareNames } from '@shared/basics/byName';
import { isRecord } from '@shared/basics/isRecord';
import { type Block, Blocks } from '@shared/notes/blocks';
import type { MasterSection } from '@shared/notes/libraryRequests';
import { BOOKS_FOLDER, isWithin } from '@shared/notes/noteDocs';
import { textToBlocks } from '@shared/notes/plainText';
import { ASSET_URL_PREFIX } from '@shared/store/assets';
import { oneLower } from '../savedNotes';
import { searchedText, searchWords } from './searchedText';

const MASTER_NOTES = Symbol('master notes');

const SETTING = 'master_notes';

/** Every note in one long page. A section follows its note, or has a text of its own there. */
export const masterNoteOperations = {
  masterSections(this: Campaign): MasterSection[] {
    const copies = copiesOf(this);
    const section = (id: string, title: string, more?: Partial<MasterSection>): MasterSection => ({
      id,
      title,
      isLinked: !Object.hasOwn(copies, id),
      recap: '',
      picture: null,
      isBook: false,
      ...more,
    });
    const [between, ...logs] = this.logTexts();
    return [
      section('between', between!.title),
      ...logs
        .toReversed()
        .map(({ id, title, recap }) => section(`session:${id}`, title, { recap })),
      ...this.notesInPlay()
        .toSorted((a, b) => compareNames(a.title, b.title))
        .map(({ id, title, kind, file, folder }) =>
          section(`doc:${id}`, title, {
            picture: kind === 'picture' ? ASSET_URL_PREFIX + file : null,
            isBook: isWithin(folder, BOOKS_FOLDER),
          }),
        ),
    ];
  },

  /** What a section says: the master notes' own text, or that of its note. */
  async masterText(this: Campaign, id: string): Promise<Block[]> {
    const copies = copiesOf(this);
    return Object.hasOwn(copies, id) ? copies[id]! : noteOf(this, id);
  },

  /** The sections whose title or text has these words. */
  async findInMaster(this: Campaign, query: string): Promise<string[]> {
    const words = searchWords(query.replace(/\s+/g, ' '));
    const notes = await this.searchedNotes();
    const texts = new Map<string, string>();
    for (const { id, searched } of this.logTexts()) {
      texts.set(id ? `session:${id}` : 'between', searched.lower);
    }
    for (const { note, text } of notes) texts.set(`doc:${note.id}`, text?.lower ?? '');
    for (const [id, blocks] of Object.entries(copiesOf(this))) {
      texts.set(id, searchedText(blocks).lower);
    }
    return this.masterSections()
      .filter(
        ({ id, title, recap }) =>
          // What happened stands above a text of one's own, too.
          [title, recap.replace(/\s+/g, ' ')].some((told) => searchWords(told).includes(words)) ||
          texts.get(id)?.includes(words),
      )
      .map(({ id }) => id);
  },

  /** Unlinked, a section keeps what its note says now; linked again, it says what the note says. */
  async linkMasterSection(this: Campaign, id: string, linked: boolean): Promise<void> {
    const text = linked ? null : await this.masterText(id);
    const said = linked ? 'master follows the note again' : 'master keeps its own copy';
    setCopy(this, id, text, said);
  },

  saveMasterSection(this: Campaign, id: string, blocks: Block[]): void {
    const { title } = sectionRow(this, id);
    this.log.typed(`${title}: edited in the master notes`, () =>
      setCopy(this, id, blocks, 'edited in the master notes'),
    );
  },

  /** All of it as one text, each note under its title. Rule books would bury the rest. */
  async wholeMaster(this: Campaign): Promise<Block[]> {
    const blocks: Block[] = [];
    for (const { id, title, recap, isBook, isLinked, picture } of this.masterSections()) {
      if ((isBook && isLinked) || picture) continue;
      blocks.push({ kind: 'h1', runs: [{ text: title }] });
      if (recap) {
        blocks.push({ kind: 'h2', runs: [{ text: 'What happened' }] }, ...textToBlocks(recap));
      }
      blocks.push(...(await this.masterText(id).catch(() => [])).map(oneLower));
    }
    return blocks;
  },
};

function sectionRow(campaign: Campaign, id: string): MasterSection {
  const section = campaign.masterSections().find((section) => section.id === id);
  if (!section) throw new Error('That note is gone');
  return section;
}

async function noteOf(campaign: Campaign, id: string): Promise<Block[]> {
  const { picture } = sectionRow(campaign, id);
  if (picture) return [];
  const [kind, of = ''] = id.split(':');
  if (kind === 'doc') return campaign.noteText(of);
  const { text, blocks } = campaign.logText(kind === 'session' ? of : null);
  return blocks ?? textToBlocks(text);
}

/** By their ids, the sections with a text of their own. */
function copiesOf(campaign: Campaign): Record<string, Block[]> {
  const stored = campaign.setting(SETTING);
  return campaign.madeOf(MASTER_NOTES, [JSON.stringify(stored)], () =>
    Object.fromEntries(
      Object.entries(isRecord(stored) ? stored : {}).flatMap(([id, blocks]) => {
        const read = Blocks.safeParse(blocks);
        return read.success ? [[id, read.data]] : [];
      }),
    ),
  );
}

function setCopy(campaign: Campaign, id: string, blocks: Block[] | null, said: string): void {
  const { title } = sectionRow(campaign, id);
  const { [id]: _, ...others } = copiesOf(campaign);
  const copies = blocks ? { ...others, [id]: blocks } : others;
  campaign.setSetting(SETTING, copies, `${title}: ${said}`);
}
