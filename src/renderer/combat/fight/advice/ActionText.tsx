import { WordButton } from '@renderer/kit';
import { RulesText } from '@renderer/reference/RulesText';
import type { LimitedUse } from '@shared/combat/fight/creatureTexts';
import { type HitInText, hitsIn } from '@shared/combat/fight/hitsInText';
import { isLater } from '@shared/combat/fight/leftBehind';
import { Fragment } from 'react';
import { type HitBy, offerHit } from '../picks';

interface ActionTextProps {
  text: string;
  /** All of it, where `text` is cut short. */
  full?: string;
  attackerId: string;
  /** Whom an amount is for while nobody is aimed at. */
  targetId: string | undefined;
  /** How often it can be done. */
  limit?: LimitedUse;
}

/** No line ends within "13 (1d10 + 8)". */
const unbroken = (text: string) =>
  text.replace(/ \([^)]*\)/g, (dice) => dice.replaceAll(' ', '\u00a0'));

/** What comes on later turns is dealt there. */
const hitsNow = ({ text, full = text }: ActionTextProps) =>
  hitsIn(text).filter((hit) => !isLater(full, hit));

/** What an action does. A press on its damage has all of it ready to be dealt. */
export function ActionText(props: ActionTextProps) {
  const { text } = props;
  const hits = hitsNow(props);
  const endOf = (hit?: HitInText) => hit?.to ?? 0;
  return (
    <>
      {hits.map((hit, at) => (
        <Fragment key={hit.from}>
          <RulesText>{text.slice(endOf(hits[at - 1]), hit.from)}</RulesText>
          <Damage {...props} hit={hit} />
        </Fragment>
      ))}
      <RulesText>{text.slice(endOf(hits.at(-1)))}</RulesText>
    </>
  );
}

/** Only what it deals: "17 (3d8 + 4) Cold". */
export function ActionDamage(props: ActionTextProps) {
  const { text } = props;
  return hitsNow(props).map((hit, at) => (
    <Fragment key={hit.from}>
      {at > 0 && '; '}
      <Damage {...props} hit={hit} />
      {/^[^.,;:(]*?(?= damage\b)/i.exec(text.slice(hit.to))}
    </Fragment>
  ));
}

function hitBy(text: string): HitBy {
  const isMelee = /\bmelee\b/i.test(text);
  const isRanged = /\branged\b/i.test(text);
  if (isMelee !== isRanged) return isMelee ? 'melee' : 'ranged';
  return !isMelee && /\bsav(?:e|ing throw)\b/i.test(text) ? 'save' : null;
}

function Damage({ text, attackerId, targetId, limit, hit }: ActionTextProps & { hit: HitInText }) {
  return (
    <WordButton
      className={hit.hit.length > 1 ? 'figure is-long' : 'figure'}
      title={hit.heals ? 'Ready to heal with Enter' : 'Ready to be dealt with Enter'}
      onClick={() => offerHit(attackerId, targetId, hit, hitBy(text), limit)}
    >
      {unbroken(text.slice(hit.from, hit.to))}
    </WordButton>
  );
}
