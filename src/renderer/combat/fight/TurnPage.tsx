import {
  Button,
  CheckBox,
  Dialog,
  DialogFoot,
  Icon,
  IconButton,
  PlainTextField,
  useDraft,
} from '@renderer/kit';
import { useOnNew } from '@renderer/kit/useOnNew';
import { Pips } from '@renderer/stats/sheet/Pips';
import { conditionName } from '@shared/combat/fight/changes';
import type { CombatantInfo, CombatView } from '@shared/combat/fight/fightView';
import { combatantHints, deathSaveHint } from '@shared/combat/fight/hints';
import { hitsIn } from '@shared/combat/fight/hitsInText';
import { ABOUT_LAIR, hasLair, legendaryActionsNow } from '@shared/combat/fight/lair';
import { mostUses, usesLeft } from '@shared/combat/fight/limitedUses';
import { harmBy } from '@shared/combat/fight/owedSaves';
import { sizeNow } from '@shared/combat/fight/splitting';
import type { Combatant } from '@shared/combat/fight/state';
import { effectStrikes } from '@shared/combat/fight/strikes';
import { CONDITIONS, conditionWords } from '@shared/combat/fight/words';
import { Maximize2, X } from 'lucide-react';
import { type FormEvent, useRef, useState } from 'react';
import { BattlePlanner } from '../planner/BattlePlanner';
import { SpellLinkedText } from '../spells/SpellLinkedText';
import { Auras } from './Auras';
import { Actions } from './advice/Actions';
import { ActionText } from './advice/ActionText';
import { AdviceAi } from './advice/AdviceAi';
import { Likely } from './advice/Likely';
import { Morale } from './advice/Morale';
import { useGlossary } from './advice/useGlossary';
import { addExhaustion } from './cardResources';
import { changeFight } from './changeFight';
import { levelOf, OUT_LABELS } from './Fighter';
import { FighterFace } from './FighterFace';
import { OwedSaves } from './OwedSaves';
import { NO_CONDITION, typeCondition, usePicks } from './picks';
import { Resources } from './Resources';
import { roundsIn } from './roundsIn';
import { UsePips } from './UsePips';

interface TurnPageProps {
  fight: CombatView;
  one: Combatant;
  onMore: (id: string) => void;
}

/** Everything about the one who is picked, else about the one whose turn it is. */
export function TurnPage({ fight, one, onMore }: TurnPageProps) {
  const { state, info } = fight;
  const isOver = fight.status === 'ended';
  const card = info[one.entityId ?? ''];
  const page = useRef<HTMLDivElement>(null);
  // Another one's attacks are on top again.
  useOnNew(one.id, () => page.current?.scrollTo(0, 0));
  return (
    <>
      <PageHead one={one} card={card} />
      {!isOver && <SetState one={one} isCharacter={!!card?.pc} key={one.id} />}
      <div ref={page} className="read-on">
        {!isOver && (
          <OwedSaves one={one} card={card} strikes={effectStrikes(one, state.effects, card)} />
        )}
        {!isOver &&
          state.combatants.map((other) => (
            <OwedSaves key={other.id} one={other} own={harmBy(other, one.id)} />
          ))}
        {!isOver && <Auras fight={fight} one={one} />}
        <Hints
          one={one}
          lines={isOver ? [] : combatantHints(state, one, card)}
          urgent={deathSaveHint(one)}
          card={card}
        />
        {!isOver && card && <Legendary one={one} card={card} />}
        <Conditions one={one} isOver={isOver} />
        {card?.pc && one.entityId && (
          <Resources cardId={one.entityId} name={one.name} card={card} pc={card.pc} />
        )}
        {!isOver && <Likely fight={fight} one={one} />}
        {!isOver && <AdviceAi fight={fight} one={one} />}
        {card && <Actions fight={fight} one={one} card={card} />}
        {!isOver && <Morale fight={fight} />}
        {!isOver && <BattlePlanner encounterId={fight.encounterId} />}
        <Notes one={one} isOver={isOver} key={one.id} />
        <p className="btn-row">
          <Button look="link" aria-haspopup="dialog" onClick={() => onMore(one.id)}>
            Rounds and uses…
          </Button>
          {!isOver && (
            <Button look="link" onClick={() => void changeFight({ kind: 'takeOut', id: one.id })}>
              Take {one.name} out of the list
            </Button>
          )}
        </p>
        <Story log={state.log} />
      </div>
    </>
  );
}

