export interface PickItem {
  value: string;
  label: string;
  hint?: string;
}

export interface PickGroup {
  /** Left out for choices that stand above the groups. */
  title?: string;
  /** Adds to the title how many are found. */
  isCounted?: boolean;
  items: readonly PickItem[];
}

/** One line of the list: a group's title, or something to pick. */
export type PickRow = { title: string } | { item: PickItem };

/** The lines whose name holds the searched text, without groups that have none. */
export function pickRows(groups: readonly PickGroup[], searched: string): PickRow[] {
  const text = searched.trim().toLowerCase();
  return groups.flatMap(({ title, isCounted, items }) => {
    const found = text ? items.filter((item) => item.label.toLowerCase().includes(text)) : items;
    const rows: PickRow[] = found.map((item) => ({ item }));
    if (title && found.length > 0)
      rows.unshift({ title: isCounted ? `${title} (${found.length})` : title });
    return rows;
  });
}
