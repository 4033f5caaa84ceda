import { Button, InlineField, useMenu } from '@renderer/kit';
import { act, useWindow } from '@renderer/store/useWindow';
import { TYPE_LABELS } from '@shared/cards/typeLooks';
import { ENTITY_TYPES, type EntityType } from '@shared/store/cardTypes';
import { changeLine, type LineProps } from './lineProps';
import { PrepLine } from './PrepLine';

/** What was established at the table, and its way onto a card. */
export function BibleLine(props: LineProps) {
  const { id, body, entityId, entityName } = props.line;
  return (
    <PrepLine {...props} className="is-bible">
      <InlineField
        id={`${id}-body`}
        className="reads"
        label="Established at the table"
        multiline
        rows={1}
        maxLength={10_000}
        placeholder="The dockworker invented on the spot is now named Pell."
        value={body}
        onCommit={(body) => changeLine(id, { body })}
      />
      {entityId ? (
        <Button look="link" onClick={() => void useWindow.getState().openSheet(entityId)}>
          {entityName ? `Open card: ${entityName}` : 'Open card'}
        </Button>
      ) : (
        <MakeCard itemId={id} />
      )}
    </PrepLine>
  );
}

/** Always there to be pressed: what is still being typed in the line is stored by the press. */
function MakeCard({ itemId }: { itemId: string }) {
  const make = async (type: EntityType) => {
    const { openSheet } = useWindow.getState();
    const card = await act('prep:makeCard', { itemId, type });
    if (card) await openSheet(card);
  };
  const types = ENTITY_TYPES.filter((type) => type !== 'PC' && type !== 'NPC');
  const { menu, button } = useMenu('Make a card as', () =>
    (['NPC', ...types] as const).map((type) => ({
      label: TYPE_LABELS[type],
      onClick: () => void make(type),
    })),
  );
  return (
    <>
      <Button
        look="link"
        title="Creates a card named from this line, with the line as its bio"
        {...button}
      >
        Make a card
      </Button>
      {menu}
    </>
  );
}
