import { Button, Icon, StorylineEmblem, useOnce } from '@renderer/kit';
import { act, say } from '@renderer/store/useWindow';
import { counted } from '@shared/basics/counted';
import { PLAIN_STORYLINE_COLOUR, storylineEmblem } from '@shared/board/storylineLooks';
import {
  DECISION_LABELS,
  isOpenProposal,
  type ReviewAction,
  type ReviewProposal,
} from '@shared/sessions/review';
import { Check } from 'lucide-react';
import { type CSSProperties, useState } from 'react';
import { decide } from './decide';
import { EditKnowledge, EditOutcome } from './EditProposal';
import { ReviewFace } from './ReviewFace';

interface ProposalsProps {
  proposals: readonly ReviewProposal[];
  sessionId: string;
}

/** What the session would change in the campaign, once the game master says so. */
export function Proposals({ proposals, sessionId }: ProposalsProps) {
  const [edited, setEdited] = useState<string | null>(null);
  const open = proposals.filter(isOpenProposal).length;
  const [approveAll, isBusy] = useOnce(async () => {
    const count = await act('review:approveAll', { sessionId });
    if (count) say(`Approved ${counted(count, 'change')}`);
  });
  return (
    <section aria-labelledby="review-changes">
      <header className="ledger-head">
        <h2 id="review-changes">Proposed changes</h2>
        <Button look="main" disabled={open === 0 || isBusy} onClick={() => void approveAll()}>
          Approve all unflagged{open > 0 && ` (${open})`}
        </Button>
      </header>
      {proposals.length === 0 && (
        <p className="none">
          Nothing to approve: no storyline acts ended, and the party learnt nothing new of anybody.
        </p>
      )}
      <ul className="changes">
        {proposals.map((proposal) => (
          <Proposal
            key={proposal.key}
            proposal={proposal}
            sessionId={sessionId}
            isEdited={edited === proposal.key && !proposal.decision}
            onEdit={(isOpen) => setEdited(isOpen ? proposal.key : null)}
          />
        ))}
      </ul>
      {proposals.every(({ decision }) => !decision) && (
        <p className="hint">
          Nothing here has changed your campaign yet. Select Approve to apply the changes.
        </p>
      )}
    </section>
  );
}

interface ProposalProps {
  proposal: ReviewProposal;
  sessionId: string;
  isEdited: boolean;
  onEdit: (isOpen: boolean) => void;
}

function Proposal({ proposal, sessionId, isEdited, onEdit }: ProposalProps) {
  const { key, name, what, sub, before, after, decision } = proposal;
  const isAct = proposal.kind === 'act';
  const isClear = !isAct || proposal.outcomeId !== null;
  const [send, isBusy] = useOnce((action: ReviewAction) => decide(sessionId, { key, action }));
  const word = (action: ReviewAction, label: string) => (
    <button type="button" className="word" disabled={isBusy} onClick={() => void send(action)}>
      {label}
    </button>
  );
  return (
    <li data-decision={decision?.decision} aria-label={what}>
      <div className="change">
        <div className="what">
          {isAct ? (
            <StoryFace storyline={proposal.storyline} />
          ) : (
            <ReviewFace card={proposal.card} />
          )}
          <b>{name}</b>
          <span>{sub}</span>
        </div>
        <s>{before}</s>
        <span className="arrow" aria-hidden="true">
          →
        </span>
        <span className={isClear ? 'after' : 'after is-open'}>{after}</span>
        <div className="decide">
          {decision ? (
            <>
              <span className="done">
                {decision.decision === 'approved' && (
                  <span className="seal">
                    <Icon icon={Check} />
                  </span>
                )}
                {DECISION_LABELS[decision.decision]}
              </span>
              {decision.decision !== 'approved' && word('reopen', 'Reopen')}
            </>
          ) : (
            <>
              {isClear && (
                <Button icon={Check} disabled={isBusy} onClick={() => void send('approve')}>
                  Approve
                </Button>
              )}
              <button
                type="button"
                className="word"
                aria-expanded={isEdited}
                onClick={() => onEdit(!isEdited)}
              >
                {isClear ? 'Edit' : 'Choose…'}
              </button>
              {word('reject', 'Reject')}
              {word('flag', 'Flag')}
            </>
          )}
        </div>
      </div>
      {isAct &&
        proposal.ripples.map((ripple) => (
          <p key={ripple} className="ripple">
            ↳ Ripple from the change above · {ripple}
            <span>Follows the decision above</span>
          </p>
        ))}
      {isEdited &&
        (isAct ? (
          <EditOutcome proposal={proposal} sessionId={sessionId} onDone={() => onEdit(false)} />
        ) : (
          <EditKnowledge proposal={proposal} sessionId={sessionId} onDone={() => onEdit(false)} />
        ))}
    </li>
  );
}

function StoryFace({
  storyline: { id, emblem, colour },
}: {
  storyline: { id: string; emblem: string | null; colour: string | null };
}) {
  const style = { '--sc': colour ?? PLAIN_STORYLINE_COLOUR } as CSSProperties;
  return (
    <span className="story-face" style={style}>
      <StorylineEmblem emblem={storylineEmblem(id, emblem)} size={30} />
    </span>
  );
}
