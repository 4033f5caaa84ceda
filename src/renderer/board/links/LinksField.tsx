import { Button, useMenu } from '@renderer/kit';
import { query } from '@renderer/store/useWindow';
import type { Connection, ConnectionView } from '@shared/board/secrets';
import { type ReactNode, useId, useState } from 'react';
import type { LinkableCard } from './CardChip';
import { ExistingLinkDialog } from './ExistingLinkDialog';
import { LinkLine } from './LinkLine';
import { linkMistakes, type NeededCard } from './linkProblems';

/** A link that still lacks its cards, or one of them. */
export const newLink = (sourceId = ''): Connection => ({ sourceId, targetId: '', type: 'KNOWS' });

interface LinksFieldProps {
  links: readonly Connection[];
  cards: readonly LinkableCard[];
  needed?: NeededCard;
  onChange: (links: Connection[]) => void;
  /** Stands beside "Add link". */
  children?: ReactNode;
}

/** The links that make up a secret, a clue or a connection: which cards they join, and how. */
export function LinksField({ links, cards, needed, onChange, children }: LinksFieldProps) {
  const labelId = useId();
  const [free, setFree] = useState<ConnectionView[] | null>(null);
  const [searched, setSearched] = useState('');
  const [newAt, setNewAt] = useState<number | null>(null);
  const add = (link: Connection) => onChange([...links, link]);
  const addNew = () => {
    setNewAt(links.length);
    add(newLink(needed?.id));
  };
  const findFreeLinks = async () => {
    const found = await query('secret:freeLinks');
    if (found) setFree(found.filter(({ id }) => !links.some((link) => link.id === id)));
  };
  const { button, menu } = useMenu('Add link', () => [
    { label: 'New link', onClick: addNew },
    { label: 'Existing link…', onClick: () => void findFreeLinks() },
  ]);
  const mistakes = linkMistakes(links, needed);
  return (
    <div className="field">
      <span id={labelId} className="field-label">
        Links
      </span>
      <ul className="link-rows" aria-labelledby={labelId}>
        {links.map((link, at) => (
          <LinkLine
            key={link.id ?? at}
            link={link}
            cards={cards}
            onChange={(changed) => onChange(links.with(at, changed))}
            onRemove={() => onChange(links.toSpliced(at, 1))}
            isNew={at === newAt}
          />
        ))}
      </ul>
      {links.length === 0 && <p className="hint">No cards yet: Add link.</p>}
      <div className="btn-row">
        <Button {...button}>Add link</Button>
        {menu}
        {children}
      </div>
      {mistakes.length > 0 && (
        <p className="problem" role="alert">
          {mistakes.join(' ')}
        </p>
      )}
      {free && (
        <ExistingLinkDialog
          links={free}
          cards={cards}
          searched={searched}
          onSearch={setSearched}
          onClose={() => setFree(null)}
          onPick={(link) => {
            setFree(null);
            add(link);
          }}
        />
      )}
    </div>
  );
}
