import { useBoard } from '@renderer/store/useBoard';
import type { PrepItemFields, PrepLineView } from '@shared/sessions/prep';

export interface LineProps {
  line: PrepLineView;
  /** Its place in the section. */
  at: number;
  count: number;
}

export const changeLine = (id: string, patch: PrepItemFields) =>
  useBoard.getState().act('prepItem:update', { id, patch });
