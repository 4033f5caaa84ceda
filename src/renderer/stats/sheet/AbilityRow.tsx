import { Button, CheckBox, InlineField, PlainTextField, Select } from '@renderer/kit';
import { saveTypedTexts } from '@renderer/store/unsavedTexts';
import { act, query } from '@renderer/store/useWindow';
import type { AbilityPatch, AbilityView } from '@shared/cards/abilities';
import { type AbilityFacts, macroFor } from '@shared/stats/abilityTexts';
import { ABILITY_KIND_LABELS } from '@shared/stats/statBlocks';
import { AbilityKind } from '@shared/store/cardTypes';
import type { ReactNode } from 'react';
import { useCreature } from './useCreature';

interface AbilityRowProps {
  ability: AbilityView;
  isOpen: boolean;
  onToggle: () => void;
  /** Stands before the name. */
  lead?: ReactNode;
  /** What stands small behind the name. */
  note?: string;
  /** Shows when the row is pointed at. */
  more?: ReactNode;
  /** The cells after the name. */
  children: ReactNode;
}

/** A row of a table; its name opens the fields of the ability below it. */
export function AbilityRow({
  ability,
  isOpen,
  onToggle,
  lead,
  note,
  more,
  children,
}: AbilityRowProps) {
  return (
    <>
      <tr className={isOpen ? 'pointable is-picked' : 'pointable'}>
        {lead !== undefined && <td className="do">{lead}</td>}
        <td>
          <Button look="link" aria-expanded={isOpen} onClick={onToggle}>
            {ability.name}
          </Button>
          {note && <small>{note}</small>}
          {more}
        </td>
        {children}
      </tr>
      {isOpen && (
        <tr className="ability-edit">
          <td colSpan={lead === undefined ? 5 : 7}>
            <AbilityEditor ability={ability} />
          </td>
        </tr>
      )}
    </>
  );
}

/** What the ability's text tells of its use. */
export const FactCells = ({
  range,
  hitDc,
  effect,
}: Pick<AbilityFacts, 'range' | 'hitDc' | 'effect'>) => (
  <>
    <td>{range || '—'}</td>
    <td>
      <b>{hitDc || '—'}</b>
    </td>
    <td>
      <b>{effect || '—'}</b>
    </td>
  </>
);

const KINDS = AbilityKind.options.map((kind) => ({
  value: kind,
  label: ABILITY_KIND_LABELS[kind],
}));
const MOST_CHARACTERS = 10_000;

export const abilityFieldId = (fieldId: (part: string) => string, id: string, part: string) =>
  fieldId(`ability-${id}-${part}`);

function AbilityEditor({ ability }: { ability: AbilityView }) {
  const { card, fieldId } = useCreature();
  const { id, name, kind, description, macroText, showTokenAction, showMacroBar } = ability;
  const update = (patch: AbilityPatch) => act('ability:update', { id, patch });
  /** Of the text as it is by now: it may have been typed a moment ago. */
  const makeMacro = async () => {
    if (!(await saveTypedTexts())) return;
    const sheet = await query('sheet:view', { entityId: card.id });
    const newest = sheet?.abilities.find((one) => one.id === id);
    if (newest) await update({ macroText: macroFor({ ...newest, macroText: '' }) });
  };
  const field = (part: string) => abilityFieldId(fieldId, id, part);
  return (
    <div data-tab-leads-on>
      <PlainTextField
        id={field('name')}
        label="Name"
        required
        maxLength={200}
        value={name}
        onCommit={(name) => update({ name })}
      />
      <Select
        id={field('kind')}
        label="Kind"
        value={kind}
        options={KINDS}
        onChange={(kind) => void update({ kind })}
      />
      <InlineField
        id={field('description')}
        className="wide"
        label="Description"
        multiline
        rows={3}
        maxLength={MOST_CHARACTERS}
        value={description}
        onCommit={(description) => update({ description })}
      />
      <PlainTextField
        id={field('macro')}
        className="wide"
        label="Macro script"
        mono
        multiline
        rows={3}
        maxLength={MOST_CHARACTERS}
        placeholder="Empty: Make macro builds one from the description (to-hit, damage, save)"
        value={macroText}
        onCommit={(macroText) => update({ macroText })}
      />
      <div className="btn-row wide">
        <CheckBox
          checked={showTokenAction}
          onChange={(showTokenAction) => void update({ showTokenAction })}
        >
          Show as token action
        </CheckBox>
        <CheckBox checked={showMacroBar} onChange={(showMacroBar) => void update({ showMacroBar })}>
          Show in macro bar
        </CheckBox>
        <span className="grow" />
        <Button
          title="Builds the Roll20 macro from the description (to-hit, damage, save)"
          onClick={() => void makeMacro()}
        >
          Make macro
        </Button>
        <Button
          look="danger"
          onClick={() => void act('ability:setStatus', { id, status: 'defunct' })}
        >
          Remove
        </Button>
      </div>
    </div>
  );
}
