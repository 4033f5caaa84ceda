import { Button, type MenuItem, useMenu } from '@renderer/kit';
import { copy } from '@renderer/store/clipboard';
import { isRecording } from '@renderer/store/isRecording';
import { act, query, say, useWindow } from '@renderer/store/useWindow';
import { upperFirst } from '@shared/basics/upperFirst';
import { TYPE_LABELS } from '@shared/cards/typeLooks';
import type { EncounterView } from '@shared/combat/encounters';
import { creaturesIn, type ExplainData } from '@shared/combat/rollTables/explainRoll';
import { resultText, type TableNode } from '@shared/combat/rollTables/roll';
import { copyRoll, resultTitle, roll20ChatText } from '@shared/combat/rollTables/rollCopies';
import { ENTITY_TYPES, type EntityType } from '@shared/store/cardTypes';
import { useState } from 'react';
import { openRulesEntry } from './openRulesEntry';
import type { Rolls } from './useRolls';

interface RollActionsProps {
  rolls: Rolls;
  result: TableNode;
  data: ExplainData;
}

/** What can be done with a result: kept as a card, in the log or an encounter, or copied. */
export function RollActions({ rolls, result, data }: RollActionsProps) {
  const { table, placed } = rolls;
  const { showOnBoard } = useWindow.getState();
  const creatures = creaturesIn(table, result, data);
  const [encounters, setEncounters] = useState<readonly EncounterView[]>([]);
  const adding = useMenu('Add', () => [
    { label: 'Add to board', items: boardItems(rolls, result, data) },
    logItem(table.name, result),
    {
      label: 'Add to session prep',
      hint: 'Adds it to the notes of the next session’s prep',
      onClick: () => void addToPrep(copyRoll(table, result, data).plain),
    },
    {
      label: 'Add to encounter',
      items: [
        ...encounters.map((encounter) => ({
          label: encounter.name,
          onClick: () => void addToEncounter({ rolls, result, data }, encounter),
        })),
        { label: 'New encounter…', onClick: () => void addToEncounter({ rolls, result, data }) },
      ],
    },
  ]);
  const openAdding = async () => {
    adding.button.onClick();
    const view = await query('encounters:view');
    if (view) setEncounters(view.encounters.slice(0, MOST_ENCOUNTERS));
  };
  const blocks = useMenu('Stat blocks', () =>
    creatures.map(({ name, key }) => ({
      label: name,
      disabled: !key,
      onClick: () => showStatBlock(key),
    })),
  );
  const copying = useMenu('Copy', () => [
    {
      label: 'Copy',
      hint: 'With its layout for a document or email; plain lines anywhere else',
      onClick: () => void copyWithLayout(copyRoll(table, result, data)),
    },
    {
      label: 'Copy for Roll20',
      hint: 'A message for Roll20’s chat, whispered to the GM',
      onClick: () =>
        copy({ text: roll20ChatText(table, result, data) }).then(
          () => say('Copied for Roll20: paste it in the chat'),
          () => say('Could not copy', true),
        ),
    },
  ]);
  const [only] = creatures;
  return (
    <>
      <Button {...adding.button} onClick={() => void openAdding()}>
        Add ▾
      </Button>
      {adding.menu}
      {creatures.length === 1 && only && (
        <Button
          title={`${only.name}’s stat block`}
          disabled={!only.key}
          onClick={() => showStatBlock(only.key)}
        >
          Stat block
        </Button>
      )}
      {creatures.length > 1 && <Button {...blocks.button}>Stat blocks ▾</Button>}
      {blocks.menu}
      {placed && (
        <Button
          title="The board, zoomed in on the new card"
          onClick={() => void showOnBoard(placed.id)}
        >
          View on board
        </Button>
      )}
      <Button {...copying.button}>Copy ▾</Button>
      {copying.menu}
    </>
  );
}

const showStatBlock = (key: string | undefined) => key && openRulesEntry({ kind: 'creature', key });

const MOST_ENCOUNTERS = 30;

/** What a card, a log or an encounter can hold of it. */
const CARD_TEXT = 5000;
const NOTES = 5000;

