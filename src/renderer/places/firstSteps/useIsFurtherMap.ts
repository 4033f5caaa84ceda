import { useAnswer } from '@renderer/store/useAnswer';
import { guidePlace } from '../guidePlace';

/** Whether the campaign has a map already, and somebody wants another. */
export function useIsFurtherMap(): boolean {
  const isFurther = guidePlace.use((place) => place.isFurther);
  const hasMap = (useAnswer('desk:view')?.maps.length ?? 0) > 0;
  return isFurther && hasMap;
}