function PageHead({ one, card }: { one: Combatant; card?: CombatantInfo }) {
  const kind = [sizeNow(one, card?.size), card?.creatureType.toLowerCase()]
    .filter(Boolean)
    .join(' ');
  return (
    <header className="turn-head">
      <FighterFace card={card} width={76} />
      <div>
        <h2>{one.name}</h2>
        <p className="muted">{[kind, levelOf(one, card)].filter(Boolean).join(' · ')}</p>
        {/* biome-ignore lint/a11y/useSemanticElements: figures, no fields */}
        <div className="turn-figs" role="group" aria-label="Numbers">
          <span>
            AC <b>{one.ac || '?'}</b>
          </span>
          <span>
            HP <b>{one.hp || one.maxHp ? one.hp : '?'}</b>
            <i>
              /{one.maxHp || '?'}
              {one.tempHp > 0 && ` +${one.tempHp}`}
            </i>
          </span>
          <span title="The DC of its saving throws">
            DC <b>{dcWords(card)}</b>
          </span>
          <span title="Passive Perception">
            PP <b>{card?.pp ?? '–'}</b>
          </span>
        </div>
      </div>
    </header>
  );
}

/** "14–19" of a dragon whose breath is harder to withstand than its spells. */
function dcWords(card?: CombatantInfo): string {
  const dcs = card?.saveDcs ?? [];
  if (dcs.length > 1) return `${dcs[0]}–${dcs.at(-1)}`;
  return String(card?.saveDc ?? '–');
}

function SetState({ one, isCharacter }: { one: Combatant; isCharacter: boolean }) {
  const { id, entityId, name, out } = one;
  const { name: condition, rounds } = usePicks((s) => s.conditions[id] ?? NO_CONDITION);
  const form = useRef<HTMLFormElement>(null);
  /** Takes the words out of their field first: what is typed meanwhile stays. */
  const add = async () => {
    typeCondition(id, NO_CONDITION);
    // The keys of the fight work again.
    if (form.current?.contains(document.activeElement))
      (document.activeElement as HTMLElement).blur();
    const given = { name: condition.trim().slice(0, 60), rounds: roundsIn(rounds) };
    const isLevel = isCharacter && conditionName(given.name) === 'Exhaustion';
    const answer = isLevel
      ? await addExhaustion(entityId!)
      : await changeFight({ kind: 'addCondition', id, condition: given });
    const isEmpty = !usePicks.getState().conditions[id]?.name;
    if (answer === undefined && isEmpty) typeCondition(id, { name: condition, rounds });
  };
  const onSubmit = (event: FormEvent) => {
    event.preventDefault();
    if (condition.trim()) void add();
  };
  return (
    <form ref={form} className="set-state" data-nothing-lost onSubmit={onSubmit}>
      <input
        className="input"
        list="fight-conditions"
        placeholder="Condition…"
        aria-label={`Condition for ${name}`}
        maxLength={60}
        value={condition}
        onChange={({ target }) => typeCondition(id, { name: target.value })}
      />
      <datalist id="fight-conditions">
        {CONDITIONS.map((known) => (
          <option key={known} value={known} />
        ))}
      </datalist>
      <input
        className="input"
        placeholder="rounds"
        aria-label="Rounds (empty: until removed)"
        inputMode="numeric"
        maxLength={6}
        value={rounds}
        onChange={({ target }) => typeCondition(id, { rounds: target.value })}
      />
      <Button submit disabled={!condition.trim()}>
        Add
      </Button>
      <select
        className="select"
        aria-label={`${name} in the fight`}
        value={out ?? ''}
        onChange={({ target }) =>
          void changeFight({ kind: 'out', id, out: (target.value || null) as Combatant['out'] })
        }
      >
        <option value="">In the fight</option>
        {Object.entries(OUT_LABELS).map(([value, label]) => (
          <option key={value} value={value}>
            {label}
          </option>
        ))}
      </select>
    </form>
  );
}

interface HintsProps {
  one: Combatant;
  lines: readonly string[];
  /** The one of them that stands out: it has to be rolled now. */
  urgent: string | null;
  card?: CombatantInfo;
}

function Hints({ one, lines, urgent, card }: HintsProps) {
  const glossary = useGlossary(card);
  const others = lines.filter((line) => line !== urgent);
  return (
    <>
      {urgent && lines.includes(urgent) && <p className="first">{urgent}</p>}
      {others.length > 0 && (
        <ul className="aims">
          {others.map((line) => (
            <li key={line}>
              {hitsIn(line).length > 0 ? (
                // The 15 hit points of a troll's Regeneration are a press away.
                <ActionText text={line} attackerId={one.id} targetId={undefined} />
              ) : (
                <SpellLinkedText text={line} glossary={glossary} />
              )}
            </li>
          ))}
        </ul>
      )}
    </>
  );
}

