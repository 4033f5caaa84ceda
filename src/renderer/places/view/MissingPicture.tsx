import { Button } from '@renderer/kit';
import { act } from '@renderer/store/useWindow';

/** The file of a map's picture is gone, or is no picture any more. */
export function MissingPicture({ mapId }: { mapId: string }) {
  return (
    <div className="map-unseen on-paper" role="status">
      <p>The picture of this map can’t be found. All that lies on it is still there.</p>
      <Button look="main" onClick={() => void act('map:reimport', { mapId })}>
        Choose its picture again…
      </Button>
    </div>
  );
}
