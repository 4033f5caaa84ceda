import { Button, Layer } from '@renderer/kit';
import { usePlacedUnder } from '@renderer/kit/layers/usePlaced';
import { useLayoutEffect, useRef, useState } from 'react';

/** The tools of a window, in its bar. Where they don't fit, a button opens them below it. */
export function BarOverflow({ tools }: { tools: HTMLElement }) {
  const line = useRef<HTMLDivElement>(null);
  const button = useRef<HTMLButtonElement>(null);
  const needed = useRef(0);
  const [isTight, setTight] = useState(false);
  const [isOpen, setOpen] = useState(false);

  useLayoutEffect(() => {
    const measure = () => {
      // Open below the bar they stand in a column, whose width says nothing.
      if (tools.parentElement === line.current) needed.current = tools.offsetWidth;
      const isTight = needed.current > line.current!.clientWidth + 1;
      setTight(isTight);
      if (!isTight) setOpen(false);
    };
    const observer = new ResizeObserver(measure);
    observer.observe(line.current!);
    observer.observe(tools);
    return () => observer.disconnect();
  }, [tools]);
  useLayoutEffect(() => {
    if (!isOpen) line.current!.append(tools);
  }, [isOpen, tools]);

  return (
    <div ref={line} className={isTight ? 'dw-line is-tight' : 'dw-line'}>
      {isTight && (
        <Button
          ref={button}
          look="bar"
          aria-label="More in this bar"
          aria-expanded={isOpen}
          title="Shows more tools"
          onClick={() => setOpen(!isOpen)}
        >
          ⋯
        </Button>
      )}
      {isOpen && (
        <Layer onClose={() => setOpen(false)} opener={button.current}>
          <Folded tools={tools} under={button.current!} />
        </Layer>
      )}
    </div>
  );
}

function Folded({ tools, under }: { tools: HTMLElement; under: HTMLElement }) {
  const paper = usePlacedUnder(under);
  useLayoutEffect(() => paper.current!.append(tools), [paper, tools]);
  return (
    // biome-ignore lint/a11y/useSemanticElements: buttons, no fields
    <div ref={paper} className="popover dw-folded" role="group" aria-label="More in this bar" />
  );
}
