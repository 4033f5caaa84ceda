import { typeIntoNew } from '@renderer/kit/fields/typeIntoNew';
import { textOf } from '@shared/cards/cards';
import type { CardField } from '@shared/stats/cardFields';
import { useState } from 'react';
import { useSheet } from '../useSheet';

/**
 * Keeps the empty texts of a page out of the way until one is opened. What has been shown once stays,
 * also emptied: nothing moves away under the pointer.
 */
export function useShownFields(fields: readonly CardField[]) {
  const { card, fieldId } = useSheet();
  const [shown, setShown] = useState<ReadonlySet<string>>(new Set());
  const filled = fields.filter(({ key }) => !shown.has(key) && textOf(card.attributes, key));
  if (filled.length > 0) setShown(new Set([...shown, ...filled.map(({ key }) => key)]));
  return {
    isShown: ({ key }: CardField) => shown.has(key),
    hidden: fields.filter(({ key }) => !shown.has(key)),
    open: ({ key }: CardField) => {
      setShown(new Set([...shown, key]));
      void typeIntoNew(async () => fieldId(key));
    },
  };
}

interface EmptyFieldsProps {
  fields: readonly CardField[];
  onOpen: (field: CardField) => void;
}

/** What could still be told, in one line. */
export function EmptyFields({ fields, onOpen }: EmptyFieldsProps) {
  const { fieldId } = useSheet();
  if (fields.length === 0) return null;
  return (
    <div className="empty-fields">
      {fields.map((field) => (
        <button
          key={field.key}
          type="button"
          title={field.hint}
          data-opens={fieldId(field.key)}
          onClick={({ detail }) => detail < 2 && onOpen(field)}
        >
          + {field.label}
        </button>
      ))}
    </div>
  );
}