/** What it can do out of turn, and how often it still turns a failed save into a success. */
function Legendary({ one, card }: { one: Combatant; card: CombatantInfo }) {
  const { id, legendaryUsed: used } = one;
  const { limited } = card;
  const most = legendaryActionsNow(one, card);
  return (
    <>
      {hasLair(card) && (
        <CheckBox
          checked={one.inLair}
          title={ABOUT_LAIR}
          onChange={(on) => void changeFight({ kind: 'lair', id, on })}
        >
          In its lair
        </CheckBox>
      )}
      {most > 0 && (
        <p
          className="legendary"
          title="At the end of other creatures’ turns; back at the start of its own"
        >
          Legendary actions: {Math.max(0, most - used)} of {most} left
          <Pips
            label="Legendary action"
            total={most}
            used={used}
            most={most}
            onChange={(next) => changeFight({ kind: 'legendaryUsed', id, count: next(used) })}
          />
        </p>
      )}
      {limited
        .filter(({ kind }) => kind === 'legendaryResist')
        .map((limit) => (
          <p key={limit.key} className="legendary" title="Turns a failed save into a success">
            {limit.name}: {usesLeft(one, limit)} of {mostUses(one, limit)} left
            <UsePips one={one} limit={limit} />
          </p>
        ))}
    </>
  );
}

function Conditions({ one, isOver }: { one: Combatant; isOver: boolean }) {
  const { id, conditions, name } = one;
  if (conditions.length === 0) return null;
  return (
    <ul className="conds-on" aria-label={`Conditions on ${name}`}>
      {conditions.map((condition) => {
        const spell = condition.src?.slice(condition.src.indexOf(':') + 1);
        return (
          <li
            key={`${condition.name} ${condition.src}`}
            className="chip"
            title={spell && `From ${spell} (ends with its concentration)`}
          >
            {conditionWords(one, condition)}
            {condition.rounds && ` (${condition.rounds} rd)`}
            {!isOver && (
              <button
                type="button"
                aria-label={`Remove ${condition.name} from ${name}`}
                onClick={() =>
                  void changeFight({ kind: 'removeCondition', id, name: condition.name })
                }
              >
                <Icon icon={X} size={12} />
              </button>
            )}
          </li>
        );
      })}
    </ul>
  );
}

const saveNotes = (id: string) => (notes: string) => changeFight({ kind: 'notes', id, notes });

function Notes({ one, isOver }: { one: Combatant; isOver: boolean }) {
  const { id, name, notes } = one;
  const [isLarge, setLarge] = useState(false);
  return (
    <section className="fighter-notes">
      <PlainTextField
        id={`fight-notes-${id}`}
        label={`Notes for ${name}`}
        multiline
        rows={2}
        maxLength={20_000}
        placeholder="Position, targets, spells used…"
        disabled={isOver}
        value={notes}
        onCommit={saveNotes(id)}
      />
      <IconButton
        icon={Maximize2}
        label={`Open notes for ${name}`}
        title="Open the notes in a larger window"
        onClick={() => setLarge(true)}
      />
      {isLarge && <NotesDialog one={one} isOver={isOver} onClose={() => setLarge(false)} />}
    </section>
  );
}

interface NotesDialogProps {
  one: Combatant;
  isOver: boolean;
  onClose: () => void;
}

/** The text stores itself, however the dialog is closed. */
function NotesDialog({ one: { id, name, notes }, isOver, onClose }: NotesDialogProps) {
  const draft = useDraft({ value: notes, onCommit: saveNotes(id) });
  return (
    <Dialog title={`Notes: ${name}`} open wide onClose={onClose}>
      <textarea
        className="area"
        data-nothing-lost
        aria-label={`Notes for ${name}`}
        rows={18}
        maxLength={20_000}
        placeholder="Position, targets, plans, spells used, what it knows…"
        disabled={isOver}
        value={draft.text}
        onChange={({ target }) => draft.type(target.value)}
        onBlur={draft.commit}
      />
      <DialogFoot>
        <Button look="main" onClick={onClose}>
          {isOver ? 'Close' : 'Save and close'}
        </Button>
      </DialogFoot>
    </Dialog>
  );
}

const LINES_SHOWN = 40;

function Story({ log }: { log: readonly string[] }) {
  const newest = log.slice(-LINES_SHOWN).reverse();
  return (
    <section>
      <h3 className="section">What happened</h3>
      <ol className="fight-log" reversed start={newest.length}>
        {newest.map((line, at) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: counted from the first line of the fight
          <li key={log.length - at}>{line}</li>
        ))}
      </ol>
    </section>
  );
}
