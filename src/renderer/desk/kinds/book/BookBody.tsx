import { late } from '@renderer/kit/late';
import type { DeskWindowProps } from '../deskKind';

/** Where a book lies open. */
export interface OpenPage {
  bookId: string;
  page: number;
}

const HandbookWindow = late(async () => (await import('./HandbookWindow')).HandbookWindow);

export function BookBody({ fields, update }: DeskWindowProps<OpenPage>) {
  return <HandbookWindow {...fields} update={update} />;
}
