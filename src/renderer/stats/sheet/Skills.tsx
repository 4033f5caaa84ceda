import { setSaveBonus } from '@shared/stats/saveTexts';
import { ABILITY_NAMES } from '@shared/stats/statBlocks';
import { skillMark } from '@shared/store/characters';
import { abilityModifier, SKILLS, type Skill, skillBonus } from '@shared/store/statBlock';
import { BonusInput } from './numbers';
import { ProficiencyDot } from './ProficiencyDot';
import { useCreature } from './useCreature';

export function Skills() {
  return (
    <section className="block" aria-label="Skills">
      <h3
        className="section"
        title="Click a dot: proficient, expertise (skills), none. The small box marks advantage (A) or disadvantage (D). Type a bonus to set it. Scores and the proficiency bonus move them."
      >
        Skills
      </h3>
      <ul className="skills2">
        {SKILLS.map((skill) => (
          <SkillRow key={skill.name} {...skill} />
        ))}
      </ul>
    </section>
  );
}

function SkillRow({ name, ability }: (typeof SKILLS)[number]) {
  const { block, prof, setBlock } = useCreature();
  const modifier = abilityModifier(block[ability]);
  const { bonus, proficient } = skillBonus(block, name, ability);
  const expert = modifier + 2 * (prof.prof ?? 2);
  const isTop = proficient && bonus >= expert;
  const isExpert = isTop && prof.prof !== null;
  const store = (bonus: number | null) =>
    setBlock(name, ({ skills }) => ({ skills: setSaveBonus(skills, name, bonus) }));
  const next = isTop ? null : proficient ? expert : modifier + (prof.prof ?? 2);
  return (
    <li>
      <ProficiencyDot
        label={name}
        state={isExpert ? 'expertise' : proficient ? 'proficient' : 'none'}
        onClick={() => void store(next)}
      />
      <span title={ABILITY_NAMES[ability]}>{name}</span>
      <AdvantageBox skill={name} />
      <BonusInput label={name} value={bonus} commit={store} />
    </li>
  );
}

const NEXT_MARK = { none: 'A', A: 'D', D: null } as const;
const MARKS = {
  none: { title: 'Mark advantage or disadvantage', spoken: 'no advantage mark' },
  A: { title: 'Advantage (click: disadvantage)', spoken: 'advantage' },
  D: { title: 'Disadvantage (click: none)', spoken: 'disadvantage' },
};

function AdvantageBox({ skill }: { skill: Skill }) {
  const { card, change } = useCreature();
  const mark = skillMark(card.attributes, skill);
  const { title, spoken } = MARKS[mark ?? 'none'];
  const move = () =>
    change(({ name, attributes }) => {
      const next = NEXT_MARK[skillMark(attributes, skill) ?? 'none'];
      return {
        attributes: { skill_adv: { ...Object(attributes.skill_adv), [skill]: next } },
        label: `${name}: ${MARKS[next ?? 'none'].spoken} on ${skill}`,
      };
    });
  return (
    <button
      type="button"
      className={mark ? `adv on is-${mark}` : 'adv'}
      title={title}
      aria-label={`${skill}: ${spoken}`}
      onClick={() => void move()}
    >
      {mark}
    </button>
  );
}
