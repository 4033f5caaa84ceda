import { act } from '@renderer/store/useWindow';
import type { PrepItemFields, PrepLineView } from '@shared/sessions/prep';

export interface LineProps {
  line: PrepLineView;
  /** Its place in the section. */
  at: number;
  count: number;
}

export const changeLine = (id: string, patch: PrepItemFields) =>
  act('prepItem:update', { id, patch });
