import { AddCharacter } from '@renderer/cards/AddCharacter';
import {
  Button,
  CardPicture,
  Empty,
  pictureOf,
  ShortField,
  useDraft,
  useOnce,
} from '@renderer/kit';
import { useSpoken } from '@renderer/kit/speak';
import { ConditionIcon } from '@renderer/stats/conditions/ConditionIcon';
import { signed } from '@renderer/stats/signed';
import { acceptHp, storeHp } from '@renderer/stats/typedHp';
import { useHpSteps } from '@renderer/stats/useHpSteps';
import { WoundDrop, woundClass } from '@renderer/stats/wounds';
import { act, say, useWindow } from '@renderer/store/useWindow';
import type { LivePc, LiveView } from '@shared/sessions/live';
import { splitConditions } from '@shared/stats/conditions';
import { type CSSProperties, type KeyboardEvent, useState } from 'react';

/** How the party does, and their rests. */
export function Party({ live: { party: stored, health } }: { live: LiveView }) {
  const { shown: party, step } = useHpSteps(stored);
  const { hp, maxHp, percent } = health;
  const [rest, isResting] = useOnce(async (kind: 'short' | 'long') => {
    const restless = await act('party:rest', { kind });
    if (restless) say(restless);
  });
  // Whoever adds the first one goes on with the others.
  const [wasEmpty] = useState(party.length === 0);
  return (
    <section className="live-sheet on-paper party-col" aria-label="The party">
      {/* biome-ignore lint/a11y/useSemanticElements: a fieldset has a look of its own */}
      <div className="health" role="group" aria-label="Party health">
        {percent !== null && <b>{percent}%</b>}
        <p>
          <b>{healthWords(percent)}</b>
        </p>
        {percent !== null && (
          <p>
            {hp} of {maxHp} hit points
          </p>
        )}
      </div>
      <ul className="pcards" data-rows>
        {party.length === 0 && (
          <li>
            <Empty emblem="emblem-pc" title="No player characters yet">
              Every card of the type PC stands here.
            </Empty>
          </li>
        )}
        {party.map((pc, at) => (
          <PartyCard
            key={pc.id}
            pc={pc}
            tint={pc.colour ?? TINTS[at % TINTS.length]!}
            onStep={(by) => step(pc.id, by)}
          />
        ))}
        {wasEmpty && (
          <li className="add-pc">
            <AddCharacter />
          </li>
        )}
      </ul>
      <div className="rests">
        <Button title="One hour passes" disabled={isResting} onClick={() => void rest('short')}>
          Short rest
        </Button>
        <Button
          title="Eight hours pass; everyone with at least 1 hit point is back to full"
          disabled={isResting}
          onClick={() => void rest('long')}
        >
          Long rest
        </Button>
      </div>
    </section>
  );
}

/** For characters without a colour of their own. */
const TINTS = ['#23395b', '#7a2230', '#24553a', '#4b2d6b'];

function healthWords(percent: number | null): string {
  if (percent === null) return 'No hit points recorded yet.';
  if (percent >= 90) return 'Fresh.';
  if (percent >= 60) return 'Worn down.';
  return percent >= 30 ? 'Badly hurt.' : 'On their last legs.';
}

interface PartyCardProps {
  pc: LivePc;
  tint: string;
  /** Damage (below 0) or healing. */
  onStep: (by: number) => void;
}

function PartyCard({ pc, tint, onStep }: PartyCardProps) {
  const { id, name, hp, maxHp, ac, pp, conditions, portrait } = pc;
  const suffered = splitConditions(conditions);
  const share = maxHp ? Math.min(100, (hp / maxHp) * 100) : 0;
  return (
    <li
      className={`pcard ${woundClass(hp, maxHp)}`}
      style={{ '--tint': tint, '--v': `${share}%` } as CSSProperties}
    >
      {pictureOf(portrait) ? (
        <CardPicture card={portrait} width={128} className="pcard-face" />
      ) : (
        <span className="pcard-face" aria-hidden="true">
          {[...name][0]}
        </span>
      )}
      <div className="pcard-name">
        <button
          type="button"
          className="pc-n"
          title="Open the character sheet"
          onClick={() => void useWindow.getState().openSheet(id)}
        >
          {name}
        </button>
        {suffered.length > 0 && (
          <p
            title={`${suffered.join(', ')}
Change them on the desk or the character sheet`}
          >
            {suffered.map((condition) => (
              <ConditionIcon key={condition} name={condition} />
            ))}
            <span className={suffered.length > 1 ? 'sr' : undefined}>{suffered.join(', ')}</span>
          </p>
        )}
      </div>
      <div className="pcard-figs">
        {ac && (
          <span title="Armor Class">
            <i>AC</i>
            <b>{ac}</b>
          </span>
        )}
        {pp !== null && (
          <span title="Passive Perception">
            <i>PP</i>
            <b>{pp}</b>
          </span>
        )}
      </div>
      {maxHp > 0 ? (
        <HitPoints pc={pc} onStep={onStep} />
      ) : (
        <p className="no-hp" onKeyDown={goOnToNext}>
          <ShortField
            className="input"
            label={`${name} hit points`}
            inputMode="numeric"
            maxLength={13}
            placeholder="Set hit points"
            value=""
            accept={(text) => acceptHp(text, null)}
            onCommit={(text) => storeHp(id, text)}
          />
        </p>
      )}
      <SavesAndSkills pc={pc} />
    </li>
  );
}

