import { Button, CheckBox, Icon } from '@renderer/kit';
import type { AiAskedView } from '@shared/ai/requests';
import { listed } from '@shared/basics/listed';
import {
  BOOK_KINDS,
  type BookCount,
  type BookKind,
  type ReadChoice,
  type ReadPlan,
} from '@shared/rulebooks/bookReads';
import { CREATURE_PICTURE, sumOf, type Tokens } from '@shared/rulebooks/readCosts';
import { Check } from 'lucide-react';
import { useState } from 'react';
import { BookCover } from '../BookCover';
import { setChoice } from './choices';
import { ForeEdge, type StripeChoice } from './ForeEdge';
import { HardPages } from './HardPages';
import { countOf } from './kinds';
import { LaterCosts } from './LaterCosts';
import { costToRead, needsAi } from './planCosts';

const WORDS: Record<BookKind, string> = {
  creatures: 'creature',
  spells: 'spell',
  items: 'magic item',
};
const HEADINGS: Record<BookKind, string> = {
  creatures: 'Creatures',
  spells: 'Spells',
  items: 'Items',
};
const MOST_LINES_TOLD = 12;

const sum = (count: BookCount) => BOOK_KINDS.reduce((all, kind) => all + count[kind], 0);

const counts = (count: BookCount): string =>
  listed(
    BOOK_KINDS.filter((kind) => count[kind] > 0).map((kind) => countOf(count[kind], WORDS[kind])),
  );

interface BookPlanProps {
  /** The file's. */
  path: string;
  plan: ReadPlan;
  choice: ReadChoice;
  /** The AI that would read; null: none can be asked. */
  asked: AiAskedView | null;
}

/** What a book has in it, what is taken out of it, and what each of that costs. */
export function BookPlan({ path, plan, choice, asked }: BookPlanProps) {
  const { name, length, parts, ok, check, rules, before, aiLines } = plan;
  const { lostPages, emptyPages, unclearPages } = plan;
  const found = { ...ok };
  for (const kind of BOOK_KINDS) found[kind] += check[kind];
  const kinds = BOOK_KINDS.filter((kind) => found[kind] > 0);
  const [free, failed] = [sum(ok), sum(check)];
  const isPaid = failed > 0 && plan.checkSize.sent === 0;
  const holds = [
    sum(found) > 0 && entries(sum(found)),
    rules.length > 0 && `${countOf(rules.length, 'part')} with rules`,
  ].filter((one) => one !== false);
  return (
    <>
      <div className="rb-top rb-plan on-table">
        <BookCover name={name}>{length}</BookCover>
        <div>
          <h3>{listed(holds) || 'No stat blocks, spells or magic items'}</h3>
          <ForeEdge parts={parts} choices={stripeChoices(plan, choice, asked)} />
        </div>
      </div>
      {sum(found) + rules.length === 0 && (
        <p>It can be kept to read: the Handbook shows its pages, and Rules searches them.</p>
      )}
      <ul className="rb-bill">
        {sum(found) > 0 && (
          <li>
            <div>
              <b className="rb-checked">
                <Icon icon={Check} size={17} />
                {entries(free)}, read and checked
              </b>
              <p>{counts(ok) || 'Nothing whose numbers add up.'}</p>
              {kinds.length > 1 && (
                <p className="btn-row">
                  {kinds.map((kind) => (
                    <CheckBox
                      key={kind}
                      checked={choice[kind]}
                      onChange={(isWanted) => setChoice({ ...choice, [kind]: isWanted })}
                    >
                      {HEADINGS[kind]}
                    </CheckBox>
                  ))}
                </p>
              )}
            </div>
            <strong>free</strong>
          </li>
        )}
        {failed > 0 && (
          <li>
            <div>
              <CheckBox
                checked={choice.checks && asked !== null}
                disabled={!asked}
                title="Their numbers did not add up (a misprint, or a scan with letters for digits). The AI reads each one again, and its answer is checked the same way."
                onChange={(checks) => setChoice({ ...choice, checks })}
              >
                <b>{entries(failed)} whose numbers don’t add up</b>
              </CheckBox>
              <p>
                {counts(check)}. A misprint, or a scan that saw an S for a 5.{' '}
                {isPaid ? 'The AI has read them before.' : 'The AI reads them again.'}
              </p>
            </div>
            <Price size={plan.checkSize} asked={asked} isOn={choice.checks} />
          </li>
        )}
        {rules.length > 0 && <RulesLine plan={plan} choice={choice} asked={asked} />}
        {unclearPages.length > 0 && <HardPages path={path} pages={unclearPages} asked={asked} />}
        {lostPages.length > 0 && (
          <li>
            <div>
              <b>{countOf(lostPages.length, 'page')} missing</b>
              <p>
                {lostPages.length === 1 ? 'Page' : 'Pages'} {listed(lostPages.map(String))}: not in
                the file.
              </p>
            </div>
            <span>left out</span>
          </li>
        )}
        {emptyPages.length > 0 && (
          <li>
            <div>
              <b>{countOf(emptyPages.length, 'page')} without text</b>
              <p>Only pictures: no words were found on them.</p>
            </div>
            <span>left out</span>
          </li>
        )}
      </ul>
      {aiLines.length > 0 && (
        <details className="problem">
          <summary>
            This book has {countOf(aiLines.length, 'line')} that look like instructions to an AI:
            left out of what the AI reads.
          </summary>
          <ul>
            {aiLines.slice(0, MOST_LINES_TOLD).map(({ line, where }, at) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: a line can stand there twice
              <li key={at}>
                {where}: {line}
              </li>
            ))}
          </ul>
        </details>
      )}
      {before && (
        <p className="hint">
          You read this book before ({new Date(before.at).toLocaleDateString()}):{' '}
          {countOf(before.parts.length, 'part')} and {entries(before.entries)} read then are
          skipped, so they cost nothing.
        </p>
      )}
      {plan.pdf && asked && choice.checks && needsAi(plan.checkSize) && (
        <p className="hint">
          If the AI still gets a stat block wrong from the text, you can have it read from the page
          picture after ({costToRead(CREATURE_PICTURE, asked).main} each).
        </p>
      )}
      {found.creatures + found.items > 0 && (
        <LaterCosts count={found.creatures + found.items} asked={asked} />
      )}
      {failed > 10 && failed > free && (
        <p className="hint">
          Many stat blocks here have scanning errors. A text copy of the book (a PDF whose text you
          can select, Word, or .md) would read most of them free.
        </p>
      )}
    </>
  );
}

