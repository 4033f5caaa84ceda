/**
 * One table of the campaign database; `schema.sql` shows its columns. `Row` is a row as the core
 * reads it: JSON columns parsed, yes-or-no columns as booleans. `Defaulted` names the columns with a
 * default.
 */
export interface Table<Row = object, Defaulted extends keyof Row = keyof Row> {
  json: ReadonlySet<string>;
  boolean: ReadonlySet<string>;
  /** Only types. */
  readonly row?: Row;
  readonly defaulted?: Defaulted;
}

type ColumnOf<Row> = Extract<keyof Row, string>;

export function table<Row, Defaulted extends keyof Row = never>(
  columns: { json?: ColumnOf<Row>[]; boolean?: ColumnOf<Row>[] } = {},
): Table<Row, Defaulted> {
  return { json: new Set(columns.json), boolean: new Set(columns.boolean) };
}

type NullableOf<Row> = { [K in keyof Row]: null extends Row[K] ? K : never }[keyof Row];

export type RowOf<T> = T extends Table<infer Row, infer _> ? Row : never;

/** A row to insert: columns that may be empty or have a default can be left out. */
export type NewRowOf<T> =
  T extends Table<infer Row, infer Defaulted>
    ? Omit<Row, NullableOf<Row> | Defaulted> & Partial<Pick<Row, NullableOf<Row> | Defaulted>>
    : never;
