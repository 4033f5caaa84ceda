import { PART_KINDS, type PartKind } from '@shared/rulebooks/bookReads';

const KEYS: Record<PartKind, string> = {
  free: 'Read free',
  check: 'Numbers don’t add up',
  rules: 'Rules',
  story: 'Story and pictures, skipped',
};
const IN_KEY: readonly PartKind[] = ['free', 'check', 'rules', 'story'];
/** A book with more parts shows several as one stripe. */
const MOST_STRIPES = 240;

/** What pointing at a stripe tells, and whether its part is wanted: a click changes that. */
export interface StripeChoice {
  title: string;
  isWanted: boolean;
  toggle: () => void;
}

interface ForeEdgeProps {
  parts: readonly PartKind[];
  /** By the place of a part. */
  choices: ReadonlyMap<number, StripeChoice>;
}

/**
 * The closed book from its side: a stripe for each part says what is in it. Whoever has no mouse finds
 * the same choices in the list of parts.
 */
export function ForeEdge({ parts, choices }: ForeEdgeProps) {
  const shown = IN_KEY.filter((kind) => parts.includes(kind));
  const isEach = parts.length <= MOST_STRIPES;
  return (
    <>
      <div className="rb-edge" aria-hidden="true">
        {stripesOf(parts, PART_KINDS).map((kind, at) => {
          const choice = isEach ? choices.get(at) : undefined;
          return (
            // biome-ignore lint/a11y/noStaticElementInteractions: a way for the mouse only
            // biome-ignore lint/a11y/useKeyWithClickEvents: the list of parts has the same for the keyboard
            <i
              // biome-ignore lint/suspicious/noArrayIndexKey: a stripe is its place
              key={at}
              data-kind={kind}
              title={choice?.title}
              className={choice && (choice.isWanted ? 'is-choice' : 'is-choice is-off')}
              onClick={choice?.toggle}
            />
          );
        })}
      </div>
      <p className="rb-key">
        {shown.map((kind) => (
          <span key={kind}>
            <i data-kind={kind} />
            {KEYS[kind]}
          </span>
        ))}
      </p>
    </>
  );
}

/** As many stripes as there is room for; of several parts, what comes `first` shows. */
export function stripesOf<Kind>(parts: readonly Kind[], first: readonly Kind[]): Kind[] {
  const each = Math.ceil(parts.length / MOST_STRIPES);
  return Array.from({ length: Math.ceil(parts.length / each) }, (_, at) => {
    const together = parts.slice(at * each, (at + 1) * each);
    return first.find((kind) => together.includes(kind))!;
  });
}
