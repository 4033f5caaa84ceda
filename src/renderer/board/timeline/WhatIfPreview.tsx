import { Button } from '@renderer/kit';
import type { ActView, WhatIfView } from '@shared/board/timeline/view';

interface WhatIfPreviewProps {
  preview: WhatIfView;
  act: ActView;
  onClose: () => void;
}

export function WhatIfPreview({ preview, act, onClose }: WhatIfPreviewProps) {
  const outcome = act.outcomes.find(({ id }) => id === preview.outcomeId);
  return (
    <section className="what-if" role="status">
      <h3>What if: {outcome?.label ?? '?'}</h3>
      {preview.lines.length > 0 ? (
        <ul>
          {preview.lines.map((line) => (
            <li key={line}>{line}</li>
          ))}
        </ul>
      ) : (
        <p>Nothing else would change.</p>
      )}
      <p className="hint">This is only a preview. Nothing has changed.</p>
      <Button onClick={onClose}>Close preview</Button>
    </section>
  );
}
