import { IconButton } from '@renderer/kit';
import { useWindow } from '@renderer/store/useWindow';
import { linkKinds, linkWords } from '@shared/board/links';
import type { Connection } from '@shared/board/secrets';
import { X } from 'lucide-react';
import { useState } from 'react';
import { CardChip, type LinkableCard } from './CardChip';
import { NewKindDialog } from './NewKindDialog';

const NEW_KIND = '__new__';

interface LinkLineProps {
  link: Connection;
  cards: readonly LinkableCard[];
  onChange: (link: Connection) => void;
  onRemove: () => void;
  /** It was just added: its cards are picked next. */
  isNew: boolean;
}

/** One link of a secret: a card, the kind of link, and the other card. */
export function LinkLine({ link, cards, onChange, onRemove, isNew }: LinkLineProps) {
  const ownKinds = useWindow((s) => s.info!.boards.stringTypes);
  const [isNaming, setNaming] = useState(false);
  const kinds = new Set([...linkKinds(ownKinds), link.type]);
  const change = (part: Partial<Connection>) => onChange({ ...link, ...part });
  return (
    <li className="link-row">
      <CardChip
        cards={cards}
        cardId={link.sourceId}
        onPick={(sourceId) => change({ sourceId })}
        autoFocus={isNew && !link.sourceId}
      />
      <select
        className="select"
        aria-label="Kind of link"
        value={link.type}
        onChange={({ target }) =>
          target.value === NEW_KIND ? setNaming(true) : change({ type: target.value })
        }
      >
        {[...kinds].map((type) => (
          <option key={type} value={type}>
            {linkWords(type)}
          </option>
        ))}
        <option value={NEW_KIND}>+ New kind of link…</option>
      </select>
      <CardChip
        cards={cards}
        cardId={link.targetId}
        onPick={(targetId) => change({ targetId })}
        autoFocus={isNew && !!link.sourceId && !link.targetId}
      />
      <IconButton
        icon={X}
        label="Remove this link"
        title="Remove this link (moves to History)"
        onClick={onRemove}
      />
      {isNaming && (
        <NewKindDialog onAdded={(type) => change({ type })} onClose={() => setNaming(false)} />
      )}
    </li>
  );
}
