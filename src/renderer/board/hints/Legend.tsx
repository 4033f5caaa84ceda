import { useWindow } from '@renderer/store/useWindow';
import { linkWords } from '@shared/board/links';
import type { CSSProperties } from 'react';

/** What the colours and dashes of the strings mean. */
export function Legend() {
  const isEmpty = useWindow((s) => s.view!.items.length === 0);
  const kinds = useWindow((s) => s.info!.boards.stringTypes);
  if (isEmpty) return null;
  return (
    <div className="legend-room">
      <section className="legend" aria-label="Legend">
        <Line colour="var(--string)">Link</Line>
        <Line colour="var(--string)" isDashed>
          Secret link
        </Line>
        <Line colour="var(--string-resolved)">Resolved</Line>
        {kinds.map(
          ({ type, colour }) =>
            colour && (
              <Line key={type} colour={colour}>
                {linkWords(type)}
              </Line>
            ),
        )}
      </section>
    </div>
  );
}

interface LineProps {
  colour: string;
  isDashed?: boolean;
  children: string;
}

function Line({ colour, isDashed, children }: LineProps) {
  return (
    <span>
      <i className={isDashed ? 'dash' : undefined} style={{ '--c': colour } as CSSProperties} />
      {children}
    </span>
  );
}
