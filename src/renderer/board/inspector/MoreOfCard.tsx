import { cardActions } from '@renderer/cards/cardActions';
import { TagsField } from '@renderer/cards/TagsField';
import { TypeSelect } from '@renderer/cards/TypeSelect';
import { Button, Chip, GroupedPicker, LinkNameCheckbox, LocationPicker } from '@renderer/kit';
import { fieldId, setAttributes, updateCard } from '@renderer/store/editCard';
import { act, useWindow } from '@renderer/store/useWindow';
import { type EntityView, textOf } from '@shared/cards/cards';
import { MOTIVATION } from '@shared/stats/cardFields';
import { useCanvasStore } from '../canvas/useCanvas';
import { CardText } from './CardText';
import { HideButton } from './HideButton';

/** What is changed now and then. */
export function MoreOfCard({ card }: { card: EntityView }) {
  const { id, attributes, tags, hidden } = card;
  const { toHistory } = cardActions(card);
  return (
    <>
      <TypeSelect id={fieldId(id, 'type')} card={card} label="Type" />
      <LocationPicker
        id={fieldId(id, 'location')}
        value={textOf(attributes, 'location')}
        exclude={id}
        onChange={(location) => void setAttributes(id, { location })}
      />
      <CardText card={card} field={MOTIVATION} />
      <TagsField
        id={fieldId(id, 'tags')}
        tags={tags}
        onCommit={(tags) => updateCard(id, { tags })}
      />
      <LinkNameCheckbox entity={card} />
      <Storylines card={card} />
      <div className="btn-row">
        <HideButton
          kind="entity"
          id={id}
          hidden={hidden}
          label="Hide on every board"
          title="Hidden cards leave every board; Show hidden shows them greyed"
        />
        <Button look="danger" onClick={toHistory.onClick}>
          {toHistory.label}
        </Button>
      </div>
      <p className="hint">
        Nothing is deleted: History saves it, and Revive restores it with its links.
      </p>
    </>
  );
}

/** Where a card lands on a storyline's board: what lies under this point of the window. */
const LANDING = { clientX: 400, clientY: 300 };

function Storylines({ card }: { card: EntityView }) {
  const boards = useWindow((s) => s.view!.boards);
  const canvas = useCanvasStore();
  const holdsCard = (storylineId: string) => card.storylineIds.includes(storylineId);
  const storylines = boards.flatMap(({ name, storylineId, storyline }) =>
    storylineId ? { id: storylineId, name, colour: storyline?.colour ?? undefined } : [],
  );
  const others = storylines.filter(({ id }) => !holdsCard(id));

  const add = (storylineId: string) => {
    const { x, y } = canvas.getState().boardPoint(LANDING);
    const position = { x: Math.round(x), y: Math.round(y) };
    void act('entity:addToStoryline', { entityId: card.id, storylineId, position });
  };
  return (
    <div className="field">
      <span className="field-label">Storylines</span>
      {others.length === storylines.length && (
        <span className="hint">Not on any storyline view yet.</span>
      )}
      <div className="btn-row">
        {storylines
          .filter(({ id }) => holdsCard(id))
          .map(({ id: storylineId, name, colour }) => (
            <Chip
              key={storylineId}
              name={name}
              colour={colour}
              removeLabel={`Take ${card.name} off ${name}`}
              removeTitle="Take off this storyline"
              onRemove={() =>
                void act('entity:removeFromStoryline', { entityId: card.id, storylineId })
              }
            />
          ))}
      </div>
      {others.length > 0 && (
        <GroupedPicker
          id={`${card.id}-add-storyline`}
          button="Add to storyline…"
          label="Search storylines"
          groups={[{ items: others.map(({ id, name }) => ({ value: id, label: name })) }]}
          onPick={add}
        />
      )}
    </div>
  );
}
