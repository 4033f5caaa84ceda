import { Button, useOnce } from '@renderer/kit';
import { askBookName } from '@renderer/rulebooks/askBookName';
import { act } from '@renderer/store/useWindow';
import type { HomebrewPackSummary } from '@shared/rulebooks/bookRequests';
import { contentsOf } from './Shelf';

/** What an open book holds, and what can be done with it as a whole. */
export function BookActions({ book }: { book: HomebrewPackSummary }) {
  const { id, name, status } = book;
  const isActive = status === 'active';
  const [setStatus, isBusy] = useOnce(() =>
    act('homebrew:setStatus', { id, status: isActive ? 'defunct' : 'active' }),
  );
  const rename = () => askBookName(name, (name) => act('homebrew:rename', { id, name }));
  return (
    <p className="btn-row">
      <span>
        {contentsOf(book).join(' · ')}
        {!isActive && ' · in History'}
      </span>
      <Button look="link" onClick={rename}>
        Rename
      </Button>
      <Button
        look="link"
        disabled={isBusy}
        title={
          isActive
            ? 'Its creatures, spells, items and rules leave every list and suggestion (cards made from it stay)'
            : 'Its creatures, spells, items and rules come back to every list'
        }
        onClick={() => void setStatus()}
      >
        {isActive ? 'To History' : 'Bring back'}
      </Button>
    </p>
  );
}
