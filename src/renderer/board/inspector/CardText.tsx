import { InlineField } from '@renderer/kit';
import { fieldId, setAttributes } from '@renderer/store/editCard';
import { type EntityView, textOf } from '@shared/cards/cards';
import type { CardField } from '@shared/stats/cardFields';
import { CARD_TEXT_LENGTH } from '@shared/store/cardAttribute';

interface CardTextProps {
  card: EntityView;
  field: CardField;
  placeholder?: string;
}

/** One of the card's texts. */
export function CardText({ card, field, placeholder }: CardTextProps) {
  const { key, label, long, hint } = field;
  return (
    <InlineField
      id={fieldId(card.id, key)}
      label={label}
      hint={hint}
      placeholder={placeholder}
      multiline={long}
      maxLength={CARD_TEXT_LENGTH}
      value={textOf(card.attributes, key)}
      onCommit={(text) => setAttributes(card.id, { [key]: text })}
    />
  );
}
