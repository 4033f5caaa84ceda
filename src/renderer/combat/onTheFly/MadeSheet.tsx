import { Button, Icon, IconButton } from '@renderer/kit';
import { srdMonsters, useRulesList } from '@renderer/store/rulesLists';
import type { GenPerson, GenTavern } from '@shared/combat/generatorRequests';
import { X } from 'lucide-react';
import type { MadeUp } from './madeUp';

interface MadeSheetProps {
  made: MadeUp;
  isKeeping: boolean;
  onRoll: () => void;
  onKeep: (stash: boolean) => void;
  onDismiss: () => void;
}

/** A person or a tavern that was just made up. */
export function MadeSheet({ made, isKeeping, onRoll, onKeep, onDismiss }: MadeSheetProps) {
  const { kind, payload } = made;
  return (
    <article className="made on-paper">
      <header>
        <Icon icon={kind === 'tavern' ? 'emblem-tankard' : 'emblem-npc'} className="emblem" />
        <div>
          <p className="made-state">Suggested · not saved yet</p>
          <h2>{payload.name}</h2>
          <p>{kind === 'tavern' ? `Tonight: ${payload.dish}` : payload.summary}</p>
        </div>
        <IconButton icon={X} label="Dismiss" onClick={onDismiss} />
      </header>
      <div className="made-body" role="status">
        {kind === 'tavern' ? <Guests tavern={payload} /> : <Facts person={payload} />}
        <p className="hint">Everything it makes is editable afterwards, like any other card.</p>
      </div>
      <footer>
        <Button autoFocus onClick={onRoll}>
          Roll again
        </Button>
        <Button disabled={isKeeping} onClick={() => onKeep(true)}>
          Save for later
        </Button>
        <Button look="main" disabled={isKeeping} onClick={() => onKeep(false)}>
          Put on the board
        </Button>
      </footer>
    </article>
  );
}

function Facts({ person }: { person: GenPerson }) {
  const { list } = useRulesList(srdMonsters);
  const { book = 'the rules' } = list?.find(({ name }) => name === person.statblockName) ?? {};
  return (
    <ul className="made-facts">
      <li>
        Wants <b>{person.wants}</b>.
      </li>
      <li>
        Quirk: <b>{person.quirk}</b>.
      </li>
      <li>
        Stat block: {person.statblockName} (in {book})
      </li>
    </ul>
  );
}

function Guests({ tavern: { keeper, patrons, rumour } }: { tavern: GenTavern }) {
  return (
    <>
      <ul className="guests">
        {[keeper, ...patrons].map((guest, at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: two guests may share a name
          <li key={at}>
            <b>{guest.name}</b> {guest.summary}
          </li>
        ))}
      </ul>
      <p className="rumour">
        <b>Rumour</b> {rumour}
      </p>
    </>
  );
}
