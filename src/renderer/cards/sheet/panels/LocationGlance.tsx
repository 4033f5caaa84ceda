import { Button, Select } from '@renderer/kit';
import { KIND_CHOICES } from '@renderer/places/placeChoices';
import { isBuilt } from '@renderer/store/screens';
import { formatClock } from '@shared/calendar/clock';
import { placeLook } from '@shared/places/places';
import { PRICE_STEPS, placePct, priceWord } from '@shared/places/prices';
import { type CardField, SUMMARY } from '@shared/stats/cardFields';
import { cardActions } from '../../cardActions';
import { FactionChips } from '../links/FactionChips';
import { useSheet } from '../useSheet';
import { PlaceField } from './AtAGlance';
import { AttributeField } from './AttributeField';

/** The fields of a location that stand here and not among its other traits. */
export const GLANCE_ONLY_KEYS: readonly string[] = ['size', 'mood'];

const BIOME = { key: 'biome', label: 'Biome' };
const SIZE = { key: 'size', label: 'Size' };
const MOOD = { key: 'mood', label: 'Mood right now' };
export const GLANCE_FIELDS: readonly CardField[] = [SUMMARY, BIOME, SIZE, MOOD];

/** What a game master needs to know of a place when the party walks in. */
export function LocationGlance({ isShown }: { isShown: (field: CardField) => boolean }) {
  return (
    <>
      <div className="traits">
        {isShown(SUMMARY) && <AttributeField field={SUMMARY} className="wide" />}
        {isShown(BIOME) && (
          <AttributeField field={BIOME} isWord placeholder="Forest, city, swamp…" />
        )}
        {isShown(SIZE) && <AttributeField field={SIZE} placeholder="Market town · about 2,400" />}
        {isShown(MOOD) && <AttributeField field={MOOD} placeholder="Tense, grieving" />}
      </div>
      <div className="traits">
        <KindSelect />
        <PlaceField label="Inside" />
        <PriceSelect />
        <PartyHere />
      </div>
      <FactionChips label="Ruled by" />
    </>
  );
}

function KindSelect() {
  const { card, fieldId, setAttributes } = useSheet();
  return (
    <Select
      id={fieldId('kind')}
      label="Place kind"
      value={placeLook(card.attributes).kind ?? ''}
      options={KIND_CHOICES}
      onChange={(kind) => void setAttributes({ place_kind: kind || null })}
    />
  );
}

function PriceSelect() {
  const { card, fieldId, setAttributes } = useSheet();
  const scale = placePct(card.attributes);
  const steps: number[] = PRICE_STEPS.map(({ pct }) => pct);
  const scales = steps.includes(scale) ? steps : [scale, ...steps];
  return (
    <Select
      id={fieldId('prices')}
      label="Prices (every shop and inn here)"
      hint="On top of the campaign’s prices and each building’s own."
      value={String(scale)}
      options={scales.map((pct) => ({ value: String(pct), label: priceWord(pct) }))}
      onChange={(pct) => void setAttributes({ price_scale: Number(pct) })}
    />
  );
}

function PartyHere() {
  const { sheet, card } = useSheet();
  const party = sheet.guide?.party;
  const { showOnMap } = cardActions(card);
  return (
    <div className="field">
      <span className="field-label">Party</span>
      <span className="party-here">
        {!party?.here
          ? 'Not here'
          : party.sinceMin === null
            ? 'Here now'
            : `Here now · since ${formatClock(party.sinceMin)}`}
      </span>
      {isBuilt('map') && (
        <Button look="link" onClick={showOnMap.onClick}>
          {showOnMap.label}
        </Button>
      )}
    </div>
  );
}
