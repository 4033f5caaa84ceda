import { Button } from '@renderer/kit';
import { runEncounter } from '@renderer/store/runEncounter';
import type { PrepLineView } from '@shared/sessions/prep';
import { Swords } from 'lucide-react';

interface StartFightProps {
  encounterId: string;
  /** The round that its fight is in already. */
  round: number | null;
  look?: 'main';
}

/** Leads to the fight of a planned encounter, which it starts if need be. */
export function StartFight({ encounterId, round, look }: StartFightProps) {
  return (
    <Button
      look={look}
      icon={Swords}
      title="Opens the fight tracker"
      onClick={() => void runEncounter({ id: encounterId })}
    >
      {round === null ? 'Start fight' : 'Back to the fight'}
    </Button>
  );
}

/** The same for a scene, where it is an encounter with anybody in it. */
export function SceneFight({ scene, look }: { scene: PrepLineView; look?: 'main' }) {
  const { entityId, encounter } = scene;
  if (!entityId || !encounter) return null;
  const { creatures, round, isInHistory } = encounter;
  if (round === null && (creatures === 0 || isInHistory)) return null;
  return <StartFight encounterId={entityId} round={round} look={look} />;
}
