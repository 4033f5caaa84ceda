import { GroupedPicker, IconButton, Mark, Segments } from '@renderer/kit';
import { useOtherCards } from '@renderer/store/useOtherCards';
import { useWindow } from '@renderer/store/useWindow';
import { shortened } from '@shared/basics/shortened';
import { LINK_KIND_LABELS, LINK_KINDS } from '@shared/board/linkLabels';
import { linkWords } from '@shared/board/links';
import type { ConnectionView } from '@shared/board/secrets';
import type { SecretKind } from '@shared/store/links';
import { ArrowUpRight } from 'lucide-react';
import { Fragment, useState } from 'react';
import { Panel } from '../panels/Panel';
import { useSheet } from '../useSheet';
import { linkRows, type SheetLinkRow } from './linkRows';

const FILTERS = [
  { value: 'all', label: 'All' },
  ...LINK_KINDS.map((kind) => ({ value: kind, label: `${LINK_KIND_LABELS[kind]}s` })),
] as const;

/** Every link, secret and clue that touches the card. */
export function SheetLinksPanel() {
  const rows = linkRows(useSheet().sheet);
  const [filter, setFilter] = useState<'all' | SecretKind>('all');
  const groups = LINK_KINDS.filter((kind) => filter === 'all' || filter === kind)
    .map((kind) => ({ kind, rows: rows.filter((row) => row.kind === kind) }))
    .filter((group) => group.rows.length > 0);
  return (
    <Panel
      title="Links, secrets and clues"
      end={
        <>
          <AddLink rows={rows} />
          <Segments label="Show" value={filter} choices={FILTERS} onChange={setFilter} />
        </>
      }
    >
      {rows.length === 0 && (
        <p className="hint">
          No links yet. Add one here; or on the board turn on Links and drag the card’s round pin to
          another card.
        </p>
      )}
      {groups.map(({ kind, rows }) => (
        <section key={kind}>
          <h4 className="caps">{LINK_KIND_LABELS[kind]}s</h4>
          <ul className="sheet-links">
            {rows.map((row) => (
              <LinkRow key={row.key} row={row} />
            ))}
          </ul>
        </section>
      ))}
    </Panel>
  );
}

function AddLink({ rows }: { rows: SheetLinkRow[] }) {
  const { sheet, card, fieldId } = useSheet();
  const listed = new Set(rows.map(({ secretId }) => secretId));
  const others = sheet.secrets.filter(({ id }) => !listed.has(id));
  const mustInclude = { id: card.id, name: card.name };
  const pick = (picked: string) => {
    const { openLink } = useWindow.getState();
    const kind = LINK_KINDS.find((kind) => kind === picked);
    if (!kind) openLink({ secretId: picked, mustInclude });
    else {
      const start = [{ sourceId: card.id, targetId: '', type: 'KNOWS' }];
      openLink({ kind, start, mustInclude });
    }
  };
  return (
    <GroupedPicker
      id={fieldId('add-link')}
      button="+ Add…"
      label="Search the secrets and clues"
      groups={[
        { items: LINK_KINDS.map((kind) => ({ value: kind, label: `${LINK_KIND_LABELS[kind]}…` })) },
        {
          title: 'An existing one',
          items: others.map(({ id, kind, text, label }) => ({
            value: id,
            label: `${LINK_KIND_LABELS[kind]}: ${shortened(text, 50) || label}`,
          })),
        },
      ]}
      onPick={pick}
    />
  );
}

function LinkRow({ row }: { row: SheetLinkRow }) {
  const { id } = useSheet().card;
  const { openLink, openSheet } = useWindow.getState();
  const touching = row.conns.find(({ sourceId, targetId }) => [sourceId, targetId].includes(id))!;
  const otherId = touching.sourceId === id ? touching.targetId : touching.sourceId;
  return (
    <li>
      <span className={`link-badge k-${row.kind}`}>{LINK_KIND_LABELS[row.kind]}</span>
      <button
        type="button"
        className="go"
        title="Edit in the Link window"
        onClick={() =>
          openLink(row.secretId ? { secretId: row.secretId } : { relationshipId: row.relId })
        }
      >
        <span>
          {row.conns.map((link, at) => (
            <Fragment key={link.id}>
              {at > 0 && ' · '}
              <LinkSentence link={link} />
            </Fragment>
          ))}
        </span>
        {row.text && <span className="muted">{row.text}</span>}
      </button>
      {row.known && <Mark tone="good">Party knows</Mark>}
      <IconButton
        icon={ArrowUpRight}
        label="Open the other card’s sheet"
        onClick={() => void openSheet(otherId)}
      />
    </li>
  );
}

/** "member of The Drowned Guard" from this card, the whole sentence between others. */
function LinkSentence({ link: { sourceId, targetId, type } }: { link: ConnectionView }) {
  const { card } = useSheet();
  const others = useOtherCards(card.id);
  const nameOf = (id: string) =>
    id === card.id ? card.name : (others.find((other) => other.id === id)?.name ?? '?');
  return (
    <>
      {sourceId !== card.id && <b>{nameOf(sourceId)} </b>}
      <i>{linkWords(type)}</i> <b>{nameOf(targetId)}</b>
    </>
  );
}
