import { Button, Fold } from '@renderer/kit';
import { MagicLink } from '@renderer/reference/MagicLink';
import { RulesPage } from '@renderer/reference/RulesPage';
import { SpellAdvice } from '@renderer/reference/SpellAdvice';
import { SpellBody } from '@renderer/reference/SpellBody';
import { StatBlockView } from '@renderer/stats/StatBlockView';
import { useAnswerOrFailure } from '@renderer/store/useAnswer';
import type { BookRef } from '@shared/reference/bookRef';
import { isRuling, type RulesEntry, verdictFirst } from '@shared/reference/rulesEntry';
import type { MonsterRow } from '@shared/rulebooks/srd';
import { type ReactNode, useState } from 'react';
import type { Entry, EntryOf } from './entries';
import { HomebrewEditor } from './HomebrewEditor';
import { RefNote } from './RefNote';
import { RuleAdvice } from './RuleAdvice';

interface EntryBodyProps {
  entry: Entry;
  /** It is about to be written anew, and stays open whatever it is called then. */
  onEdit?: () => void;
}

/** What an open entry says, its advice last. */
export function EntryBody({ entry, onEdit }: EntryBodyProps) {
  switch (entry.kind) {
    case 'rule':
      return (
        <Own kind="rule" entry={entry} text={entry.of.text} onEdit={onEdit}>
          <RuleBody rule={entry.of} />
        </Own>
      );
    case 'spell':
      return (
        <Own kind="spell" entry={entry} text={entry.of.desc} onEdit={onEdit}>
          <SpellBody spell={entry.of} />
          <MagicLink name={entry.name} />
          <SpellAdvice name={entry.name} />
        </Own>
      );
    case 'item':
      return <RulesPage text={entry.of.desc} self={entry.name} />;
    case 'creature':
      return <CreatureBody creature={entry.of} />;
    case 'ref':
      return <RefBody of={entry.of} />;
  }
}

interface OwnProps {
  kind: 'rule' | 'spell';
  entry: EntryOf<'rule' | 'spell'>;
  text: string;
  onEdit?: () => void;
  children: ReactNode;
}

/** What comes from a homebrew file can be written anew. */
function Own({ kind, entry, text, onEdit, children }: OwnProps) {
  const [isEdited, setEdited] = useState(false);
  if (!entry.of.source) return children;
  const edit = () => {
    onEdit?.();
    setEdited(true);
  };
  if (isEdited) {
    return (
      <HomebrewEditor
        kind={kind}
        entryKey={entry.key}
        title={entry.name}
        text={text}
        onDone={() => setEdited(false)}
      />
    );
  }
  return (
    <>
      <Button look="link" className="hint" onClick={edit}>
        {kind === 'rule' ? 'Edit this homebrew entry' : 'Edit this homebrew spell'}
      </Button>
      {children}
    </>
  );
}

function RuleBody({ rule }: { rule: RulesEntry }) {
  const { id, title, text, ref } = rule;
  if (ref) return <RefNote of={ref} />;
  return (
    <>
      <RulesPage text={isRuling(id) ? verdictFirst(text) : text} self={title} />
      <RuleAdvice id={id} />
    </>
  );
}

function RefBody({ of }: { of: BookRef }) {
  return (
    <>
      <RefNote of={of} />
      {of.kind === 'spell' && <SpellAdvice name={of.name} />}
    </>
  );
}

function CreatureBody({ creature: { key, name, book } }: { creature: MonsterRow }) {
  const { answer, failure } = useAnswerOrFailure('srd:monster', { key });
  if (failure) return <p className="problem">{failure}</p>;
  if (answer === undefined) return <p className="hint">Opening…</p>;
  if (answer === null) return <p className="problem">{name} is in no rule book any more.</p>;
  const { statblock, actions, bare, description } = answer;
  if (bare) {
    return (
      <>
        <RulesPage text={description} self={name} />
        <p className="hint">{book} has no stat block for it in this file.</p>
      </>
    );
  }
  return (
    <>
      <StatBlockView
        name={name}
        statBlock={statblock}
        abilities={actions.map(({ name, kind, desc }) => ({ name, kind, description: desc }))}
      />
      {book && <p className="hint">From {book}</p>}
      {description && (
        <Fold label="Description">
          <RulesPage text={description} self={name} />
        </Fold>
      )}
    </>
  );
}
