import { Button, openDialog, useMenu, WordButton } from '@renderer/kit';
import { srdAttacks, useRulesList } from '@renderer/store/rulesLists';
import { isRecord } from '@shared/basics/isRecord';
import { bareName } from '@shared/combat/fight/creatureTexts';
import type { CombatantInfo, CombatView } from '@shared/combat/fight/fightView';
import { isSpent, limitOf } from '@shared/combat/fight/limitedUses';
import type { Combatant } from '@shared/combat/fight/state';
import {
  ACTION_GROUP_LABELS,
  type ActionGroup,
  type GroupedAction,
  groupActions,
  likelyTarget,
} from '@shared/combat/fight/turnSuggestions';
import type { SrdSpell } from '@shared/rulebooks/srd';
import { Fragment, useMemo, useState } from 'react';
import { SpellInfoDialog } from '../../spells/SpellInfoDialog';
import { editOnCard } from '../cardResources';
import { CastButton } from '../cast/CastButton';
import { Leavings } from '../Leavings';
import { UsePips } from '../UsePips';
import { ActionText } from './ActionText';
import { useSpellRules } from './useSpellRules';

interface ActionsProps {
  fight: CombatView;
  one: Combatant;
  card: CombatantInfo;
}

/** What somebody can do: first what counts in a fight, the strongest on top. */
export function Actions({ fight, one, card }: ActionsProps) {
  const rulesOf = useSpellRules(fight);
  const groups = useMemo(() => groupActions(card, rulesOf), [card, rulesOf]);
  const { state, info } = fight;
  const target = useMemo(() => likelyTarget(state, one, info), [state, one, info]);
  const isActive = fight.status === 'active';
  const list = { fight, one, card, isActive, targetId: isActive ? target?.id : undefined };
  const features = one.side === 'party' ? 'features' : 'abilities';
  return (
    <section aria-labelledby="fight-actions">
      <header className="acts-head">
        <h3 id="fight-actions" className="section">
          Attacks, spells and {features}
        </h3>
        <CastButton fight={fight} one={one} />
      </header>
      {card.actions.length === 0 && (
        <p className="muted">No attacks or spells on {one.name}’s sheet yet.</p>
      )}
      <ActionList {...list} actions={groups.combat} />
      <Traits traits={card.traits} />
      <div className="acts-folds">
        {(['situational', 'other'] as const).map((group) => (
          <Folded {...list} key={group} group={group} actions={groups[group]} />
        ))}
      </div>
    </section>
  );
}

/** What is always so has no turn of its own: a press on a name opens it. */
function Traits({ traits }: Pick<CombatantInfo, 'traits'>) {
  if (traits.length === 0) return null;
  return (
    <p className="acts-always">
      Always:{' '}
      {traits.map(({ name, text }, at) => (
        <Fragment key={name}>
          {at > 0 && ', '}
          <WordButton className="act-name" onClick={() => showText(name, text)}>
            {name}
          </WordButton>
        </Fragment>
      ))}
    </p>
  );
}

const showText = (name: string, text: string, spell?: SrdSpell, isSpell = false) =>
  openDialog((close) => (
    <SpellInfoDialog name={name} text={text} spell={spell} isSpell={isSpell} onClose={close} />
  ));

interface ActionListProps extends ActionsProps {
  actions: readonly GroupedAction[];
  targetId: string | undefined;
  isActive: boolean;
}

function Folded({ group, ...list }: ActionListProps & { group: ActionGroup }) {
  const [isOpen, setOpen] = useState(false);
  if (list.actions.length === 0) return null;
  return (
    <>
      <Button look="link" aria-expanded={isOpen} onClick={() => setOpen(!isOpen)}>
        {isOpen ? '▾' : '▸'} {ACTION_GROUP_LABELS[group]} ({list.actions.length})
      </Button>
      {isOpen && <ActionList {...list} />}
    </>
  );
}

function ActionList({ actions, ...list }: ActionListProps) {
  return (
    <ul className="acts-list">
      {actions.map((grouped) => (
        <Action
          {...list}
          key={`${list.one.id}-${list.card.actions.indexOf(grouped.action)}`}
          grouped={grouped}
        />
      ))}
    </ul>
  );
}

type ActionProps = Omit<ActionListProps, 'actions'> & { grouped: GroupedAction };

function Action({ grouped, fight, one, card, targetId, isActive }: ActionProps) {
  const { action, group, noSlot } = grouped;
  const [isWhole, setWhole] = useState(false);
  const { kind, text, full } = action;
  const name = bareName(action.name);
  const limit = limitOf(card, action);
  const isOut = isSpent(one, card, action);
  const spells = useRulesList(srdAttacks).list?.spells;
  const spell = kind === 'SPELL' ? spells?.find((one) => one.name === name) : undefined;
  const often = limit?.recharge ? `recharge ${limit.recharge}` : limit && `${limit.max}/day`;
  const words = [
    often ?? kind.toLowerCase().replaceAll('_', ' '),
    isOut && 'spent',
    noSlot && 'no slot left',
  ];
  return (
    <li className={isOut || noSlot ? 'pointable is-spent' : 'pointable'}>
      <WordButton
        className="act-name"
        onClick={() => showText(name, full, spell, kind === 'SPELL')}
      >
        {name}
      </WordButton>{' '}
      <i>{words.filter(Boolean).join(', ')}</i>{' '}
      {limit && isActive && <UsePips one={one} limit={limit} />}
      <ActionText
        text={isWhole ? full : text}
        full={full}
        attackerId={one.id}
        {...{ targetId, limit }}
      />{' '}
      {full.length > text.length && (
        <Button look="link" onClick={() => setWhole(!isWhole)}>
          {isWhole ? 'Less' : 'More'}
        </Button>
      )}
      {one.entityId && <MoveToGroup cardId={one.entityId} name={action.name} group={group} />}
      {isActive && kind !== 'SPELL' && <Leavings fight={fight} one={one} action={name} />}
    </li>
  );
}

interface MoveToGroupProps {
  cardId: string;
  name: string;
  group: ActionGroup;
}

function MoveToGroup({ cardId, name, group }: MoveToGroupProps) {
  const moveTo = (to: ActionGroup) =>
    void editOnCard(cardId, ({ attributes }) => {
      const before = isRecord(attributes.action_groups) ? attributes.action_groups : {};
      return { action_groups: { ...before, [name]: to } };
    });
  const { button, menu } = useMenu('Move to', () =>
    (Object.keys(ACTION_GROUP_LABELS) as ActionGroup[]).map((to) => ({
      label: ACTION_GROUP_LABELS[to],
      checked: to === group,
      onClick: () => moveTo(to),
    })),
  );
  return (
    <>
      <Button
        look="link"
        className="when-pointed act-group"
        {...button}
        aria-label={`Move ${name} to another group`}
        title="Move to another group (kept on the card)"
      >
        ▾
      </Button>
      {menu}
    </>
  );
}
