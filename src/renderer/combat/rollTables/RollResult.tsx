import { Button, IconButton, useMenu, WordButton } from '@renderer/kit';
import { upperFirst } from '@shared/basics/upperFirst';
import {
  type ExplainData,
  type Explanation,
  explainRoll,
} from '@shared/combat/rollTables/explainRoll';
import { findTable } from '@shared/combat/rollTables/findTable';
import { type RollNode, resultText, type TableNode } from '@shared/combat/rollTables/roll';
import { parsePuzzle, type RollPuzzle } from '@shared/combat/rollTables/rollPuzzle';
import type { RollTable } from '@shared/combat/rollTables/rollTable';
import { X } from 'lucide-react';
import { Fragment, useEffect, useRef } from 'react';
import { openRulesEntry } from './openRulesEntry';
import { RollActions } from './RollActions';
import type { Rolls } from './useRolls';

interface RollResultProps {
  rolls: Rolls;
  result: TableNode;
  own: readonly RollTable[];
  data: ExplainData;
}

/** The place for a roll is there before the first one: a screen reader then reads that, too. */
export function RollResult({
  result,
  ...props
}: Omit<RollResultProps, 'result'> & { result: TableNode | null }) {
  const place = useRef<HTMLDivElement>(null);
  // Whoever rolls again from further down sees what falls.
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each throw
  useEffect(() => {
    if (result) place.current!.scrollIntoView({ block: 'nearest' });
  }, [props.rolls.rolledAt]);
  return (
    <div className="rolled">
      <div ref={place} role="status">
        {result && <Rolled {...props} result={result} />}
      </div>
      {result && <ResultButtons {...props} result={result} />}
    </div>
  );
}

function Rolled({ rolls, result, own, data }: RollResultProps) {
  const puzzle = parsePuzzle(result);
  return (
    <>
      {puzzle ? (
        <Puzzle {...puzzle} />
      ) : (
        <p className={resultText(result).length > 160 ? 'is-long' : undefined}>
          <Parts node={result} own={own} isFirst onReroll={(part) => rolls.reroll(part)} />
          {result.traits?.map(({ key, node }) => (
            <Fragment key={key}>
              {' '}
              <span className="rolled-trait">
                <Parts node={node} own={own} isFirst onReroll={(part) => rolls.reroll(part, key)} />
                <IconButton
                  icon={X}
                  label="Take this trait out"
                  onClick={() => rolls.removeTrait(key)}
                />
              </span>
            </Fragment>
          ))}
        </p>
      )}
      {explainRoll(rolls.table, result, data).map((explained) => (
        <Explained key={explained.name} {...explained} />
      ))}
    </>
  );
}

function ResultButtons({ rolls, result, data }: RollResultProps) {
  const hasParts = result.segs.some((seg) => typeof seg !== 'string');
  return (
    <div className="btn-row">
      <RollActions rolls={rolls} result={result} data={data} />
      <AddTrait rolls={rolls} result={result} />
      {rolls.canUndo && (
        <Button title="Back to how it was before the last change" onClick={rolls.undo}>
          ↶ Undo
        </Button>
      )}
      {hasParts && !result.traits && !parsePuzzle(result) && (
        <span className="hint">Click an underlined word to roll only that again.</span>
      )}
    </div>
  );
}

/** What the rules say of a thing in short; a click opens all of it. */
function Explained({ name, sub, text, entry }: Explanation) {
  const told = (
    <>
      <b>{name}</b> {sub && <i>{sub}</i>} {text}
    </>
  );
  return (
    <p className="explained">
      {entry ? (
        <WordButton
          className="opens-entry"
          title="Read all of it"
          onClick={() => openRulesEntry(entry)}
        >
          {told}
        </WordButton>
      ) : (
        told
      )}
    </p>
  );
}

interface PartsProps {
  node: TableNode;
  own: readonly RollTable[];
  /** It begins a sentence. */
  isFirst?: boolean;
  onReroll: (part: RollNode) => void;
}

/** The text, with what was rolled in it as buttons. */
function Parts({ node, own, isFirst, onReroll }: PartsProps) {
  const first = node.segs.findIndex((seg) => seg !== '');
  return node.segs.map((seg, at) => {
    const text = typeof seg === 'string' ? seg : resultText(seg);
    const shown = isFirst && at === first ? upperFirst(text) : text;
    // biome-ignore-start lint/suspicious/noArrayIndexKey: the parts of a template keep their places
    if (typeof seg === 'string') return <Fragment key={at}>{shown}</Fragment>;
    return (
      <WordButton
        key={at}
        className="again"
        title={`Roll ${whatIs(seg, own)} again`}
        onClick={() => onReroll(seg)}
      >
        {shown}
      </WordButton>
    );
    // biome-ignore-end lint/suspicious/noArrayIndexKey: see above
  });
}

function whatIs(part: RollNode, own: readonly RollTable[]): string {
  if ('dice' in part) return part.dice.replace('*', '×');
  if ('pick' in part) return 'the pick';
  return findTable(part.id, own)?.name ?? 'this';
}

function Puzzle({ name, read, dm, groups }: RollPuzzle) {
  return (
    <div className="rolled-puzzle">
      <h2>{name}</h2>
      <blockquote>{read}</blockquote>
      <p>
        <b>For the DM.</b> {dm}
      </p>
      <dl>
        {groups.map(({ skill, lines }) => (
          <div key={skill}>
            <dt>{skill}</dt>
            {lines.map(([dc, text]) => (
              <dd key={dc}>
                <b>DC {dc}</b> {text}
              </dd>
            ))}
          </div>
        ))}
      </dl>
    </div>
  );
}

function AddTrait({ rolls, result }: Pick<RollResultProps, 'rolls' | 'result'>) {
  const missing = (rolls.table.traits ?? []).filter(
    ([key]) => !result.traits?.some((trait) => trait.key === key),
  );
  const { button, menu } = useMenu('Add trait', () =>
    missing.map(([key, label]) => ({ label, onClick: () => rolls.addTrait(key) })),
  );
  if (missing.length === 0) return null;
  return (
    <>
      <Button {...button} title="Roll one more trait">
        Add trait ▾
      </Button>
      {menu}
    </>
  );
}
