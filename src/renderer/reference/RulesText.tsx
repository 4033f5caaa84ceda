import { useRulesList } from '@renderer/store/rulesLists';
import { useUnits } from '@renderer/store/useWindow';
import { metricText } from '@shared/basics/units';
import type { PhraseFinder } from '@shared/notes/phraseFinder';
import type { RulesTerm } from '@shared/reference/rulesTerms';
import { Fragment, type ReactNode } from 'react';
import { TermTip } from './TermTip';
import { termFinder } from './termFinder';

/** "**words**", a bonus to hit, a DC, damage: what the eye looks for while the dice roll. */
const BOLD =
  /(\*\*.+?\*\*|(?<=Attack Roll:\s*)[+\-−]\d+|[+\-−]\d+(?= to hit)|DC \d+|\d+ \(\d+d\d+[^)]*\))/;

interface RulesTextProps {
  children: string;
  /** What the text is about: that word says nothing new in it. */
  self?: string;
}

/** A text of the rules, in the campaign's units. Conditions, rules and spells in it say what they mean. */
export function RulesText({ children: text, self }: RulesTextProps) {
  const { list: terms } = useRulesList(termFinder);
  // The bold words that a paragraph begins with set it off well enough.
  const told = metricText(text, useUnits()).replaceAll(/\n{2,}/g, '\n');
  const parts = told.split(BOLD);
  return parts.map((part, at) => {
    const plain = part.replaceAll('*', '');
    // biome-ignore lint/suspicious/noArrayIndexKey: a part has nothing but its place
    if (at % 2 === 1) return <strong key={at}>{plain}</strong>;
    // biome-ignore lint/suspicious/noArrayIndexKey: as above
    return <Fragment key={at}>{terms ? withTips(plain, terms, self) : plain}</Fragment>;
  });
}

function withTips(text: string, terms: PhraseFinder<RulesTerm>, self: string | undefined) {
  const found = terms.find(text).filter(({ phrase }) => phrase.title !== self);
  if (found.length === 0) return text;
  const parts: ReactNode[] = [];
  let told = 0;
  for (const { from, to, phrase } of found) {
    parts.push(text.slice(told, from));
    parts.push(<TermTip key={from} word={text.slice(from, to)} term={phrase} />);
    told = to;
  }
  parts.push(text.slice(told));
  return parts;
}
