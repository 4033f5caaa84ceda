import { CheckBox, Dialog, PlainTextField, Segments, SettingsForm } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { act, type LinkRequest, query, useWindow } from '@renderer/store/useWindow';
import { LINK_KIND_LABELS, LINK_KINDS, LINK_TEXT_LABELS } from '@shared/board/linkLabels';
import { type Connection, LINK_TEXT_LENGTH, type LinkRecord } from '@shared/board/secrets';
import type { SecretKind } from '@shared/store/links';
import { useEffect, useState } from 'react';
import { LinksField, newLink } from './LinksField';
import { linkProblems } from './linkProblems';

/** The one window in which a link, a secret or a clue is edited as a whole. `openLink` opens it. */
export function LinkWindow() {
  const request = useWindow((s) => s.linkWindow);
  const [loaded, setLoaded] = useState<LinkDialogProps | null>(null);
  useEffect(() => {
    if (!request) return;
    let isWanted = true;
    void load(request).then((answer) => {
      if (!isWanted) return;
      if (answer) setLoaded({ request, answer });
      else close();
    });
    return () => {
      isWanted = false;
    };
  }, [request]);
  return loaded && loaded.request === request ? <LinkDialog {...loaded} /> : null;
}

const load = ({ relationshipId, secretId }: LinkRequest) =>
  query('link:get', { relationshipId, secretId });

const close = () => useWindow.setState({ linkWindow: null });

const KINDS = LINK_KINDS.map((value) => ({ value, label: LINK_KIND_LABELS[value] }));

const TEXT_HINTS: Record<SecretKind, string> = {
  connection: 'Anything about this link (optional)',
  secret: 'What is true, and who knows it',
  clue: 'What is true, and who knows it',
};

interface LinkDialogProps {
  request: LinkRequest;
  answer: LinkRecord;
}

interface LinkForm {
  kind: SecretKind;
  text: string;
  known: boolean;
  links: Connection[];
}

function LinkDialog({ request, answer: opened }: LinkDialogProps) {
  const { relationshipId, secretId, mustInclude: needed, boardId } = request;
  const answer = useAnswer('link:get', { relationshipId, secretId }) ?? opened;
  const { record } = answer;
  const [first] = useState(() => request.start ?? [newLink(needed?.id)]);
  // The party may learn of it meanwhile, and somebody change its words: only what is changed here is stored.
  const [changed, setChanged] = useState<Partial<LinkForm>>({});
  const { kind, text, known, links }: LinkForm = {
    kind: record?.kind ?? request.kind ?? 'connection',
    text: record?.text ?? request.text ?? '',
    known: answer.known,
    links: record?.connections ?? first,
    ...changed,
  };
  const change = (part: Partial<LinkForm>) => setChanged((before) => ({ ...before, ...part }));
  // These also hold the cards that are made in this window.
  const cards = useWindow((s) => s.wordLinks?.cards) ?? answer.cards;

  const problems = linkProblems(links, needed);
  if (links.length === 0) problems.unshift('Add at least one pair of cards.');
  return (
    <Dialog open title={LINK_KIND_LABELS[kind]} kind="link" onClose={close}>
      <SettingsForm
        canSave={problems.length === 0}
        whyNot={problems.join(' ')}
        onSave={() =>
          act('link:save', {
            id: record?.id ?? null,
            kind,
            text,
            known,
            boardId,
            connections: links,
          })
        }
        onRemove={record ? () => removeRecord(record) : undefined}
        onClose={close}
      >
        <Segments
          label="Link, secret or clue"
          value={kind}
          choices={KINDS}
          onChange={(kind) => change({ kind })}
        />
        <LinksField
          links={links}
          cards={cards}
          needed={needed}
          onChange={(links) => change({ links })}
        />
        <PlainTextField
          id="link-text"
          label={LINK_TEXT_LABELS[kind]}
          placeholder={TEXT_HINTS[kind]}
          value={text}
          onCommit={(text) => change({ text })}
          multiline
          rows={4}
          maxLength={LINK_TEXT_LENGTH}
        />
        <CheckBox checked={known} onChange={(known) => change({ known })}>
          The players know this
        </CheckBox>
        <p className="hint">
          Secret and Clue: dashed on the board. Link: a plain line; its text is the description.
        </p>
      </SettingsForm>
    </Dialog>
  );
}

/** Takes what was loaded to History. */
function removeRecord({ id, connections }: NonNullable<LinkRecord['record']>): Promise<unknown> {
  if (id) return act('secret:remove', { id });
  const [link] = connections; // a plain link, and no other
  return act('relationship:setStatus', { id: link!.id, status: 'defunct' });
}
