import { Button, glide } from '@renderer/kit';
import { useOnNew } from '@renderer/kit/useOnNew';
import type { ActView, WhatIfView } from '@shared/timeline/view';
import { useRef } from 'react';

interface WhatIfPreviewProps {
  preview: WhatIfView;
  act: ActView;
  onClose: () => void;
}

export function WhatIfPreview({ preview, act, onClose }: WhatIfPreviewProps) {
  const outcome = act.outcomes.find(({ id }) => id === preview.outcomeId);
  const section = useRef<HTMLElement>(null);
  useOnNew(preview, () => section.current!.scrollIntoView({ block: 'nearest', behavior: glide() }));
  return (
    <section ref={section} className="what-if" role="status">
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
