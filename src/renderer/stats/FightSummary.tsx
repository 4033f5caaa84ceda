import { Button, CardPicture, Mark } from '@renderer/kit';
import { textOf } from '@shared/cards/cards';
import type { SheetView } from '@shared/cards/sheet';
import { CR_STEPS, crStep } from '@shared/stats/challengeRatings';
import { readStatBlock } from '@shared/store/statBlock';
import { Pencil } from 'lucide-react';
import { useState } from 'react';
import { ChangeCrDialog } from './ChangeCrDialog';
import { StatBlockView } from './StatBlockView';

interface FightSummaryProps {
  sheet: SheetView;
  /** Leads to every number of the card. */
  onEdit: () => void;
}

/** A creature's stat block to read, and the ways to make it stronger, weaker or different. */
export function FightSummary({ sheet, onEdit }: FightSummaryProps) {
  const { entity: card, abilities } = sheet;
  const statBlock = readStatBlock(card.attributes.statblock);
  const step = statBlock && crStep(statBlock.cr);
  const [newCr, setNewCr] = useState<string | null>(null);
  const service = textOf(Object(card.attributes.ai_filled), 'statblock');
  const crButton = (label: string, by: -1 | 1) => {
    const next = step === null ? undefined : CR_STEPS[step + by];
    return (
      <Button
        disabled={next === undefined}
        title={step === null ? 'Set the challenge rating first' : undefined}
        onClick={() => setNewCr(next!)}
      >
        {label}
      </Button>
    );
  };
  return (
    <div className="fight">
      <div className="btn-row fight-tools">
        {crButton('Lower CR', -1)}
        {crButton('Raise CR', 1)}
        {service && <Mark tone="ai">Stat block by AI · {service}</Mark>}
        <span className="grow" />
        <Button
          icon={Pencil}
          title="Open the full sheet: every number, action and spell"
          onClick={onEdit}
        >
          Edit
        </Button>
      </div>
      {statBlock ? (
        <StatBlockView
          name={card.name}
          statBlock={statBlock}
          abilities={abilities}
          picture={<CardPicture card={card} width={512} alt={`Picture of ${card.name}`} />}
        />
      ) : (
        <p className="hint">No stat block yet. Edit opens the full sheet, to type it in there.</p>
      )}
      {statBlock && newCr && (
        <ChangeCrDialog
          card={card}
          statBlock={statBlock}
          abilities={abilities}
          start={newCr}
          onClose={() => setNewCr(null)}
        />
      )}
    </div>
  );
}