/** Before the first fight the hit points of all are typed one after the other. */
function goOnToNext({ key, currentTarget }: KeyboardEvent<HTMLElement>): void {
  if (key !== 'Enter') return;
  const unset = [...document.querySelectorAll<HTMLElement>('.no-hp')];
  unset[unset.indexOf(currentTarget) + 1]?.querySelector('input')?.focus();
}

function HitPoints({ pc, onStep }: Pick<PartyCardProps, 'pc' | 'onStep'>) {
  const { id, name, hp, maxHp, tempHp } = pc;
  const [isTyping, setTyping] = useState(false);
  useSpoken(`${name}: ${hp} of ${maxHp} hit points`, id);
  const step = (by: number) => {
    const label = `${by < 0 ? 'Damage' : 'Heal'} ${name} by ${Math.abs(by)}`;
    return (
      <button
        type="button"
        title={label}
        aria-label={`${signed(by)}: ${label}`}
        onClick={() => onStep(by)}
      >
        {signed(by)}
      </button>
    );
  };
  return (
    <>
      <div className="stepper" data-hp-steps>
        {step(-5)}
        {step(-1)}
        {isTyping ? (
          <TypedHitPoints pc={pc} onClose={() => setTyping(false)} />
        ) : (
          <button
            type="button"
            className="value"
            title="Type what is left, or −4 and +4 for damage and healing"
            onClick={() => setTyping(true)}
          >
            <WoundDrop />
            {hp}
            <small>/{maxHp}</small>
            {tempHp > 0 && <em title="Temporary hit points">+{tempHp}</em>}
          </button>
        )}
        {step(1)}
        {step(5)}
      </div>
      <div className="hp-bar" role="img" aria-label={`${name}: ${hp} of ${maxHp} hit points`} />
    </>
  );
}

/** Stored however it is left, but for Esc. */
function TypedHitPoints({ pc, onClose }: { pc: LivePc; onClose: () => void }) {
  const { id, name, hp, maxHp } = pc;
  const draft = useDraft({
    value: String(hp),
    accept: (text) => acceptHp(text, maxHp),
    onCommit: (text) => storeHp(id, text),
  });
  return (
    <input
      className="value"
      aria-label={`${name} hit points`}
      inputMode="numeric"
      maxLength={13}
      autoFocus
      onFocus={({ target }) => target.select()}
      value={draft.text}
      onChange={({ target }) => draft.type(target.value)}
      onBlur={() => {
        draft.commit();
        onClose();
      }}
      onKeyDown={draft.leaveByKey}
    />
  );
}

/** What is asked for most, the most urgent first. */
const FIRST = ['Death saves', 'Spell slots'];

/** What is left of their resources; a press shows how well they save and what they are good at. */
function SavesAndSkills({ pc: { resources, saves, skills } }: { pc: LivePc }) {
  const [first] = FIRST.flatMap((known) => resources.find(({ label }) => label === known) ?? []);
  const others = resources.filter((one) => one !== first);
  const inWords = (list: LivePc['resources']) =>
    list.map(({ label, value }) => `${label} ${value}`).join(' · ');
  const left = inWords(first ? [first] : others);
  if (skills.length === 0) return left ? <p className="more">{inWords(resources)}</p> : null;
  const list = (title: string, bonuses: LivePc['saves']) => (
    <p>
      <b>{title}</b>{' '}
      {bonuses.map(({ name, bonus, prof }) => (
        <span key={name} className={prof ? 'is-prof' : undefined}>
          {name} {signed(bonus)}
        </span>
      ))}
    </p>
  );
  return (
    <details className="bonuses">
      <summary className="more" title="Saves and skills">
        <span>{left || 'Saves and skills'}</span>
      </summary>
      {first && others.length > 0 && <p>{inWords(others)}</p>}
      {list('Saves', saves)}
      {list('Skills', skills)}
    </details>
  );
}
