import { ShortField } from '@renderer/kit';
import { say } from '@renderer/store/useWindow';
import { textOf } from '@shared/cards/cards';
import { withConstitution } from '@shared/stats/hitPoints';
import { setSaveBonus } from '@shared/stats/saveTexts';
import { ABILITY_NAMES } from '@shared/stats/statBlocks';
import { ABILITY_KEYS, type AbilityKey, abilityModifier, saveBonus } from '@shared/store/statBlock';
import { signed } from '../signed';
import { BonusInput } from './numbers';
import { ProficiencyDot } from './ProficiencyDot';
import { useCreature } from './useCreature';

/** The six abilities, each with its saving throw. */
export function Scores() {
  const { card, set } = useCreature();
  return (
    <section className="abils" aria-label="Abilities and saving throws">
      {ABILITY_KEYS.map((ability) => (
        <Score key={ability} ability={ability} />
      ))}
      <ShortField
        className="save-notes"
        label="Notes on saving throws"
        placeholder="Notes on saving throws"
        value={textOf(card.attributes, 'save_notes')}
        onCommit={(save_notes) => set('notes on saving throws', { save_notes })}
      />
    </section>
  );
}

function Score({ ability }: { ability: AbilityKey }) {
  const { card, block, prof, setBlock } = useCreature();
  const name = ABILITY_NAMES[ability];
  const short = ability.charAt(0).toUpperCase() + ability.slice(1);
  const modifier = abilityModifier(block[ability]);
  const save = saveBonus(block, ability);
  const store = (bonus: number | null) =>
    setBlock(`${name} save`, ({ saves }) => ({ saves: setSaveBonus(saves, short, bonus) }));
  const setScore = async (score: number) => {
    const answer = await setBlock(name, { [ability]: score });
    const byRules = ability === 'con' ? withConstitution(card.attributes, block, score) : null;
    if (answer === undefined || !byRules) return answer;
    // The maximum may be typed from a sheet that has this score already.
    const { gain, max, fields } = byRules;
    const run = () => void setBlock('hit points', fields);
    const text = `By the rules, this Constitution changes ${card.name}’s hit points by ${signed(gain)}.`;
    say(text, false, { label: `Make it ${max}`, run });
    return answer;
  };
  return (
    <div className="abil2">
      <span title={name}>{ability.toUpperCase()}</span>
      <b>{signed(modifier)}</b>
      <ShortField
        className="short-field score"
        label={`${name} score`}
        title="1 to 30"
        value={String(block[ability])}
        accept={(text) => (/^\d+$/.test(text) && +text >= 1 && +text <= 30 ? String(+text) : null)}
        onCommit={(text) => setScore(Number(text))}
      />
      <div title={`${name} save`}>
        <ProficiencyDot
          label={`${name} save`}
          state={save.proficient ? 'proficient' : 'none'}
          onClick={() => void store(save.proficient ? null : modifier + (prof.prof ?? 2))}
        />
        <BonusInput label={`${name} saving throw`} value={save.bonus} commit={store} />
      </div>
    </div>
  );
}
