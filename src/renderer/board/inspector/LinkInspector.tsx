import { Button } from '@renderer/kit';
import { useWindow } from '@renderer/store/useWindow';
import { findById } from '@shared/basics/findById';
import { linkWords, type RelationshipView } from '@shared/board/links';
import { editLink } from '../links/editLink';
import { HideButton } from './HideButton';

/** The selected link, with the way to the window that edits it. */
export function LinkInspector({ link }: { link: RelationshipView }) {
  const { id, type, sourceId, targetId, hidden, description } = link;
  const source = useWindow((s) => findById(s.view!.entities, sourceId));
  const target = useWindow((s) => findById(s.view!.entities, targetId));
  return (
    <>
      <h3 className="section">{titleOf(link)}</h3>
      <p>
        <b>{source?.name ?? '?'}</b> <span className="muted">{linkWords(type)}</span>{' '}
        <b>{target?.name ?? '?'}</b>
      </p>
      {description && <p className="insp-text">{description}</p>}
      <div className="btn-row">
        <Button look="main" onClick={() => editLink(id)}>
          Edit…
        </Button>
        <HideButton kind="string" id={id} hidden={hidden} />
      </div>
    </>
  );
}

function titleOf({ secretKind, isSecret }: RelationshipView): string {
  if (secretKind === 'clue') return 'Clue';
  return isSecret ? 'Secret' : 'Link';
}
