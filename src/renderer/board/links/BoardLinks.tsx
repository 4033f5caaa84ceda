import { Fold, Select } from '@renderer/kit';
import { useBoardPrefs } from '@renderer/store/preferences/useBoardPrefs';
import { useWindow } from '@renderer/store/useWindow';
import { findById } from '@shared/basics/findById';
import { linkWords } from '@shared/board/links';
import { Fragment, useId, useMemo, useState } from 'react';
import { KindLine } from './KindLine';
import { LinkList } from './LinkList';
import { countKinds, inOrder, shownKinds } from './linkLists';
import { NewKindForm } from './NewKindForm';
import { SharedLinks } from './SharedLinks';

/** Every link of the board, and the kinds there are. */
export function BoardLinks() {
  const links = useWindow((s) => s.view!.relationships);
  const cards = useWindow((s) => s.view!.entities);
  const ownKinds = useWindow((s) => s.info!.boards.stringTypes);
  const { showKnown, showSecret } = useBoardPrefs();
  const selectId = useId();
  const [chosen, setChosen] = useState('');

  const counts = useMemo(() => countKinds(links), [links]);
  const kinds = useMemo(() => shownKinds(ownKinds, counts), [ownKinds, counts]);
  const kind = counts.has(chosen) ? chosen : ''; // its last link may be gone
  const [plain, secret] = useMemo(() => {
    const ofKind = kind ? links.filter(({ type }) => type === kind) : links;
    const ordered = inOrder(ofKind, (id) => findById(cards, id)?.name ?? '?');
    return [ordered.filter((link) => !link.isSecret), ordered.filter((link) => link.isSecret)];
  }, [links, cards, kind]);

  const options = kinds
    .filter((type) => counts.has(type))
    .map((type) => ({ value: type, label: `${linkWords(type)} (${counts.get(type)})` }));
  const lists = [
    { title: 'Links', links: showKnown ? plain : [] },
    { title: 'Secrets and clues', links: showSecret ? secret : [] },
  ].filter((list) => list.links.length > 0);
  return (
    <>
      <Select
        id={selectId}
        label="Kind"
        value={kind}
        options={[{ value: '', label: `All kinds (${links.length})` }, ...options]}
        onChange={setChosen}
      />
      {lists.length === 0 && (
        <p className="hint">
          No links{kind && ' of this kind'} here yet. Drag a card’s round pin to another card to
          link them.
        </p>
      )}
      {lists.map(({ title, links }) => (
        <Fragment key={title}>
          <h4 className="field-label">
            {title} ({links.length})
          </h4>
          <LinkList label={title} links={links} />
        </Fragment>
      ))}

      <h3 className="section">Kinds of link</h3>
      <ul className="link-kinds">
        {kinds.map((type) => (
          <KindLine key={type} type={type} count={counts.get(type) ?? 0} />
        ))}
      </ul>
      <NewKindForm />
      <Fold label="Advanced">
        <SharedLinks />
      </Fold>
    </>
  );
}
