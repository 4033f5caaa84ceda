import { Field, ShortField } from '@renderer/kit';
import { textOf } from '@shared/cards/cards';
import { KIND_LABELS } from '@shared/places/building';
import { useBuilding } from './openBuilding';

const MOST_PCT = 10_000;

/** "Vessary 120 %": what the prices here are made of. */
export function PriceSettings() {
  const { building, campaignPct, placePct, fieldId, change } = useBuilding();
  const kind = KIND_LABELS[building.kind].toLowerCase();
  const id = fieldId('price-scale');
  const accept = (typed: string) => {
    const pct = Math.round(Number(typed.replace('%', '')));
    return pct >= 1 && pct <= MOST_PCT ? String(pct) : null;
  };
  const around = (campaignPct * placePct) / 100;
  return (
    <Field
      id={id}
      label={`This ${kind}’s prices (%)`}
      hint={`Around it: ${around}%, of the campaign’s ${campaignPct}% (Setup › Campaign settings) and the place’s ${placePct}%. Shown price = base × around × this one.`}
    >
      <ShortField
        id={id}
        className="input"
        inputMode="numeric"
        maxLength={8}
        value={String(building.priceScale)}
        accept={accept}
        onCommit={(pct) => change(() => ({ priceScale: Number(pct) }))}
      />
    </Field>
  );
}

/** The scales that change the prices here, for a row that opens. */
export function usePriceBrief(): string {
  const { card, building, campaignPct, placePct } = useBuilding();
  const scales = [
    ['campaign', campaignPct],
    [textOf(card.attributes, 'location') || 'place', placePct],
    [`this ${KIND_LABELS[building.kind].toLowerCase()}`, building.priceScale],
  ] as const;
  const changed = scales.filter(([, pct]) => pct !== 100).map(([name, pct]) => `${name} ${pct}%`);
  return changed.join(' · ') || '100%';
}
