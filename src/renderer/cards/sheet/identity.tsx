import { Badge, cardColour, Mark, TitleField, useTypeColour } from '@renderer/kit';
import type { EntityView } from '@shared/cards/cards';
import { TYPE_LABELS } from '@shared/cards/typeLooks';
import { SRD_SOURCE } from '@shared/rulebooks/srd';
import { useSheet } from './useSheet';

/** What the card is, and what has become of it. */
export function CardMarks() {
  return (
    <span className="card-marks-row">
      <TypeBadge card={useSheet().card} />
      <StateMarks />
    </span>
  );
}

export function TypeBadge({ card }: { card: EntityView }) {
  const colourOf = useTypeColour();
  return <Badge colour={cardColour(card, colourOf)}>{TYPE_LABELS[card.type]}</Badge>;
}

/** What has become of the card, and where it came from. */
export function StateMarks() {
  const { card } = useSheet();
  const source = nameIn(card.attributes.source);
  return (
    <>
      {card.status === 'defunct' && <Mark tone="warn">In History</Mark>}
      {card.status === 'resolved' && <Mark>Resolved</Mark>}
      {source && (
        <Mark title="Copied into this campaign; edit it freely">
          Copy from {source === SRD_SOURCE ? 'the rules' : source}
        </Mark>
      )}
    </>
  );
}

function nameIn(source: unknown): string | null {
  const { name } = Object(source) as { name?: unknown };
  return typeof name === 'string' && name ? name : null;
}

/** The card's name, which is changed where it stands. */
export function CardNameField({ className }: { className: string }) {
  const { card, fieldId, update } = useSheet();
  return (
    <TitleField
      id={fieldId('name')}
      className={className}
      label={`${TYPE_LABELS[card.type]} name`}
      value={card.name}
      onCommit={(name) => update({ name })}
    />
  );
}
