import { useUnits } from '@renderer/store/useBoard';
import type { AbilityView } from '@shared/cards/abilities';
import { crProficiency, xpForCr } from '@shared/stats/challengeRatings';
import { ABILITY_GROUPS } from '@shared/stats/statBlocks';
import { metricText } from '@shared/stats/units';
import { formatModifier } from '@shared/store/numbers';
import { ABILITY_KEYS, abilityModifier, type StatBlock } from '@shared/store/statBlock';

interface StatBlockViewProps {
  name: string;
  statBlock: StatBlock;
  abilities: readonly Pick<AbilityView, 'name' | 'kind' | 'description'>[];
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

/** A creature's numbers and what it can do, set like a page of a book. */
export function StatBlockView({ name, statBlock, abilities }: StatBlockViewProps) {
  const { size, creatureType, alignment, speed, cr, traits } = statBlock;
  const kind = [size, creatureType].filter(Boolean).join(' ');
  const groups = ABILITY_GROUPS.map(({ label, kinds }) => ({
    label,
    entries: abilities.filter((ability) => kinds.includes(ability.kind)),
  }));
  return (
    <article className="statblock on-paper" aria-label={`Stat block of ${name}`}>
      <header className="sb-head">
        <h2>{name}</h2>
        <p>{[kind, alignment].filter(Boolean).join(', ')}</p>
      </header>
      <div className="sb-figs">
        <Figure label="AC" value={statBlock.ac} note={statBlock.acDetail} />
        <Figure label="HP" {...hitPoints(statBlock)} />
        <Figure label="CR" value={cr} note={cr && worth(cr)} />
      </div>
      <div className="sb-cols">
        <Line label="Speed" text={speed} />
        <Scores statBlock={statBlock} />
        {LINES.map(([label, key]) => (
          <Line key={key} label={label} text={statBlock[key]} />
        ))}
        <Entries
          label="Traits"
          entries={traits.map(({ name, desc }) => ({ name, description: desc }))}
        />
        {groups.map((group) => (
          <Entries key={group.label} {...group} />
        ))}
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
  const xp = `${xpForCr(cr).toLocaleString('en')} XP`;
  return proficiency === null ? xp : `${xp} · PB ${formatModifier(proficiency)}`;
}

function Line({ label, text }: { label: string; text: string }) {
  const units = useUnits();
  if (!text.trim()) return null;
  return (
    <p className="sb-line">
      <b>{label}</b> {metricText(text, units)}
    </p>
  );
}

function Scores({ statBlock }: { statBlock: StatBlock }) {
  return (
    <table className="sb-ab">
      <thead>
        <tr>
          {ABILITY_KEYS.map((key) => (
            <th key={key}>{key.toUpperCase()}</th>
          ))}
        </tr>
      </thead>
      <tbody>
        <tr>
          {ABILITY_KEYS.map((key) => (
            <td key={key}>
              <b>{statBlock[key]}</b> {formatModifier(abilityModifier(statBlock[key]))}
            </td>
          ))}
        </tr>
      </tbody>
    </table>
  );
}

interface EntriesProps {
  label: string;
  entries: readonly { name: string; description: string }[];
}

function Entries({ label, entries }: EntriesProps) {
  const units = useUnits();
  if (entries.length === 0) return null;
  return (
    <>
      <h3>{label}</h3>
      {entries.map(({ name, description }, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two entries may have the same name
        <p key={at} className="sb-entry">
          <b>{name}.</b> {metricText(description, units)}
        </p>
      ))}
    </>
  );
}
