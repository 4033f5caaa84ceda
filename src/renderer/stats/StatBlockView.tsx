import { RulesText } from '@renderer/reference/RulesText';
import { formatModifier } from '@shared/basics/numbers';
import { withCommas } from '@shared/basics/withCommas';
import type { AbilityView } from '@shared/cards/abilities';
import { crProficiency, xpForCr } from '@shared/stats/challengeRatings';
import { initiativeWords } from '@shared/stats/initiative';
import { ABILITY_GROUPS } from '@shared/stats/statBlocks';
import { ABILITY_KEYS, abilityModifier, type StatBlock } from '@shared/store/statBlock';
import type { ReactNode } from 'react';
import { signed } from './signed';

interface StatBlockViewProps {
  name: string;
  statBlock: StatBlock;
  abilities: readonly Pick<AbilityView, 'name' | 'kind' | 'description'>[];
  /** Stands beside the numbers where there is room. */
  picture?: ReactNode;
}

const LINES = [
  ['Saving throws', 'saves'],
  ['Skills', 'skills'],
  ['Vulnerable', 'vulnerabilities'],
  ['Resists', 'resistances'],
  ['Immune', 'immunities'],
  ['Condition immunities', 'conditionImmunities'],
  ['Senses', 'senses'],
  ['Languages', 'languages'],
] as const;

/** A creature's numbers, what it withstands and what it does, set like a page of a book. */
export function StatBlockView({ name, statBlock, abilities, picture }: StatBlockViewProps) {
  const { size, creatureType, alignment, speed, cr, traits } = statBlock;
  const kind = [size, creatureType].filter(Boolean).join(' ');
  const groups = ABILITY_GROUPS.map(({ label, kinds }) => ({
    label,
    entries: abilities.filter((ability) => kinds.includes(ability.kind)),
  }));
  return (
    <article className="statblock on-paper" aria-label={`Stat block of ${name}`}>
      <div className="sb-top">
        <div>
          <header className="sb-head">
            <h2>{name}</h2>
            <p>{[kind, alignment].filter(Boolean).join(', ')}</p>
          </header>
          <div className="sb-figs">
            <Figure label="AC" value={statBlock.ac} note={statBlock.acDetail} />
            <Figure label="HP" {...hitPoints(statBlock)} />
            <Figure label="CR" value={cr} note={cr && worth(cr)} />
            {speed.trim() && (
              <div>
                <span>Speed</span>
                <b className="is-text">
                  <RulesText>{speed}</RulesText>
                </b>
              </div>
            )}
          </div>
          <ul className="sb-scores">
            {ABILITY_KEYS.map((key) => (
              <li key={key}>
                <span>{key.toUpperCase()}</span>
                <b>{signed(abilityModifier(statBlock[key]))}</b>
                <i>{statBlock[key]}</i>
              </li>
            ))}
          </ul>
        </div>
        {picture}
      </div>
      <div className="sb-cols">
        <div>
          <Line label="Initiative" text={initiativeWords(statBlock)} />
          {LINES.map(([label, key]) => (
            <Line key={key} label={label} text={statBlock[key]} />
          ))}
          <Entries
            label="Traits"
            entries={traits.map(({ name, desc }) => ({ name, description: desc }))}
          />
        </div>
        <div>
          {groups.map((group) => (
            <Entries key={group.label} {...group} />
          ))}
        </div>
      </div>
    </article>
  );
}

function Figure({ label, value, note }: { label: string; value: string; note: string }) {
  return (
    <div>
      <span>{label}</span>
      <b>{value || '?'}</b>
      {note && <i>{note}</i>}
    </div>
  );
}

/** Many stat blocks hold the dice in the same text: "84 (13d8 + 26)". */
function hitPoints({ hp, hitDice }: StatBlock): { value: string; note: string } {
  const [, points, dice] = /^(\d+)\s*\((.+)\)$/.exec(hp) ?? [];
  return points && dice && !hitDice ? { value: points, note: dice } : { value: hp, note: hitDice };
}

/** "2,300 XP · PB +3" */
function worth(cr: string): string {
  const proficiency = crProficiency(cr);
  const xp = `${withCommas(xpForCr(cr))} XP`;
  return proficiency === null ? xp : `${xp} · PB ${formatModifier(proficiency)}`;
}

function Line({ label, text }: { label: string; text: string }) {
  if (!text.trim()) return null;
  return (
    <p className="sb-line">
      <b>{label}</b> <RulesText>{text}</RulesText>
    </p>
  );
}

interface EntriesProps {
  label: string;
  entries: readonly { name: string; description: string }[];
}

function Entries({ label, entries }: EntriesProps) {
  if (entries.length === 0) return null;
  return (
    <>
      <h3>{label}</h3>
      {entries.map(({ name, description }, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two entries may have the same name
        <p key={at} className="sb-entry">
          <b>{name}.</b> <RulesText>{description}</RulesText>
        </p>
      ))}
    </>
  );
}
