import { TipMark } from '@renderer/reference/SpellAdvice';
import { refPlace } from '@shared/reference/bookRef';
import { schoolColour } from '@shared/reference/schools';
import type { SrdItem, SrdSpell } from '@shared/rulebooks/srd';
import type { CSSProperties } from 'react';
import type { Entry } from './entries';

/** What stands beside an entry's name. */
export function EntryLine({ entry }: { entry: Entry }) {
  switch (entry.kind) {
    case 'rule': {
      const { source, ref } = entry.of;
      const facts = [source, ref && `In ${ref.book}`].filter(Boolean);
      return facts.length > 0 && <span>{facts.join(' · ')}</span>;
    }
    case 'spell':
      return (
        <>
          <TipMark name={entry.name} />
          <SpellLine spell={entry.of} />
        </>
      );
    case 'item':
      return <span>{itemFacts(entry.of)}</span>;
    case 'creature': {
      const { size, type, cr, book, bare } = entry.of;
      const kind = [size, type].filter(Boolean).join(' ');
      const facts = [kind, cr && `CR ${cr}`, book, bare && 'no stat block'];
      return <span>{facts.filter(Boolean).join(' • ')}</span>;
    }
    case 'ref': {
      const { kind, rarity, book } = entry.of;
      const facts = kind === 'item' ? [rarity ? capitals(rarity) : 'Magic Item', book] : [book];
      return (
        <>
          {kind === 'spell' && <TipMark name={entry.name} />}
          <span title={refPlace(entry.of)}>{facts.join(' • ')}</span>
        </>
      );
    }
  }
}

function SpellLine({ spell }: { spell: SrdSpell }) {
  const { concentration, ritual, school, source } = spell;
  return (
    <>
      {concentration && <em title="Concentration">C</em>}
      {ritual && <em title="Ritual">R</em>}
      <span>
        {source && `${source} · `}
        <i className="school" style={{ '--sc': schoolColour(school) } as CSSProperties} />
        {school}
      </span>
    </>
  );
}

const capitals = (words: string) => words.replace(/(^|\s)\S/g, (first) => first.toUpperCase());

const itemFacts = ({ rarity, category, attunement, cost, book }: SrdItem) =>
  [
    capitals(rarity === 'Varies' ? 'Rarity varies' : rarity),
    category,
    attunement && 'Attunement',
    cost && priceOf(cost),
    book,
  ]
    .filter(Boolean)
    .join(' • ');

/** "25 gp", "5 sp", "2 cp" */
function priceOf(gp: number): string {
  if (gp >= 1) return `${gp.toLocaleString('en')} gp`;
  return gp >= 0.1 ? `${Math.round(gp * 10)} sp` : `${Math.round(gp * 100)} cp`;
}
