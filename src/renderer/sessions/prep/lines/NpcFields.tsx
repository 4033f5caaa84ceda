import { Button, GroupedPicker, InlineField, useOnce } from '@renderer/kit';
import { setAttributes } from '@renderer/store/editCard';
import { act, say, useWindow } from '@renderer/store/useWindow';
import type { PrepLineView } from '@shared/sessions/prep';
import type { CardBrief } from '@shared/sessions/wordLinks';
import { useState } from 'react';
import { personNamed } from '../../knownPerson';
import { useUnsaved } from '../../unsaved';
import { changeLine } from './lineProps';
import { NpcMore } from './NpcMore';

interface NpcFieldsProps {
  line: PrepLineView;
  /** Without one it is somebody for one evening. */
  card: CardBrief | undefined;
}

/** What is said of somebody with a card is the card's own, and changes there. */
export function NpcFields({ line, card }: NpcFieldsProps) {
  const { id, title, body, role } = line;
  return (
    <div className="npc-fields">
      <InlineField
        key={card?.id ?? 'one-time'}
        id={`${id}-title`}
        className="line-name"
        label="Name"
        maxLength={200}
        required={card !== undefined}
        placeholder="Gate guard Bryn"
        value={card?.name ?? title}
        onCommit={(title) => (card ? changeLine(id, { title }) : nameLine(id, title))}
      />
      <WhoseCard line={line} card={card} />
      <InlineField
        id={`${id}-role`}
        label="Motivation"
        multiline
        rows={1}
        maxLength={10_000}
        placeholder="Wants: the party to leave town"
        value={role}
        onCommit={(role) => changeLine(id, { role })}
      />
      <InlineField
        id={`${id}-flaws`}
        label="Flaws"
        multiline
        rows={1}
        maxLength={10_000}
        placeholder="Flaws: drinks to forget the war"
        value={card ? card.flaws : body}
        onCommit={(flaws) =>
          card ? setAttributes(card.id, { flaws }) : changeLine(id, { body: flaws })
        }
      />
      <NpcMore line={line} card={card} />
    </div>
  );
}

/** Whoever has a card is that card, and no second person; one in History keeps its name. */
async function nameLine(id: string, title: string): Promise<unknown> {
  const known = personNamed(title);
  if (!known) return changeLine(id, { title, entityId: null });
  const tied = await changeLine(id, { title, entityId: known.id });
  if (tied !== undefined) {
    say(`${known.name} has a card: this line is about them now.`);
  }
  return tied;
}

const NEW = 'new';
const ONE_TIME = 'one-time';

/** Which card somebody is, a new one, or none. */
function WhoseCard({ line: { id, title }, card }: NpcFieldsProps) {
  const cards = useWindow((s) => s.wordLinks?.cards) ?? [];
  const [isNaming, setNaming] = useState(false);
  if (isNaming) {
    return <NewNpc lineId={id} name={card ? '' : title} onClose={() => setNaming(false)} />;
  }
  const people = cards.filter(({ type }) => type === 'NPC' || type === 'FACTION');
  const pick = (value: string) => {
    if (value === NEW) setNaming(true);
    else void changeLine(id, { entityId: value === ONE_TIME ? null : value });
  };
  return (
    <GroupedPicker
      id={`${id}-card`}
      button={card ? `Card: ${card.name}` : 'One-time NPC, no card'}
      label="Search people and factions"
      value={card?.id ?? ONE_TIME}
      groups={[
        {
          items: [
            { value: NEW, label: '+ Create new NPC…' },
            { value: ONE_TIME, label: 'One-time NPC (makes no card)' },
          ],
        },
        {
          title: 'People and factions',
          items: people.map(({ id, name }) => ({ value: id, label: name })),
        },
      ]}
      onPick={pick}
    />
  );
}

interface NewNpcProps {
  lineId: string;
  name: string;
  onClose: () => void;
}

function NewNpc({ lineId, name: first, onClose }: NewNpcProps) {
  const { typed: name, type, forget } = useUnsaved(`new NPC of ${lineId}`, first);
  const close = () => {
    forget();
    onClose();
  };
  const [make, isBusy] = useOnce(async () => {
    const { info } = useWindow.getState();
    if (!info || !name.trim()) return;
    if (personNamed(name)) {
      if ((await nameLine(lineId, name.trim())) !== undefined) close();
      return;
    }
    const card = await act('entity:create', {
      boardId: info.globalBoardId,
      type: 'NPC',
      name: name.trim(),
    });
    if (!card) return;
    close();
    await changeLine(lineId, { entityId: card.id });
  });
  return (
    <div className="btn-row">
      <input
        className="input grow"
        aria-label="Name of the new NPC"
        placeholder="Name of the new NPC"
        maxLength={200}
        autoFocus
        value={name}
        onChange={({ target }) => type(target.value)}
        onKeyDown={(event) => {
          if (event.key === 'Enter') void make();
          else if (event.key === 'Escape') onClose();
          else return;
          event.preventDefault();
        }}
      />
      <Button disabled={!name.trim() || isBusy} onClick={() => void make()}>
        Make
      </Button>
      <Button onClick={close}>Cancel</Button>
    </div>
  );
}
