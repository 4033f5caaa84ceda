import { CardPicture, IconButton, LinkedText, TypeEmblem } from '@renderer/kit';
import { useWindow } from '@renderer/store/useWindow';
import type { PrepLineView } from '@shared/sessions/prep';
import type { CardBrief } from '@shared/sessions/wordLinks';
import { IdCard } from 'lucide-react';
import { useIsOpen, writeLine } from '../openLine';
import { usePrep } from '../prepContext';
import { PopOut } from '../sections/PopOut';
import type { LineProps } from './lineProps';
import { NpcFields } from './NpcFields';
import { LineTools } from './PrepLine';
import { SheetParts } from './SheetParts';

/** Somebody for tonight: who they are and what they want, in a sentence. */
export function NpcLine({ staysOpen = false, ...props }: LineProps & { staysOpen?: boolean }) {
  const { line } = props;
  const { isAlone } = usePrep();
  const isOpen = useIsOpen(line.id) || staysOpen;
  const card = useWindow((s) => s.wordLinks?.cards.find(({ id }) => id === line.entityId));
  const openCard = () => void useWindow.getState().openSheet(line.entityId!);
  const name = card?.name || line.title || 'New NPC';
  return (
    <li
      className="prep-line is-person pointable"
      data-row={line.id}
      data-tab-leads-on
      data-open={isOpen || undefined}
    >
      {card?.picture ? (
        <CardPicture card={{ attributes: { picture: card.picture } }} width={84} />
      ) : (
        <TypeEmblem type={card?.type ?? 'NPC'} size={42} />
      )}
      <div className="line-body">
        {isOpen ? (
          <NpcFields line={line} card={card} />
        ) : (
          <InWords line={line} card={card} name={name} />
        )}
        <SheetParts line={line} />
      </div>
      {isOpen && (
        <div className="person-tools">
          <LineTools {...props} menu={card && [{ label: 'Open card', onClick: openCard }]}>
            {card && <IconButton icon={IdCard} label="Open card" onClick={openCard} />}
          </LineTools>
          {!isAlone && (
            <PopOut part={`npc:${line.id}`} label="Open this NPC in a window of its own" />
          )}
        </div>
      )}
    </li>
  );
}

interface InWordsProps {
  line: PrepLineView;
  card: CardBrief | undefined;
  name: string;
}

function InWords({ line, card, name }: InWordsProps) {
  const flaws = card ? card.flaws : line.body;
  const wish = wishOf(line.role);
  return (
    // biome-ignore lint/a11y: the name in it does the same for keys
    <p
      className="in-words"
      onClick={({ target }) => {
        if (!(target as Element).closest('.linked')) void writeLine(line.id);
      }}
    >
      <button type="button" title="Change">
        {name}
      </button>
      {wish && (
        <>
          {/^\p{Ll}/u.test(wish) ? ' wants ' : ': '}
          <LinkedText text={wish} />
        </>
      )}
      {flaws && (
        <>
          {' '}
          <i>
            <LinkedText text={flaws} />
          </i>
        </>
      )}
    </p>
  );
}

/** A motivation as it goes on after "wants", where it does; others begin with a capital letter. */
function wishOf(role: string): string {
  const wish = role
    .trim()
    .replace(/^wants\s+/i, '')
    .replace(/^(To|The|A|An|His|Her|Their)\b/, (word) => word.toLowerCase());
  return wish && !/[.!?…]$/.test(wish) ? `${wish}.` : wish;
}
