/**
 * What shows the pages: app windows of an installed browser (`browser/appWindows.ts`), or pages of
 * any browser (`anyBrowser.ts`). Another kind of window needs no more than this.
 */
export interface Shell {
  /** How the addresses of its pages begin. */
  readonly base: string;
  /** The routes of the open windows. */
  routes(): string[];
  /** Opens a window on the route, or brings forward the one that is open on it. */
  show(route: string): Promise<void>;
  /** Closes a window as its own close button does: what is typed in it is stored first. */
  close(route: string): Promise<void>;
  /** The zoom of all windows; 1 is 100 %. */
  setZoom(factor: number): Promise<void>;
  /** Where the file lies that the page on this route holds under this number. */
  pathForFile(route: string, id: number): Promise<string>;
  /** What the start says in the terminal, where Ctrl+C ends Corvane. */
  greeting(): string;
  /** What a second start says, which only hands over to the first. */
  greetingAgain(): string;
  /** Leaves no window open and no process running. */
  end(): Promise<void>;
}
