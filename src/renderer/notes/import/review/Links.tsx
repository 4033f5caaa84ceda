import { CheckBox, Mark, Select } from '@renderer/kit';
import type { ImportDraft, LinkProposal } from '@shared/notes/import/draft';
import { BasisMark } from './BasisMark';
import { Clips } from './Clips';
import { take } from './decide';
import { PageFoot } from './PageFoot';
import { isBlocked, LINK_PHRASE_TYPES, linkPhrase, nameOfRef } from './proposals';
import { Row } from './Row';
import { changeItem, useReview } from './reviewStore';
import { useOpenItem } from './useOpenItem';

export function LinkList() {
  const draft = useReview((s) => s.draft)!;
  const { id: openId } = useOpenItem();
  return (
    <ul>
      {draft.links.map((link) => {
        const blocked = isBlocked(draft, link);
        return (
          <Row
            key={link.id}
            part="links"
            id={link.id}
            name={nameOfRef(draft, link.fromId)}
            about={`${linkPhrase(link.type)} ${nameOfRef(draft, link.toId)}`}
            state={<LinkState link={link} isBlocked={blocked} />}
            isOpen={link.id === openId}
            isTaken={link.decision === 'create'}
            isBlocked={blocked}
          />
        );
      })}
    </ul>
  );
}

function LinkState({ link, isBlocked }: { link: LinkProposal; isBlocked: boolean }) {
  if (isBlocked) return <span className="import-state">a card is left out</span>;
  return link.secret ? <span className="import-state">secret</span> : null;
}

export function LinkPage({ id }: { id: string }) {
  const draft = useReview((s) => s.draft)!;
  const link = draft.links.find((link) => link.id === id);
  if (!link) return null;
  const blocked = isBlocked(draft, link);
  const [from, to] = [link.fromId, link.toId].map((ref) => nameOfRef(draft, ref));
  return (
    <>
      <header className="import-page-head">
        <div className="import-who">
          <h2>
            {from} {linkPhrase(link.type)} {to}
          </h2>
          <BasisMark basis={link.basis} />
        </div>
      </header>
      <div className="import-body">
        <fieldset className="import-main" disabled={draft.status !== 'open'}>
          <CheckBox
            checked={link.decision === 'create' && !blocked}
            disabled={blocked || draft.status !== 'open'}
            onChange={(isWanted) => take('links', id, isWanted)}
          >
            Create this link
          </CheckBox>
          {blocked && <p className="hint">A link needs two different cards.</p>}
          <Select
            id={`link-${id}`}
            label="Kind of link"
            value={link.type}
            options={typesFor(link).map((value) => ({ value, label: linkPhrase(value) }))}
            onChange={(type) => changeItem('links', id, { type })}
          />
          <CheckBox
            checked={link.secret}
            disabled={draft.status !== 'open'}
            onChange={(secret) => changeItem('links', id, { secret })}
          >
            Secret
          </CheckBox>
        </fieldset>
        <Clips sources={link.sources} />
      </div>
      <PageFoot keys="NL" />
    </>
  );
}

const typesFor = ({ type }: LinkProposal): string[] => [...new Set([...LINK_PHRASE_TYPES, type])];

/** A card's links, on its page: the same ones as in their own list. */
export function LinksOf({ id }: { id: string }) {
  const draft = useReview((s) => s.draft)!;
  const links = draft.links.filter(({ fromId, toId }) => fromId === id || toId === id);
  if (links.length === 0) return null;
  return (
    <section className="import-links">
      <div className="import-sec">
        <h3 className="section">Its links</h3>
      </div>
      <ul>
        {links.map((link) => (
          <LinkOf key={link.id} link={link} draft={draft} id={id} />
        ))}
      </ul>
    </section>
  );
}

function LinkOf({ link, draft, id }: { link: LinkProposal; draft: ImportDraft; id: string }) {
  const blocked = isBlocked(draft, link);
  const isFrom = link.fromId === id;
  const other = nameOfRef(draft, isFrom ? link.toId : link.fromId);
  const phrase = linkPhrase(link.type);
  return (
    <li>
      <CheckBox
        checked={link.decision === 'create' && !blocked}
        disabled={blocked || draft.status !== 'open'}
        title={blocked ? 'A link needs two different cards.' : undefined}
        onChange={(isWanted) => take('links', link.id, isWanted)}
      >
        <span>
          {isFrom ? (
            <>
              {phrase} <b>{other}</b>
            </>
          ) : (
            <>
              <b>{other}</b> {phrase} {nameOfRef(draft, id)}
            </>
          )}
        </span>
      </CheckBox>
      {link.secret && <Mark tone="bad">Secret</Mark>}
    </li>
  );
}
