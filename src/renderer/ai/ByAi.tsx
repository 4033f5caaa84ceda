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
