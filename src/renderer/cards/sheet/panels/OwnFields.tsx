import { Button, InlineField } from '@renderer/kit';
import { typeIntoNew } from '@renderer/kit/fields/typeIntoNew';
import { type OwnField, readOwnFields, withOwnField } from '@shared/cards/ownFields';
import { CARD_TEXT_LENGTH } from '@shared/store/cardAttribute';
import { useSheet } from '../useSheet';
import { Panel } from './Panel';

/** Labels and values that the game master adds to this one card. */
export function OwnFields() {
  const { card, fieldId, updateFromNewest } = useSheet();
  const fields = readOwnFields(card.attributes);
  const change = (changed: (newest: OwnField[]) => OwnField[]) =>
    updateFromNewest(({ attributes }) => ({
      attributes: { custom: changed(readOwnFields(attributes)) },
    }));
  const add = () =>
    typeIntoNew(async () => {
      let place = 0;
      const stored = await change((newest) => {
        place = newest.length;
        return [...newest, { label: 'New field', value: '' }];
      });
      return stored === undefined ? undefined : fieldId(`custom-${place}-label`);
    });
  return (
    <Panel title="Your own fields">
      {fields.length === 0 && (
        <p className="hint">
          Add anything this card needs: a secret, a price, a favourite drink, a debt owed.
        </p>
      )}
      {fields.map((shown, at) => (
        <OwnFieldRow
          // biome-ignore lint/suspicious/noArrayIndexKey: a field has nothing else that stays
          key={at}
          at={at}
          field={shown}
          onChange={(part) => change((newest) => withOwnField(newest, { at, shown }, part))}
        />
      ))}
      <div>
        {/* A double click adds one. */}
        <Button onClick={({ detail }) => detail < 2 && void add()}>Add a field</Button>
      </div>
    </Panel>
  );
}

interface OwnFieldRowProps {
  at: number;
  field: OwnField;
  /** `null` removes it. */
  onChange: (part: Partial<OwnField> | null) => Promise<unknown>;
}

function OwnFieldRow({ at, field: { label, value }, onChange }: OwnFieldRowProps) {
  const { fieldId } = useSheet();
  return (
    <div className="own-field">
      <InlineField
        id={fieldId(`custom-${at}-label`)}
        label="Field"
        required
        maxLength={200}
        value={label}
        onCommit={(label) => onChange({ label })}
      />
      <InlineField
        id={fieldId(`custom-${at}-value`)}
        label="Value"
        maxLength={CARD_TEXT_LENGTH}
        value={value}
        onCommit={(value) => onChange({ value })}
      />
      <Button
        look="danger"
        aria-label={`Remove field ${label}`}
        onClick={() => void onChange(null)}
      >
        Remove
      </Button>
    </div>
  );
}
