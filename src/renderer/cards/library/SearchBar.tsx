import {
  Button,
  ColouredTypeIcon,
  Icon,
  IconButton,
  type MenuItem,
  Select,
  useMenu,
} from '@renderer/kit';
import { phoneLayout } from '@renderer/store/phoneLayout';
import { TYPE_CHOICES } from '@shared/cards/typeLooks';
import type { EntityType } from '@shared/store/cardTypes';
import { Search, X } from 'lucide-react';
import { useId, useRef } from 'react';
import { newCardOnSheet } from '../newCard';
import { areFiltersSet, type Filters, NO_FILTERS } from './filters';

const ANY = { value: '', label: 'Any' } as const;

interface SearchBarProps {
  filters: Filters;
  /** Every tag in use. */
  tags: readonly string[];
  onChange: (change: Partial<Filters>) => void;
}

export function SearchBar({ filters, tags, onChange }: SearchBarProps) {
  const id = useId();
  const field = useRef<HTMLInputElement>(null);
  const { query, ...others } = filters;
  const { query: _, ...noFilters } = NO_FILTERS;
  const empty = () => {
    onChange({ query: '' });
    field.current!.focus();
  };
  // A tag whose last card has gone stays chosen until another one is.
  const known = others.tag && !tags.includes(others.tag) ? [others.tag, ...tags] : tags;

  return (
    <search className="seek" aria-label="Search">
      <div className="seek-all">
        <Icon icon={Search} size={18} />
        <input
          ref={field}
          className="input"
          aria-label="Search everything"
          placeholder="Search names, types, tags, abilities, locations, notes…"
          autoComplete="off"
          spellCheck={false}
          autoFocus={!phoneLayout}
          maxLength={200}
          value={query}
          onChange={(event) => onChange({ query: event.target.value })}
          onKeyDown={(event) => {
            if (event.key !== 'Escape' || !query) return;
            event.preventDefault();
            empty();
          }}
        />
        {query && <IconButton icon={X} label="Empty the search" onClick={empty} />}
      </div>
      <Select<EntityType | ''>
        id={`${id}-type`}
        label="Type"
        value={others.type}
        options={[ANY, ...TYPE_CHOICES]}
        onChange={(type) => onChange({ type })}
      />
      <Select
        id={`${id}-tag`}
        label="Tag"
        value={others.tag}
        options={[ANY, ...known.map((tag) => ({ value: tag, label: tag }))]}
        onChange={(tag) => onChange({ tag })}
      />
      <Bounds
        label="Challenge"
        names={['Lowest challenge', 'Highest challenge']}
        values={[others.crFrom, others.crTo]}
        onChange={(crFrom, crTo) => onChange({ crFrom, crTo })}
      />
      <Bounds
        label="Hit points"
        names={['Lowest hit points', 'Highest hit points']}
        values={[others.hpFrom, others.hpTo]}
        onChange={(hpFrom, hpTo) => onChange({ hpFrom, hpTo })}
      />
      {areFiltersSet(filters) && (
        <Button look="bar" onClick={() => onChange(noFilters)}>
          Clear filters
        </Button>
      )}
      <NewCardButton />
    </search>
  );
}

interface BoundsProps {
  label: string;
  names: [string, string];
  values: [string, string];
  onChange: (from: string, to: string) => void;
}

/** From and to, as typed. */
function Bounds({ label, names, values: [from, to], onChange }: BoundsProps) {
  const id = useId();
  const box = (name: string, hint: string, value: string, change: (text: string) => void) => (
    <input
      className={value ? 'input is-set' : 'input'}
      aria-label={name}
      placeholder={hint}
      autoComplete="off"
      maxLength={10}
      value={value}
      onChange={(event) => change(event.target.value)}
    />
  );
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset can't stand in a row with its neighbours
    <div className="field" role="group" aria-labelledby={id}>
      <span id={id} className="field-label">
        {label}
      </span>
      <div className="span">
        {box(names[0], 'from', from, (text) => onChange(text, to))}–
        {box(names[1], 'to', to, (text) => onChange(from, text))}
      </div>
    </div>
  );
}

/** The types as a game master looks for them, who may not know that taverns are buildings. */
const NEW_CARD_MENU: [EntityType, string][] = [
  ['NPC', 'NPC'],
  ['PC', 'Player character'],
  ['MONSTER', 'Monster'],
  ['LOCATION', 'Location or region'],
  ['BUILDING', 'Building (tavern, shop…)'],
  ['QUEST', 'Quest'],
  ['SCENE', 'Scene'],
  ['ENCOUNTER', 'Encounter'],
  ['CLUE', 'Clue'],
  ['FACTION', 'Faction'],
  ['ITEM', 'Item or treasure'],
  ['HANDOUT', 'Letter or notice'],
  ['OTHER', 'Other'],
];

const newCardEntries = (): MenuItem[] =>
  NEW_CARD_MENU.map(([type, label]) => ({
    label,
    icon: <ColouredTypeIcon type={type} />,
    hint: `New ${label}: on the board, its sheet opens`,
    onClick: () => void newCardOnSheet(type, label),
  }));

function NewCardButton() {
  const { button, menu } = useMenu('New card', newCardEntries);
  return (
    <>
      <Button {...button}>+ New card ▾</Button>
      {menu}
    </>
  );
}
