import { Button, CardPicture, Empty, Mark, openDialog } from '@renderer/kit';
import { SrdBrowser } from '@renderer/rulebooks/browser/SrdBrowser';
import { openStatBlockAi } from '@renderer/stats/ai/openStatBlockAi';
import { ChangeCrDialog } from '@renderer/stats/ChangeCrDialog';
import { StatBlockView } from '@renderer/stats/StatBlockView';
import { act } from '@renderer/store/useWindow';
import { textOf } from '@shared/cards/cards';
import type { SheetView } from '@shared/cards/sheet';
import { CR_STEPS, crStep } from '@shared/stats/challengeRatings';
import { isBlankBlock } from '@shared/stats/statBlocks';
import { statBlockOf } from '@shared/store/statBlock';
import { BookOpen, Pencil, Sparkles } from 'lucide-react';
import { useState } from 'react';

interface FightSummaryProps {
  sheet: SheetView;
  /** Leads to every number of the card. */
  onEdit: () => void;
}

/** A creature's stat block to read, and the ways to make it stronger, weaker or different. */
export function FightSummary({ sheet, onEdit }: FightSummaryProps) {
  const { entity: card, abilities } = sheet;
  const isBlank = isBlankBlock(card.attributes.statblock);
  const statBlock = statBlockOf(card);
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
  const canCopy = isBlank && card.type !== 'PC';
  const copy = () =>
    openDialog((onClose) => (
      <SrdBrowser
        title={`Numbers for ${card.name}`}
        action="Copy"
        withBare={false}
        justOne
        onClose={onClose}
        onPick={async (key) => {
          const copied = await act('entity:copyNumbers', { entityId: card.id, key });
          if (copied === undefined) return 0;
          onClose();
          return 1;
        }}
      />
    ));
  return (
    <div className="fight">
      <div className="btn-row fight-tools">
        {crButton('Lower CR', -1)}
        {crButton('Raise CR', 1)}
        <Button
          icon={Sparkles}
          title="An AI writes a whole stat block; you see it first"
          onClick={() => openStatBlockAi(card.id)}
        >
          AI stat block…
        </Button>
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
      {statBlock && !(isBlank && abilities.length === 0) && (
        <StatBlockView
          name={card.name}
          statBlock={statBlock}
          abilities={abilities}
          picture={<CardPicture card={card} width={512} alt={`Picture of ${card.name}`} />}
        />
      )}
      {(isBlank || !statBlock) && (
        <Empty
          emblem="emblem-d20"
          title="No stat block yet"
          actions={
            canCopy && (
              <Button icon={BookOpen} onClick={copy}>
                Copy one from the rules…
              </Button>
            )
          }
        >
          Edit opens the full sheet, to type it in there
          {canCopy && '. Or take the numbers of a creature: name, texts and picture stay'}.
        </Empty>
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
