import { WindowBarContext } from '@renderer/kit';
import { useState } from 'react';
import type { DeskKind, DeskKindKey } from '../kinds/deskKind';

/** One window on the desk: its bar, and what its kind shows below it. */
export function WindowFrame({ name, kind }: { name: DeskKindKey; kind: DeskKind }) {
  const [bar, setBar] = useState<{ title: HTMLElement; tools: HTMLElement } | null>(null);
  const [stored, setStored] = useState<object>({});
  const { Body, title } = kind;
  return (
    <section className={`dw-win kind-${name}`} aria-label={title}>
      <header
        ref={(header) => {
          if (!header || bar) return;
          const [title, tools] = header.children as unknown as [HTMLElement, HTMLElement];
          setBar({ title, tools });
        }}
        className="dw-bar"
      >
        <h2 className="dw-title">
          <span className="dw-kind">{title}</span>
        </h2>
        <div className="dw-tools" />
      </header>
      <div className="dw-body">
        {bar && (
          <WindowBarContext value={bar}>
            <Body
              fields={kind.readFields(stored)}
              update={(patch) => setStored((now) => ({ ...now, ...patch }))}
              windowId={name}
            />
          </WindowBarContext>
        )}
      </div>
    </section>
  );
}
