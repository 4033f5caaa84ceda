import { Button, CheckBox, IconButton, InlineField, LocationPicker } from '@renderer/kit';
import { setAttributes } from '@renderer/store/editCard';
import { useAnswer } from '@renderer/store/useAnswer';
import { useNewest } from '@renderer/store/useNewest';
import { act, useWindow } from '@renderer/store/useWindow';
import { linkWords } from '@shared/board/links';
import type { PrepLineView } from '@shared/sessions/prep';
import type { CardBrief } from '@shared/sessions/wordLinks';
import { X } from 'lucide-react';
import { useState } from 'react';
import { changeLine } from './lineProps';
import { chosenParts, SHEET_PARTS, type SheetPart } from './SheetParts';

interface NpcMoreProps {
  line: PrepLineView;
  card: CardBrief | undefined;
}

/** What else is known of somebody, folded away until it is needed. */
export function NpcMore({ line, card }: NpcMoreProps) {
  const { id, description } = line;
  const [isOpen, setOpen] = useState(false);
  return (
    <details className="npc-more" onToggle={({ currentTarget }) => setOpen(currentTarget.open)}>
      <summary>Links and other info</summary>
      {isOpen && (
        <div>
          {card && (
            <LocationPicker
              id={`${id}-place`}
              value={card.location}
              exclude={card.id}
              onChange={(location) => void setAttributes(card.id, { location })}
            />
          )}
          <InlineField
            id={`${id}-description`}
            label="Description"
            multiline
            rows={2}
            maxLength={10_000}
            placeholder="Harbour clerk with ink-stained fingers"
            value={description}
            onCommit={(description) => changeLine(id, { description })}
          />
          {card ? <OfCard line={line} card={card} /> : <WithoutCard line={line} />}
        </div>
      )}
    </details>
  );
}

function WithoutCard({ line: { id } }: { line: PrepLineView }) {
  const make = async () => {
    const { openSheet } = useWindow.getState();
    const card = await act('prep:makeCard', { itemId: id, type: 'NPC' });
    if (card) await openSheet(card);
  };
  return (
    <p className="hint">
      A one-time NPC has no card.{' '}
      <Button
        look="link"
        title="Creates an NPC card with this name, description and motivation"
        onClick={() => void make()}
      >
        Make a card
      </Button>{' '}
      for location, links and DM notes.
    </p>
  );
}

function OfCard({ line, card }: { line: PrepLineView; card: CardBrief }) {
  return (
    <>
      <Links card={card} />
      <InlineField
        id={`${line.id}-notes`}
        label="DM notes"
        multiline
        rows={2}
        placeholder="Notes for you only…"
        value={card.notes}
        onCommit={(notes) => setAttributes(card.id, { notes })}
      />
      <PartChoice line={line} />
    </>
  );
}

function Links({ card: { id, name } }: { card: CardBrief }) {
  const links = useAnswer('sheet:view', { entityId: id })?.connections;
  const { openSheet, openLink } = useWindow.getState();
  const begin = () =>
    openLink({
      mustInclude: { id, name },
      start: [{ sourceId: id, type: 'KNOWS', targetId: '' }],
    });
  return (
    <div className="field">
      <span className="field-label">Links</span>
      {links?.length === 0 && <p className="hint">No links on this card yet.</p>}
      <ul className="npc-links">
        {links?.map(({ relationship, other, outgoing }) => (
          <li key={relationship.id}>
            <span>
              {relationship.isSecret && 'Secret · '}
              {linkWords(relationship.type)} {outgoing ? '→' : '←'}{' '}
              <Button look="link" onClick={() => void openSheet(other.id)}>
                {other.name}
              </Button>
            </span>
            <IconButton
              icon={X}
              label="Remove this link (moves to History)"
              onClick={() =>
                void act('relationship:setStatus', { id: relationship.id, status: 'defunct' })
              }
            />
          </li>
        ))}
      </ul>
      <Button look="link" onClick={begin}>
        + New link
      </Button>
    </div>
  );
}

/** Which parts of the card's sheet the page shows as well. */
function PartChoice({ line: { id, stats: stored } }: { line: PrepLineView }) {
  const [stats, change] = useNewest(stored, (stats) => changeLine(id, { stats }));
  const chosen = chosenParts(stats);
  const set = (part: SheetPart, isOn: boolean) =>
    void change((newest) => {
      const others = chosenParts(newest).filter((one) => one !== part);
      return (isOn ? [...others, part] : others).join(',');
    });
  return (
    <div className="field">
      <span className="field-label">Show from the sheet (this NPC)</span>
      <div className="part-choice">
        {SHEET_PARTS.map(({ key, label }) => (
          <CheckBox key={key} checked={chosen.includes(key)} onChange={(isOn) => set(key, isOn)}>
            {label}
          </CheckBox>
        ))}
      </div>
    </div>
  );
}
