import { Button, useMenu } from '@renderer/kit';
import { assetUrl } from '@renderer/store/assetUrl';
import { editEncounter } from '@renderer/store/editEncounter';
import { act, say } from '@renderer/store/useWindow';
import type { EncountersView, EncounterView } from '@shared/combat/encounters';
import { DrawMapButton, SmallSketch } from './EncounterSketch';

interface BattleMapPanelProps {
  encounter: EncounterView;
  battleMaps: EncountersView['battleMaps'];
}

/** Where the fight is drawn: one of the campaign's battle maps. */
export function BattleMapPanel({ encounter, battleMaps }: BattleMapPanelProps) {
  const { id, battleMapId } = encounter;
  const shown = battleMaps.find((map) => map.id === battleMapId);
  const choose = (next: string | null) => editEncounter(id, { battleMapId: next });
  const { menu, button } = useMenu('Battle map for this encounter', () => [
    { label: 'No battle map yet', checked: !shown, onClick: () => void choose(null) },
    ...battleMaps.map((map) => ({
      label: map.name,
      checked: map === shown,
      onClick: () => void choose(map.id),
    })),
  ]);
  const importMap = async () => {
    const map = await act('battlemap:importDialog', {
      cols: 20,
      whom: { kind: 'encounter', id },
    });
    if (!map) return;
    say(`Imported ${map.name} with a 20-square grid (change it on the Map under Scale and grid).`);
  };
  return (
    <section className="map-box" aria-label="Battle map">
      <div className="plans-head">
        <span className="caps">Battle map</span>
        <Button look="bar" {...button}>
          {shown?.name ?? 'None yet'} ▾
        </Button>
        {menu}
      </div>
      {shown && <img className="battle-map" src={assetUrl(shown.picture, 480)} alt={shown.name} />}
      <DrawMapButton encounterId={id} />
      <SmallSketch encounter={encounter} />
      <Button title="Use a battle map picture you already have" onClick={() => void importMap()}>
        Import battle map
      </Button>
    </section>
  );
}
