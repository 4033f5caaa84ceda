/** A campaign's folder with its database open. */
export class OpenFolder {
  constructor(readonly folder: string) {}
}
