import { useUnits } from '@renderer/store/useWindow';
import { metricText } from '@shared/basics/units';
import { upperFirst } from '@shared/basics/upperFirst';
import type { SrdSpell } from '@shared/rulebooks/srd';
import { castingTime } from '@shared/stats/attacks';
import { RulesPage } from './RulesPage';
import { RulesText } from './RulesText';

/** How a spell is cast and what it does. */
export function SpellBody({ spell }: { spell: SrdSpell }) {
  const units = useUnits();
  const { name, time, trigger, range, duration, concentration, ritual } = spell;
  const { components, material, classes, desc, higher } = spell;
  const facts = [
    { term: 'Casting time', value: upperFirst(castingTime(time)) + (ritual ? ' or ritual' : '') },
    { term: 'Range', value: upperFirst(metricText(range, units)) },
    {
      term: 'Duration',
      value: concentration ? `Concentration, ${duration}` : upperFirst(duration),
    },
  ].filter(({ value }) => value);
  const needs = [components, material && `(${material})`].filter(Boolean).join(' ');
  return (
    <>
      <dl className="spell-facts">
        {facts.map(({ term, value }) => (
          <div key={term}>
            <dt>{term}</dt>
            <dd>{value}</dd>
          </div>
        ))}
      </dl>
      {trigger && (
        <p>
          <b className="in">Cast it</b> <RulesText self={name}>{trigger}</RulesText>
        </p>
      )}
      <RulesPage text={desc} self={name} />
      {higher && <HigherLevel spell={spell} />}
      <p className="hint">{[needs, classes.join(', ')].filter(Boolean).join(' · ')}</p>
    </>
  );
}

/** What more it does from a bigger slot, or as its caster grows. */
export function HigherLevel({ spell: { name, level, higher } }: { spell: SrdSpell }) {
  return (
    <p>
      <b className="in">{level > 0 ? 'Using a higher-level spell slot.' : 'Cantrip upgrade.'}</b>{' '}
      <RulesText self={name}>{higher}</RulesText>
    </p>
  );
}