function boardItems(rolls: Rolls, result: TableNode, data: ExplainData): MenuItem[] {
  const types = ENTITY_TYPES.filter((type) => type !== 'ENCOUNTER' && type !== 'PC');
  return types.map((type) => ({
    label: TYPE_LABELS[type],
    checked: type === rolls.table.card,
    onClick: async () => {
      const name = resultTitle(result);
      const text = copyRoll(rolls.table, result, data).plain.slice(0, CARD_TEXT);
      const id = await act('generator:toBoard', { type, name, text });
      if (!id) return;
      rolls.placedAs({ id, name });
      say(`Added to the board as ${withArticle(type)} card: ${name}.`);
    },
  }));
}

function withArticle(type: EntityType): string {
  const label = TYPE_LABELS[type];
  return `${type === 'NPC' || /^[AEIOU]/.test(label) ? 'an' : 'a'} ${label}`;
}

function logItem(tableName: string, result: TableNode): MenuItem {
  const isRunning = isRecording(useWindow.getState());
  return {
    label: 'Add to log',
    disabled: !isRunning,
    hint: isRunning ? 'Adds it to the running session’s log' : 'Start the session log first',
    onClick: async () => {
      // Which of several tables it was, as "(CR 0–4)", is nothing for the players' recap.
      const what = tableName.replace(/ \([^)]*\)$/, '');
      const text = `${what}: ${upperFirst(resultText(result))}`.slice(0, CARD_TEXT);
      const line = await act('log:add', { kind: 'note', text });
      if (line) say('Added to the session log.');
    },
  };
}

/** What the notes of a prep sheet can hold. */
const PREP_NOTES = 10_000;

/** Onto the sheet that is being played, else onto the next new one. */
async function addToPrep(added: string): Promise<void> {
  const sheets = await query('prep:sheets');
  if (!sheets) return;
  const number = sheets.openNumber ?? sheets.nextNumber;
  const id = await act('prep:create', { number });
  const sheet = id && (await query('prep:view', { number }));
  if (!sheet) return;
  const text = [sheet.notes, added].filter(Boolean).join('\n\n');
  const notes = text.slice(0, PREP_NOTES).trimEnd();
  if (notes === sheet.notes) return say(`The notes of Session ${number} prep are full`, true);
  if ((await act('prep:update', { id, patch: { notes } })) === undefined) return;
  const cut = text.length > PREP_NOTES ? ' Its notes are full: the end was left out.' : '';
  say(`Added to Session ${number} prep.${cut}`);
}

async function addToEncounter(
  { rolls, result, data }: RollActionsProps,
  encounter?: EncounterView,
): Promise<void> {
  const name = encounter?.name ?? resultTitle(result);
  const id = encounter?.id ?? (await act('encounter:create', { name }));
  if (!id) return;
  const added = copyRoll(rolls.table, result, data).plain;
  const text = [encounter?.notes, added].filter(Boolean).join('\n\n');
  const notes = text.slice(0, NOTES);
  if (notes === encounter?.notes) return say(`The notes of ${name} are full`, true);
  if ((await act('encounter:update', { id, patch: { notes } })) === undefined) return;

  const known = creaturesIn(rolls.table, result, data).filter(({ key }) => key);
  const groups = known.map(({ key }) => ({ key: key!, count: 1 }));
  const isAdded =
    groups.length === 0 ||
    (await act('encounter:addSrd', { encounterId: id, groups })) !== undefined;
  if (!isAdded) return;
  const blocks =
    groups.length > 1 ? 'their stat blocks' : `the ${known[0]?.name.toLowerCase()}’s stat block`;
  const cut = text.length > NOTES ? ' Its notes are full: the end was left out.' : '';
  if (!encounter) say(`Made the encounter ${name} from it.${cut}`);
  else say(`Added to ${name}${groups.length ? `, with ${blocks}` : ''}.${cut}`);
}

async function copyWithLayout({ plain, html }: { plain: string; html: string }): Promise<void> {
  try {
    await copy({ text: plain, html });
    say('Copied with its layout');
  } catch {
    await copy({ text: plain }).then(
      () => say('Copied'),
      () => say('Could not copy: select the text instead', true),
    );
  }
}
