const built = new Map<object, unknown>();

/**
 * Data that is made when it is first asked for, and made anew after `resetDemoData`. Whatever a call can change lives in one.
 * `fill` runs right after `build`, and may already use the table and the functions over it.
 */
export function demoTable<Table>(build: () => Table, fill?: (table: Table) => void): () => Table {
  return function table() {
    if (built.has(table)) return built.get(table) as Table;
    const made = build();
    built.set(table, made);
    try {
      fill?.(made);
    } catch (error) {
      // Half a table must not pass for the whole at the next call.
      built.delete(table);
      throw error;
    }
    return made;
  };
}

/** Forgets all that was changed since the start. */
export function resetDemoData(): void {
  built.clear();
}
