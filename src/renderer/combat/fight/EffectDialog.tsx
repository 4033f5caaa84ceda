import {
  Button,
  CheckBox,
  Dialog,
  Field,
  Fold,
  NameInput,
  optionsOf,
  PickField,
  Select,
  SettingsForm,
} from '@renderer/kit';
import { likelyHolder } from '@shared/combat/fight/concentration';
import { EFFECT_PRESETS, effectLabel, TRIGGER_TEXTS } from '@shared/combat/fight/effects';
import type { CombatView } from '@shared/combat/fight/fightView';
import { Effect } from '@shared/combat/fight/state';
import { ABILITIES6 } from '@shared/combat/fight/words';
import { type InputHTMLAttributes, type ReactNode, useState } from 'react';
import { changeFight } from './changeFight';
import { pickedTargets } from './picks';

interface EffectDialogProps {
  fight: CombatView;
  onClose: () => void;
}

const EMPTY = Effect.parse({ id: '', name: '-', scope: 'some', trigger: 'start', rounds: 10 });

/** A whole number above 0, up to a bound; null for anything else. */
function countIn(text: string, most: number): number | null {
  const count = Math.round(Number(text));
  return count > 0 ? Math.min(most, count) : null;
}

/** Puts a terrain or a spell into the fight that acts on several. */
export function EffectDialog({ fight: { state, info }, onClose }: EffectDialogProps) {
  const [draft, setDraft] = useState<Effect>({ ...EMPTY, name: '', ids: [...pickedTargets()] });
  const set = (part: Partial<Effect>) => setDraft((before) => ({ ...before, ...part }));
  const { combatants } = state;
  const name = draft.name.trim();
  // What is typed or chosen by its name belongs to whoever concentrates on it, until somebody says otherwise.
  const [chosenHolder, setHolder] = useState<string | null>(null);
  const ready = EFFECT_PRESETS.find((preset) => preset.name === name);
  const heldBy = chosenHolder ?? likelyHolder(state, name, !!ready?.isHeld) ?? '';
  const holder = combatants.find(({ id }) => id === heldBy);
  // Whoever cast it sets the DC, until somebody says otherwise.
  const dc = draft.dc ?? ((draft.save && info[holder?.entityId ?? '']?.saveDc) || null);
  const takeReadyMade = (preset: (typeof EFFECT_PRESETS)[number]) => {
    const { id, ids, source } = draft;
    setDraft(Effect.parse({ ...preset, id, ids, source }));
  };
  return (
    <Dialog title="Add an effect" open wide onClose={onClose}>
      <SettingsForm
        canSave={name !== ''}
        saveLabel="Add to the fight"
        needsButton
        onClose={onClose}
        onSave={() =>
          changeFight({
            kind: 'addEffect',
            effect: { ...draft, name, dc, heldBy: heldBy || null, id: crypto.randomUUID() },
          })
        }
      >
        {/* biome-ignore lint/a11y/useSemanticElements: buttons, no fields */}
        <div className="ready-made" role="group" aria-label="Ready-made effects">
          {EFFECT_PRESETS.map((preset) => (
            <Button
              key={preset.name}
              pressed={draft.name === preset.name}
              onClick={() => takeReadyMade(preset)}
            >
              {preset.name}
            </Button>
          ))}
        </div>
        <div className="field-pair">
          <NameInput
            id="effect-name"
            label="Effect name"
            value={draft.name}
            onChange={(typed) => set({ name: typed.slice(0, 100) })}
          />
          <Select
            id="effect-scope"
            label="Who"
            value={draft.scope}
            options={[
              { value: 'all', label: 'Everyone (the battlefield)' },
              { value: 'some', label: 'Only these creatures:' },
            ]}
            onChange={(scope) => set({ scope })}
          />
        </div>
        {draft.scope === 'some' && (
          <div className="effect-who">
            {combatants.map(({ id, name: who }) => (
              <CheckBox
                key={id}
                checked={draft.ids.includes(id)}
                onChange={(on) =>
                  set({ ids: on ? [...draft.ids, id] : draft.ids.filter((one) => one !== id) })
                }
              >
                {who}
              </CheckBox>
            ))}
          </div>
        )}
        <PickField
          id="effect-holder"
          label="Who concentrates on it"
          search="Search combatants"
          value={heldBy}
          options={[
            { value: '', label: 'Nobody: it stays until it is ended' },
            ...combatants
              .filter(({ out }) => !out)
              .map(({ id, name: who }) => ({ value: id, label: who })),
          ]}
          onChange={setHolder}
        />
        {name && <p className="muted">{effectLabel({ ...draft, name, dc })}</p>}
        <Fold label="Save, damage, duration" sign="before">
          <div className="field-pair">
            <Select
              id="effect-save"
              label="Saving throw"
              value={draft.save ?? ''}
              options={[
                { value: '', label: 'No save' },
                ...ABILITIES6.map((ability) => ({ value: ability, label: `${ability} save` })),
              ]}
              onChange={(save) => set({ save: save || null })}
            />
            <Text
              id="effect-dc"
              label="DC"
              inputMode="numeric"
              placeholder={dc ? String(dc) : undefined}
              value={String(draft.dc ?? '')}
              onType={(typed) => set({ dc: countIn(typed, 40) })}
            />
          </div>
          <div className="field-pair">
            <Text
              id="effect-damage"
              label="Damage"
              placeholder="e.g. 2d4 piercing"
              maxLength={100}
              value={draft.damage}
              onType={(damage) => set({ damage })}
            />
            <Text
              id="effect-on-save"
              label="On a successful save"
              placeholder="half"
              maxLength={100}
              value={draft.onSave}
              onType={(onSave) => set({ onSave })}
            />
          </div>
          <div className="field-pair">
            <Select
              id="effect-trigger"
              label="When"
              value={draft.trigger}
              options={optionsOf(TRIGGER_TEXTS)}
              onChange={(trigger) => set({ trigger })}
            />
            <Text
              id="effect-rounds"
              label="Rounds (empty: until ended)"
              inputMode="numeric"
              value={String(draft.rounds ?? '')}
              onType={(typed) => set({ rounds: countIn(typed, 1_000) })}
            />
          </div>
          <Text
            id="effect-source"
            label="Cast by (optional)"
            maxLength={100}
            value={draft.source}
            onType={(source) => set({ source })}
          />
          <Text
            id="effect-note"
            label="Note"
            placeholder="What happens (restrained, prone, disadvantage…)"
            maxLength={500}
            value={draft.note}
            onType={(note) => set({ note })}
          />
        </Fold>
      </SettingsForm>
    </Dialog>
  );
}

interface TextProps extends InputHTMLAttributes<HTMLInputElement> {
  id: string;
  label: ReactNode;
  value: string;
  onType: (text: string) => void;
}

function Text({ id, label, onType, ...rest }: TextProps) {
  return (
    <Field id={id} label={label}>
      <input {...rest} id={id} className="input" onChange={({ target }) => onType(target.value)} />
    </Field>
  );
}
