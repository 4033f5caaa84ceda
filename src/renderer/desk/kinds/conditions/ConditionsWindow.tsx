import { bringIntoView } from '@renderer/desk/reference/bringIntoView';
import { SeekField } from '@renderer/desk/reference/SeekField';
import { type Find, useLookup } from '@renderer/desk/reference/useLookup';
import { useListed } from '@renderer/desk/reference/useShelf';
import { arriveAt } from '@renderer/kit/focus';
import { RulesText } from '@renderer/reference/RulesText';
import { ConditionIcon } from '@renderer/stats/conditions/ConditionIcon';
import { findRules } from '@shared/reference/ruleSearch';
import { sayingsOf } from '@shared/reference/sayings';
import { CONDITION_RULES } from '@shared/reference/texts/conditions';
import { TERM_CHIPS } from '@shared/reference/texts/terms';
import { useEffect, useLayoutEffect, useRef } from 'react';

const ALL = CONDITION_RULES.map((condition) => ({
  ...condition,
  key: condition.name,
  also: sayingsOf(`conditions/${condition.name}`),
  text: condition.rules.map((rule) => rule.join(' ')).join('\n'),
}));

/** With so much of a condition in sight, the others stay in sight, too. */
const FIRST_LINES_PX = 90;

/** The fifteen conditions keep their places; a search pales the others. */
export function ConditionsWindow({ find }: { find: Find | null }) {
  const lookup = useLookup(find);
  const found = findRules(ALL, lookup.search).all;
  useListed(lookup, found);
  const openKey = lookup.openKey(found, ALL);
  const open = ALL.find(({ key }) => key === openKey);
  const page = useRef<HTMLElement>(null);
  // In a low window it would open out of sight, below the others.
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each that is opened
  useLayoutEffect(() => {
    if (page.current) bringIntoView(page.current, FIRST_LINES_PX);
  }, [openKey]);
  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each time one is asked for
  useEffect(() => {
    if (page.current) arriveAt(page.current);
  }, [openKey, lookup.wantedAt]);
  return (
    <>
      <SeekField
        label="Search conditions"
        placeholder="Search conditions: name or words in the rules"
        lookup={lookup}
      />
      <ul className="cond-grid" aria-label="Conditions">
        {ALL.map((condition) => (
          <li key={condition.name}>
            <button
              type="button"
              aria-expanded={condition === open}
              className={found.includes(condition) ? undefined : 'is-pale'}
              title={condition.rules.map(([heading]) => heading).join(' · ')}
              onClick={() => lookup.open(condition === open ? null : condition.name)}
            >
              <ConditionIcon name={condition.name} />
              {condition.name}
              <small aria-hidden="true">{TERM_CHIPS.get(condition.name)?.text}</small>
            </button>
          </li>
        ))}
      </ul>
      {found.length === 0 && <p className="hint count-line">No condition says that.</p>}
      {open && (
        <article ref={page} className="read-slip lit-page" aria-label={open.name}>
          <h3>{open.name}</h3>
          {open.rules.map(([heading, text]) => (
            <p key={heading}>
              <b className="in">{heading}.</b> <RulesText self={open.name}>{text}</RulesText>
            </p>
          ))}
        </article>
      )}
      <p className="hint count-line">SRD 5.2 rules glossary</p>
    </>
  );
}
