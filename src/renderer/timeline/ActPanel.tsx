import { Button, IconButton, InlineField, WordLinksContext } from '@renderer/kit';
import { act as send } from '@renderer/store/useWindow';
import { ACT_TEXT_LENGTH } from '@shared/timeline/requests';
import type { ActView, TimelineView, WhatIfView } from '@shared/timeline/view';
import { actName, momentText } from '@shared/timeline/words';
import { X } from 'lucide-react';
import { useContext, useId, useMemo, useState } from 'react';
import { ActEncounters } from './ActEncounters';
import { ActOutcomes } from './ActOutcomes';
import { ActTriggers } from './ActTriggers';
import { LinkedCardBox } from './LinkedCardBox';
import { PlannedTimes } from './PlannedTimes';
import { WhatIfPreview } from './WhatIfPreview';

interface ActPanelProps {
  view: TimelineView;
  act: ActView;
  /** Missing where the panel lies in a dialog, which has a button for it. */
  onClose?: () => void;
}

/** Everything about one act. Draw it with the act's id as its key: what is half done belongs to the act. */
export function ActPanel({ view, act, onClose }: ActPanelProps) {
  const id = useId();
  const [cardId, setCardId] = useState<string | null>(null);
  const [preview, setPreview] = useState<WhatIfView | null>(null);
  const words = useContext(WordLinksContext);
  const ownWords = useMemo(() => words && { ...words, show: setCardId }, [words]);

  const storyline = view.storylines.find(({ storylineId }) => storylineId === act.storylineId);
  const affecting = view.triggers.filter(
    ({ effect }) => effect.type !== 'set_status' && effect.actId === act.id,
  );
  const update = (patch: { title?: string; summary?: string }) =>
    send('act:update', { id: act.id, patch });

  return (
    <WordLinksContext.Provider value={ownWords}>
      <header className="side-head">
        <h2>
          {storyline?.title ?? '?'} · {actName(act.number)}
        </h2>
        {onClose && <IconButton icon={X} label="Close" onClick={onClose} />}
      </header>
      <div className="side-body act-panel">
        {cardId && <LinkedCardBox cardId={cardId} onClose={() => setCardId(null)} />}
        <InlineField
          id={`${id}-title`}
          label="Title"
          required
          maxLength={200}
          value={act.title}
          onCommit={(title) => update({ title })}
        />
        <InlineField
          id={`${id}-summary`}
          label="What happens in this act"
          multiline
          rows={3}
          maxLength={ACT_TEXT_LENGTH}
          value={act.summary}
          onCommit={(summary) => update({ summary })}
        />
        <ActEncounters act={act} />
        <PlannedTimes act={act} />
        {act.shiftedBy !== 0 && (
          <p className="hint">
            A trigger moved this act: it now runs {momentText(act.startMin)} to{' '}
            {momentText(act.endMin)}.
          </p>
        )}
        {affecting.length > 0 && (
          <p className="hint">Affected by {affecting.map(({ label }) => label).join(', ')}.</p>
        )}
        <ActOutcomes act={act} onPreview={setPreview} />
        {preview && <WhatIfPreview preview={preview} act={act} onClose={() => setPreview(null)} />}
        <ActTriggers view={view} act={act} />
        <div className="btn-row act-end">
          <Button
            look="danger"
            onClick={() => void send('act:setStatus', { id: act.id, status: 'defunct' })}
          >
            Move act to History
          </Button>
        </div>
      </div>
    </WordLinksContext.Provider>
  );
}
