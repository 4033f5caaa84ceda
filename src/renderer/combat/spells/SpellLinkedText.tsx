import { openDialog, WordButton } from '@renderer/kit';
import { srdAttacks, useRulesList } from '@renderer/store/rulesLists';
import type { SrdSpell } from '@shared/rulebooks/srd';
import { Fragment } from 'react';
import { SpellInfoDialog } from './SpellInfoDialog';
import { findSpells, type Glossary } from './spellNames';

interface SpellLinkedTextProps {
  text: string;
  glossary?: Glossary;
}

const NOTHING: Glossary = {};
const NO_SPELLS: readonly SrdSpell[] = [];

/** A line in which the names of spells and powers open what they do. */
export function SpellLinkedText({ text, glossary = NOTHING }: SpellLinkedTextProps) {
  const spells = useRulesList(srdAttacks).list?.spells ?? NO_SPELLS;
  const found = findSpells(text, glossary, spells);
  const show = (name: string) =>
    openDialog((close) => (
      <SpellInfoDialog
        name={name}
        text={Object.hasOwn(glossary, name) ? glossary[name]! : ''}
        spell={spells.find((spell) => spell.name === name)}
        onClose={close}
      />
    ));
  return (
    <>
      {found.map(({ from, to, phrase }, at) => (
        <Fragment key={from}>
          {text.slice(found[at - 1]?.to ?? 0, from)}
          <WordButton className="link" onClick={() => show(phrase.text)}>
            {text.slice(from, to)}
          </WordButton>
        </Fragment>
      ))}
      {text.slice(found.at(-1)?.to ?? 0)}
    </>
  );
}
