import { Button, useMenu } from '@renderer/kit';
import { useAnswer } from '@renderer/store/useAnswer';
import { act } from '@renderer/store/useWindow';
import { FULL_FRAME, type Picture, rowsOf } from '@shared/battleMaps/followed';
import type { Follow } from '@shared/places/follow';

interface FollowMenuProps {
  follow: Follow | null;
  /** Of the battle map. */
  cols: number;
  onChange: (follow: Follow | null) => unknown;
}

/** Chooses the map or picture that a battle map is drawn after. */
export function FollowMenu({ follow, cols, onChange }: FollowMenuProps) {
  const maps = useAnswer('desk:view')?.maps ?? [];
  const buildings = follow?.buildings ?? 'inside';
  const take = (of: { mapId: string } | { path: string }, picture: Picture) =>
    void onChange({
      ...of,
      crop: FULL_FRAME,
      buildings,
      cols,
      rows: rowsOf(cols, FULL_FRAME, picture),
    });
  const upload = async () => {
    const chosen = await act('battlemap:choosePicture');
    if (chosen) take({ path: chosen.path }, chosen);
  };
  const { menu, button } = useMenu('Picture to follow', () => [
    ...maps.map((map) => ({
      label: `${map.name} (${map.kind} map)`,
      checked: map.id === follow?.mapId,
      onClick: () => take({ mapId: map.id }, map),
    })),
    { label: 'Upload a picture…', checked: !!follow?.path, onClick: () => void upload() },
  ]);
  return (
    <>
      <Button title="The AI keeps the layout of the part you choose" {...button}>
        {follow ? 'Follow another picture…' : 'Follow a picture…'}
      </Button>
      {menu}
      {follow && <Button onClick={() => void onChange(null)}>Back to the plan</Button>}
    </>
  );
}
