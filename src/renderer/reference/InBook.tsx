import { type BookRef, refPlace } from '@shared/reference/bookRef';

/** Where a thing stands that the free rules lack. */
export function InBook({ of }: { of: BookRef }) {
  const facts = [`Not in the free rules: ${refPlace(of)}`, of.desc].filter(Boolean);
  return <span title={facts.join('\n')}>In {of.book}</span>;
}
