import type { Campaign } from '@main/campaign';
import type { Jobs } from '@main/jobs/jobs';
import type { RuleBookLibrary } from '@main/rulebooks/books/ruleBookLibrary';
import type { BookReads } from '@main/rulebooks/entries/bookReads';
import type { BookImport } from '@main/rulebooks/import/bookImport';
import type { EventName, Events } from '@shared/shell/events';
import type { KeyStore } from './keyStore';
import type { Recipient } from './pages';
import type { WindowQuestions } from './platform/questions';
import type { Spelling } from './platform/spelling/spelling';
import type { Preferences } from './preferences';
import type { ProfileStore } from './profile';
import type { PageRenderer } from './rendering';
import type { TypedTexts } from './typedTexts';
import type { Windows } from './windows';

/** The running core: what handlers of every subsystem may lean on. */
export interface Core {
  /** The open campaign, or null. */
  campaign: Campaign | null;
  /** Corvane's per-user folder. */
  userData: string;
  profile: ProfileStore;
  /** A copy of what the screens keep in the browser. */
  preferences: Preferences;
  /** What is being typed in the windows. */
  typed: TypedTexts;
  keys: KeyStore;
  windows: Windows;
  questions: WindowQuestions;
  /** The rule books of all campaigns. */
  books: RuleBookLibrary;
  /** What waits to become one. */
  bookImport: BookImport;
  /** Books that are read for it. */
  bookReads: BookReads;
  /** Work that takes a while. */
  jobs: Jobs;
  renderer: PageRenderer;
  spelling: Spelling;
  /** Ends Corvane in good order, and starts it again. */
  restart(): void;
  /** Tells the main window something, or the windows that `to` names. */
  send<Name extends EventName>(event: Name, value: Events[Name], to?: Recipient): void;
}
