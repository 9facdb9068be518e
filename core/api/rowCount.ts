type Rows<Row = unknown> = readonly Row[] & { rowCount?: number };

/** How many rows the reply of a list had, with those that can't be used. Whoever pages goes on and ends by this number. */
export const rowCountOf = (rows: Rows) => rows.rowCount ?? rows.length;

/** For whoever makes another list of a reply's rows: it still tells how many these were. */
export const withRowCount = <Row>(rows: Row[], rowCount: number): Row[] =>
  // The field shows on purpose: the query cache takes over a list with one as it is, and would copy a hidden one away.
  rowCount === rows.length ? rows : Object.assign(rows, { rowCount });
