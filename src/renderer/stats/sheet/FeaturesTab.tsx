import { Button, InlineField, PlainTextField, Select } from '@renderer/kit';
import { typeIntoNew } from '@renderer/kit/fields/typeIntoNew';
import { type LimitedUse, usesOf } from '@shared/store/characters';
import type { StatBlock } from '@shared/store/statBlock';
import { WholeField } from './numbers';
import { Pips } from './Pips';
import { useCreature } from './useCreature';
import { changeUse, placeNow, tickUse } from './uses';

/** What the creature is and has: features that can be used up, and its traits. */
export function FeaturesTab() {
  return (
    <>
      <LimitedUses />
      <Traits />
    </>
  );
}

const MOST_PIPS = 20;
const RESETS = [
  { value: 'short', label: 'Short rest' },
  { value: 'long', label: 'Long rest' },
] as const;

function LimitedUses() {
  const { card, fieldId, change } = useCreature();
  const uses = usesOf(card.attributes);
  const add = () =>
    typeIntoNew(async () => {
      let place = 0;
      const stored = await change(({ name, attributes }) => {
        place = usesOf(attributes).length;
        const use: LimitedUse = { name: 'New feature', max: 1, used: 0, reset: 'long' };
        const label = `Added a limited use to ${name}`;
        return { attributes: { uses: [...usesOf(attributes), use] }, label };
      });
      return stored === undefined ? undefined : fieldId(`use-${place}`);
    });
  return (
    <section className="limited-uses" aria-label="Limited uses">
      <h3 className="section">Limited uses</h3>
      {uses.length === 0 && (
        <p className="hint">
          Features used a number of times between rests: Sorcery Points, Bardic Inspiration, Channel
          Divinity…
        </p>
      )}
      {uses.map((use, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two uses may have the same name
        <UseRow key={at} at={at} use={use} />
      ))}
      <div className="btn-row">
        <Button onClick={({ detail }) => detail < 2 && void add()}>Add a limited use</Button>
        {uses.length > 0 && <span className="hint">Short and long rests refill them.</span>}
      </div>
    </section>
  );
}

function UseRow({ at, use }: { at: number; use: LimitedUse }) {
  const creature = useCreature();
  const { fieldId } = creature;
  const { name, max, used, reset } = use;
  const update = (part: Partial<LimitedUse>) => changeUse(creature, at, () => part);
  return (
    <div className="use-row">
      <PlainTextField
        id={fieldId(`use-${at}`)}
        label="Feature"
        required
        maxLength={120}
        value={name}
        onCommit={(name) => update({ name })}
      />
      <div className="field">
        <span className="field-label">Uses</span>
        <WholeField
          className="input per"
          label={`Uses of ${name}`}
          value={max}
          min={0}
          max={99}
          onCommit={(max) => update({ max })}
        />
      </div>
      <Select
        id={fieldId(`use-${at}-reset`)}
        label="Back on"
        value={reset}
        options={RESETS}
        onChange={(reset) => void update({ reset })}
      />
      <div className="btn-row">
        <Button disabled={used === 0} onClick={() => void tickUse(creature, at, () => 0)}>
          Refill
        </Button>
        <Button
          look="danger"
          aria-label={`Remove ${name}`}
          onClick={() => void changeUse(creature, at, () => null)}
        >
          Remove
        </Button>
      </div>
      {max > 0 && (
        <div className="use-pips">
          <Pips
            label={`${name} use`}
            total={max}
            used={used}
            most={MOST_PIPS}
            onChange={(next) => tickUse(creature, at, next)}
          />
        </div>
      )}
    </div>
  );
}

type Trait = StatBlock['traits'][number];

/** As many as a stat block holds. */
const MOST_TRAITS = 50;

function Traits() {
  const { block, fieldId, setBlock } = useCreature();
  const { traits } = block;
  const update = (at: number, shown: Trait, part: Partial<Trait> | null) =>
    setBlock(shown.name, ({ traits: newest }) => {
      const place = placeNow(traits, at, newest);
      const trait = newest[place];
      if (!trait) return {};
      const changed = part ? newest.with(place, { ...trait, ...part }) : newest.toSpliced(place, 1);
      return { traits: changed };
    });
  const add = () =>
    typeIntoNew(async () => {
      let place = 0;
      const stored = await setBlock('traits', ({ traits }) => {
        place = traits.length;
        return { traits: [...traits, { name: 'New trait', desc: '' }] };
      });
      return stored === undefined ? undefined : fieldId(`trait-${place}`);
    });
  return (
    <section className="trait-list" aria-label="Traits">
      <h3 className="section">Traits</h3>
      {traits.length === 0 && (
        <p className="hint">Special traits such as Amphibious or Magic Resistance.</p>
      )}
      {traits.map((trait, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two traits may have the same name
        <div key={at} className="trait-row" data-tab-leads-on>
          <PlainTextField
            id={fieldId(`trait-${at}`)}
            label="Trait"
            required
            maxLength={120}
            value={trait.name}
            onCommit={(name) => update(at, trait, { name })}
          />
          <InlineField
            id={fieldId(`trait-${at}-text`)}
            className="wide"
            label="Description"
            multiline
            rows={3}
            maxLength={5_000}
            value={trait.desc}
            onCommit={(desc) => update(at, trait, { desc })}
          />
          <Button
            look="danger"
            aria-label={`Remove trait ${trait.name}`}
            onClick={() => void update(at, trait, null)}
          >
            Remove trait
          </Button>
        </div>
      ))}
      <div className="btn-row">
        <Button
          disabled={traits.length >= MOST_TRAITS}
          onClick={({ detail }) => detail < 2 && void add()}
        >
          Add trait
        </Button>
        {traits.length >= MOST_TRAITS && (
          <span className="hint">A stat block holds {MOST_TRAITS} traits.</span>
        )}
      </div>
    </section>
  );
}
