import { hasWebAddress } from '@shared/basics/webAddress';
import type { ReactNode } from 'react';

interface ByAiProps {
  /** "Anthropic Claude · claude-sonnet-5-5" */
  source: string;
  picture?: ReactNode;
  children?: ReactNode;
}

/** Says of what stands below it that an AI wrote it, and what the game master can do with it. */
export function ByAi({ source, picture, children }: ByAiProps) {
  return (
    <div className="by-ai">
      {picture}
      <p>
        <b>✦ AI suggestion</b> · {source}
        {children && <span>{children}</span>}
      </p>
    </div>
  );
}

/** Warns of a web address in what an AI wrote, wherever in `of` it stands. */
export function WebAddressWarning({ of }: { of: unknown }) {
  if (!hasWebAddress(JSON.stringify(of) ?? '')) return null;
  return (
    <p
      className="problem"
      role="alert"
      title="An AI can make an address up. Open only those you know."
    >
      There is a web address in this text. Do you know it?
    </p>
  );
}