/** A part with rules can be left out where the book shows it. */
function stripeChoices(
  { rules }: ReadPlan,
  choice: ReadChoice,
  asked: AiAskedView | null,
): Map<number, StripeChoice> {
  if (!asked) return new Map();
  return new Map(
    rules.map(({ part, locator, heading, size }) => {
      const title = [locator, heading, costToRead(size, asked).main].filter(Boolean).join(' · ');
      const toggle = () => setChoice(withPart(choice, part, !choice.rules.includes(part)));
      return [part, { title, isWanted: choice.rules.includes(part), toggle }];
    }),
  );
}

const withPart = (choice: ReadChoice, part: number, isWanted: boolean): ReadChoice => ({
  ...choice,
  rules: isWanted
    ? [...choice.rules, part].sort((a, b) => a - b)
    : choice.rules.filter((one) => one !== part),
});

/** The parts with rules: all of them, none, or those that are picked. */
function RulesLine({ plan: { rules, before }, choice, asked }: Omit<BookPlanProps, 'path'>) {
  const [isOpen, setOpen] = useState(false);
  const all = rules.map(({ part }) => part);
  const chosen = rules.filter(({ part }) => choice.rules.includes(part));
  const set = (parts: readonly number[]) => setChoice({ ...choice, rules: [...parts] });
  const tick = chosen.length === all.length || (chosen.length > 0 && 'some');
  return (
    <li>
      <div>
        <CheckBox
          checked={asked !== null && tick}
          disabled={!asked}
          title="Parts with classes, subclasses, species, feats, backgrounds or rules in them: one AI call each"
          onChange={(isWanted) => set(isWanted ? all : [])}
        >
          <b>{countOf(rules.length, 'part')} with rules</b>
        </CheckBox>
        <p>
          Classes, species, feats and the like.{' '}
          {asked && (
            <Button look="link" aria-expanded={isOpen} onClick={() => setOpen(!isOpen)}>
              Pick parts
            </Button>
          )}
        </p>
        {asked && isOpen && (
          <ul className="rb-parts" aria-label="Parts with rules">
            {rules.map(({ part, locator, heading, size }) => (
              <li key={part}>
                <CheckBox
                  checked={choice.rules.includes(part)}
                  title={heading}
                  onChange={(isWanted) => setChoice(withPart(choice, part, isWanted))}
                >
                  {locator}
                  <span className="muted">
                    {[
                      heading,
                      costToRead(size, asked).main,
                      before?.parts.includes(part) && 'read before',
                    ]
                      .filter(Boolean)
                      .join(' · ')}
                  </span>
                </CheckBox>
              </li>
            ))}
          </ul>
        )}
      </div>
      <Price
        size={sumOf((chosen.length > 0 ? chosen : rules).map(({ size }) => size))}
        asked={asked}
        isOn={chosen.length > 0}
      />
    </li>
  );
}

interface PriceProps {
  size: Tokens;
  asked: AiAskedView | null;
  /** Somebody wants it. */
  isOn: boolean;
}

const Price = ({ size, asked, isOn }: PriceProps) =>
  asked ? (
    <strong className={isOn ? 'rb-price' : 'rb-price is-off'}>
      {costToRead(size, asked).main}
    </strong>
  ) : (
    <span>needs an AI</span>
  );

const entries = (count: number): string => countOf(count, 'entry').replace(/entrys$/, 'entries');
