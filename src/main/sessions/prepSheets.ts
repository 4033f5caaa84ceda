import { randomUUID } from 'node:crypto';
import type { Campaign } from '@main/campaign';
import type { TableRows } from '@main/store/tables';
import type { RowStatus } from '@shared/shell/schemas';

type PrepRow = TableRows['session_prep'];

/** Prep sheets are numbered by the session they are for, apart from the logs of what was played. */
interface SessionNumbers {
  /** The sheet that the open log plays. */
  openNumber: number | null;
  /** The first number after the last sheet. */
  nextNumber: number;
  /** The sheet to show: the one being played, else the last. */
  currentNumber: number;
}

export const prepSheetOperations = {
  sessionNumbers(this: Campaign): SessionNumbers {
    const open = this.openSession();
    const openNumber = open && (open.prep_number ?? open.number);
    const [last] = this.rows('session_prep', "status = 'active' ORDER BY number DESC LIMIT 1");
    return {
      openNumber,
      nextNumber: (last?.number ?? 0) + 1,
      currentNumber: openNumber ?? last?.number ?? 1,
    };
  },

  /** Answers the id of the session's sheet; one that is there already stays as it is. */
  createPrep(this: Campaign, number: number): string {
    const there = sheetFor(this, number);
    if (there) return there.id;
    const id = randomUUID();
    this.log.run(`Started the prep sheet for session ${number}`, (write) => {
      write.insert('session_prep', { id, number });
    });
    return id;
  },

  setPrepStatus(this: Campaign, id: string, status: RowStatus): void {
    const { number } = this.prepRow(id);
    const there = sheetFor(this, number);
    if (status === 'active' && there && there.id !== id) {
      throw new Error(`Session ${number} already has a prep sheet; change its number first`);
    }
    const label =
      status === 'defunct'
        ? `Moved the prep sheet for session ${number} to History`
        : `Restored the prep sheet for session ${number}`;
    this.log.run(label, (write) => {
      write.update('session_prep', id, { status });
    });
  },

  prepRow(this: Campaign, id: string): PrepRow {
    return this.existingRow('session_prep', id, 'prep sheet');
  },
};

function sheetFor(campaign: Campaign, number: number): PrepRow | undefined {
  return campaign.rows('session_prep', "status = 'active' AND number = ?", number)[0];
}
