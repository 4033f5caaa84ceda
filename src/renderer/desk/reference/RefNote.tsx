import { Button } from '@renderer/kit';
import { openRuleBookImport } from '@renderer/rulebooks/import/openRuleBookImport';
import type { BookRef } from '@shared/reference/bookRef';

/** What there is to say of an entry whose rules stand in another book. */
export function RefNote({ of: { kind, book, chapter, desc, tip, third } }: { of: BookRef }) {
  if (!third) {
    return (
      <p className="hint">
        This one isn’t in the free rules of 5e, so it can’t come with Corvane. You’ll find it in{' '}
        <b>{book}</b>, {chapter}. Have your own copy?{' '}
        <Button look="link" onClick={() => openRuleBookImport()}>
          Add rule book
        </Button>{' '}
        reads it in.
      </p>
    );
  }
  return (
    <>
      <p>{desc}</p>
      {tip && kind !== 'spell' && (
        <p>
          <b className="in">DM Tip.</b> {tip}
        </p>
      )}
      <p className="hint">
        From <b>{book}</b>, a third-party book: check with your table before you use it. This is our
        short summary; the book has the full rules.
      </p>
    </>
  );
}
