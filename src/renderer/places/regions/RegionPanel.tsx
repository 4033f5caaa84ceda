import {
  Badge,
  Button,
  InlineField,
  type MenuItem,
  PickField,
  Select,
  useMenu,
  useTypeColour,
} from '@renderer/kit';
import { useAnswerOrFailure } from '@renderer/store/useAnswer';
import { act, useWindow } from '@renderer/store/useWindow';
import { type CardRef, textOf } from '@shared/cards/cards';
import { TYPE_LABELS } from '@shared/cards/typeLooks';
import { PLACE_KIND_LABELS, type RegionView } from '@shared/places/places';
import { labelPoint } from '@shared/places/regionAt';
import type { RegionDetail } from '@shared/places/regionDetail';
import { CARD_TEXT_LENGTH } from '@shared/store/cardAttribute';
import { Fragment, type ReactNode } from 'react';
import { KIND_CHOICES, LAND_CHOICES } from '../placeChoices';
import { useMapSheet } from '../sheet/mapPart';
import { usePartyName } from '../travel/tokenActions';
import { proposeMove } from '../travel/travels';
import { placesToLieIn } from './placesToLieIn';
import { planEncounter } from './planEncounter';
import { askPlaceName } from './RenamePlace';

/** The chosen place: who and what is there, and what can be done with it. */
export function RegionPanel({ region }: { region: RegionView }) {
  // A region that has just been removed is asked for once more; the map then has it no longer.
  const { answer: detail } = useAnswerOrFailure('region:detail', { regionId: region.id });
  return (
    <section className="place" aria-label={region.name}>
      <header>
        <h2>{region.name}</h2>
        <p>
          {PLACE_KIND_LABELS[region.kind ?? 'region']}
          {region.parentLocationId && (
            <>
              {' in '}
              <PlaceLink locationId={region.parentLocationId} />
            </>
          )}
        </p>
      </header>
      <Actions region={region} />
      {detail && <Detail detail={detail} />}
    </section>
  );
}

function Actions({ region }: { region: RegionView }) {
  const { view, mode, setMode } = useMapSheet();
  const isHere = view.party?.locationId === region.locationId && !view.party.road;
  const { openSheet, showOnBoard } = useWindow.getState();
  const { id, locationId } = region;
  const isBusy = mode !== 'view';
  const more = useMenu(`More about ${region.name}`, (): MenuItem[] => [
    { label: 'Rename…', onClick: () => askPlaceName(view, region) },
    { label: 'Show on board', onClick: () => void showOnBoard(locationId) },
    { label: 'Edit shape', onClick: () => setMode('edit') },
    {
      label: 'Remove region',
      danger: true,
      hint: 'To History; its card stays',
      onClick: () => void act('region:setStatus', { id, status: 'defunct' }),
    },
  ]);
  return (
    <div className="btn-row go-row">
      {view.map.kind === 'world' && (
        <Button
          look="main"
          disabled={isBusy || isHere}
          onClick={() => void proposeMove(view, labelPoint(region, view.regions))}
        >
          {isHere ? 'The party is here' : 'Move party here'}
        </Button>
      )}
      <Button disabled={isBusy} onClick={() => void openSheet(locationId)}>
        Open sheet
      </Button>
      <Button
        disabled={isBusy}
        aria-label="More: show on board, edit shape, rename, remove region"
        {...more.button}
      >
        ⋯
      </Button>
      {more.menu}
    </div>
  );
}

/** Leads to a place on this map. */
function PlaceLink({ locationId, name }: { locationId: string; name?: string }) {
  const { view, mode, pick } = useMapSheet();
  const region = view.regions.find((one) => one.locationId === locationId);
  if (!region && !name) return 'another region';
  return (
    <Button look="link" disabled={mode !== 'view'} onClick={() => pick(region?.id ?? null)}>
      {region?.name ?? name}
    </Button>
  );
}

