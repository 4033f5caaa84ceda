import { cardActions } from '@renderer/cards/cardActions';
import {
  Button,
  CardPicture,
  Fold,
  PlainTextField,
  pictureOf,
  Segments,
  TypeEmblem,
} from '@renderer/kit';
import { InYourNotes } from '@renderer/notes/InYourNotes';
import { BuildingKind } from '@renderer/places/BuildingKind';
import { fieldId, setAttributes, updateCard } from '@renderer/store/editCard';
import { act } from '@renderer/store/useWindow';
import type { EntityView } from '@shared/cards/cards';
import { descriptionField, SUMMARY } from '@shared/stats/cardFields';
import type { EntityStatus } from '@shared/store/cardTypes';
import { CardText } from './CardText';
import { DirectTies } from './DirectTies';
import { MoreOfCard } from './MoreOfCard';

const NICKNAME = { key: 'nickname', label: 'Nickname' };
const SUMMARY_HINT = 'Leave empty to show the stat block line (size, type, CR, HP, AC).';
const DESCRIPTION_HINT =
  'Same field as on the full sheet. Saved when you click away. Ctrl+Enter also saves.';
const STATUSES = [
  { value: 'active', label: 'Active' },
  { value: 'resolved', label: 'Resolved' },
] as const satisfies { value: EntityStatus; label: string }[];

interface CardInspectorProps {
  card: EntityView;
}

/** The selected card: what a game master changes most often. */
export function CardInspector({ card }: CardInspectorProps) {
  const { id, type, name, status } = card;
  const { openSheet } = cardActions(card);
  return (
    <>
      {/* Who names a new card types on: Enter leads to the summary. */}
      <div className="insp-first" data-tab-leads-on>
        <div className="insp-top">
          <Picture card={card} />
          <div>
            {/* Shown below the name, so that Tab leads from there to the summary. */}
            <div className="btn-row">
              <Button onClick={openSheet.onClick}>Open full sheet</Button>
            </div>
            <PlainTextField
              id={fieldId(id, 'name')}
              label="Name"
              required
              maxLength={200}
              value={name}
              onCommit={(name) => updateCard(id, { name })}
            />
          </div>
        </div>
        <CardText
          card={card}
          field={{ ...SUMMARY, hint: SUMMARY_HINT }}
          placeholder="Shown on the card"
        />
      </div>
      {type === 'PC' && (
        <CardText card={card} field={NICKNAME} placeholder="A short name for the table" />
      )}
      {type === 'BUILDING' && (
        <BuildingKind
          id={fieldId(id, 'building')}
          attributes={card.attributes}
          onChange={(attributes) => setAttributes(id, attributes)}
        />
      )}
      <DirectTies cardId={id} />
      <CardText card={card} field={{ ...descriptionField(type), hint: DESCRIPTION_HINT }} />
      <div className="field">
        <span className="field-label">Status</span>
        <div className="btn-row">
          <Segments<EntityStatus>
            label="Status"
            value={status}
            choices={STATUSES}
            onChange={(status) => void act('entity:setStatus', { id, status })}
          />
        </div>
        <span className="hint">
          Resolved cards stay on the board, greyed, until their storyline ends.
        </span>
      </div>
      <InYourNotes entityId={id} />
      <Fold label="More: type, location, tags, linking, storylines" sign="before">
        <MoreOfCard card={card} />
      </Fold>
    </>
  );
}

function Picture({ card }: { card: EntityView }) {
  const title = pictureOf(card)
    ? 'Open the sheet to change the picture'
    : 'No picture yet: open the sheet to add or draw one';
  return (
    <button
      type="button"
      className="pic"
      title={title}
      onClick={cardActions(card).openSheet.onClick}
    >
      {pictureOf(card) ? (
        <CardPicture card={card} width={512} alt={card.name} />
      ) : (
        <TypeEmblem type={card.type} size={56} />
      )}
    </button>
  );
}