function Detail({ detail }: { detail: RegionDetail }) {
  const partyName = usePartyName();
  const { view, mode } = useMapSheet();
  const { region, partyHere, hereNow, encounters, plotPoints, notes } = detail;
  const isAlone = new Set(view.pcs.filter(({ split }) => split).map(({ entityId }) => entityId));
  return (
    <div className="place-body fades-below">
      <Cards
        title="Here now"
        about={`Cards linked to this location (Located at, Tied to quest) or whose Location field says ${region.name}`}
        none="nobody"
        cards={hereNow}
        noteOf={({ id }) => isAlone.has(id) && 'on their own'}
      >
        {partyHere && (
          <li>
            <Badge colour="var(--party)">Party</Badge> {partyName}
          </li>
        )}
      </Cards>
      <Cards
        title="Planned encounters"
        none="none yet"
        cards={encounters}
        action={
          <Button
            look="link"
            title="A new encounter at this place"
            disabled={mode !== 'view'}
            onClick={() => void planEncounter(region)}
          >
            + Plan one
          </Button>
        }
      />
      <Cards title="Plot points and scenes" none="none here" cards={plotPoints} />
      <section>
        <Heading title="Notes" none={!notes && 'none on the card'} />
        {notes && <p className="read">{notes}</p>}
      </section>
      <PlaceFields detail={detail} />
    </div>
  );
}

interface HeadingProps {
  title: string;
  about?: string;
  /** Said when there is nothing below. */
  none?: string | false;
  action?: ReactNode;
}

function Heading({ title, about, none, action }: HeadingProps) {
  return (
    <h3 className="section" title={about}>
      {title}
      {none && <span>{none}</span>}
      {action}
    </h3>
  );
}

interface CardsProps extends HeadingProps {
  none: string;
  cards: readonly (CardRef & { cardId?: string })[];
  noteOf?: (card: CardRef) => ReactNode;
  /** Rows that come first. */
  children?: ReactNode;
}

function Cards({ cards, noteOf, children, none, ...heading }: CardsProps) {
  const { mode } = useMapSheet();
  const colourOf = useTypeColour();
  const isEmpty = cards.length === 0 && !children;
  return (
    <section>
      <Heading {...heading} none={isEmpty && none} />
      {!isEmpty && (
        <ul className="place-cards">
          {children}
          {cards.map((card) => (
            <li key={card.id}>
              <Badge colour={colourOf(card.type)}>{TYPE_LABELS[card.type]}</Badge>
              <Button
                look="link"
                disabled={mode !== 'view'}
                onClick={() => void useWindow.getState().openSheet(card.cardId ?? card.id)}
              >
                {card.name}
              </Button>
              <i>{noteOf?.(card)}</i>
            </li>
          ))}
        </ul>
      )}
    </section>
  );
}

function PlaceFields({ detail }: { detail: RegionDetail }) {
  const { view, mode, showMap } = useMapSheet();
  const { region, location, otherMaps, subRegions } = detail;
  const set = (attributes: Record<string, string | null>) =>
    act('entity:update', { id: location.id, patch: { attributes } });

  const others = view.regions.filter(({ locationId }) => locationId !== location.id);
  const insideId = region.parentLocationId ?? '';
  const inside = placesToLieIn(others);
  if (!inside.some(({ value }) => value === insideId))
    inside.push({ value: insideId, label: 'another region', name: '' });

  return (
    <>
      <InlineField
        id="place-seen"
        label="What the players see"
        multiline
        rows={2}
        maxLength={CARD_TEXT_LENGTH}
        placeholder="Fog-wet piers, a fish market, the old bell tower…"
        value={textOf(location.attributes, 'player_notes')}
        onCommit={(player_notes) => set({ player_notes })}
      />
      {otherMaps.length > 0 && (
        <p>
          On maps too:{' '}
          {otherMaps.map(({ id, name }, at) => (
            <Fragment key={id}>
              {at > 0 && ', '}
              <Button look="link" disabled={mode !== 'view'} onClick={() => showMap(id)}>
                {name}
              </Button>
            </Fragment>
          ))}
        </p>
      )}
      <section>
        <Heading title="Sub-regions" none={subRegions.length === 0 && 'none yet'} />
        <ul className="place-cards">
          {subRegions.map((place) => (
            <li key={place.locationId}>
              <PlaceLink {...place} />
            </li>
          ))}
        </ul>
      </section>
      <div className="pair">
        <Select
          id="place-kind"
          label="Kind of place"
          value={region.kind ?? ''}
          options={KIND_CHOICES}
          onChange={(kind) => void set({ place_kind: kind || null })}
        />
        <Select
          id="place-land"
          label="Land (biome)"
          value={region.biome ?? ''}
          options={LAND_CHOICES}
          onChange={(biome) => void set({ biome: biome || null })}
        />
      </div>
      <PickField
        id="place-inside"
        label="Region around it"
        search="Search regions"
        value={insideId}
        options={inside}
        onChange={(parentId) =>
          void act('region:update', {
            id: region.id,
            patch: { parentLocationId: parentId || null },
          })
        }
      />
    </>
  );
}
