interface Placed {
  /** Of the width of its row; 1 unless given. */
  share?: number;
}

export interface TitleCell extends Placed {
  title: string;
  /** No line parts it from the cell below: together they are one taller title. */
  mergesDown?: boolean;
}

/** `value` says where its content comes from. */
export interface ValueCell<Value> extends Placed {
  value: Value;
}

/** A text is a title. */
export type Cell<Value> = string | TitleCell | ValueCell<Value>;

export type Line<Value> = readonly Cell<Value>[];

/** Several lines under one title, which is written downwards at their side. */
export interface Band<Value> extends Required<Placed> {
  side: string;
  lines: readonly Line<Value>[];
}

export type GridRow<Value> = Line<Value> | Band<Value>;

export const spelledOut = <Value>(cell: Cell<Value>) => (typeof cell === 'string' ? { title: cell } : cell) as Exclude<Cell<Value>, string>;

export const wide = <Value = never>(cell: Cell<Value>, share = 2): Cell<Value> => ({ ...spelledOut(cell), share });

export const mergedDown = (title = ''): TitleCell => ({ title, mergesDown: true });

/** What a screen reader calls each value: by the title of its line and, where the line has several, by that of its column. */
export function labelsOf<Value>(rows: readonly GridRow<Value>[]): Map<Value, string> {
  const labels = new Map<Value, string>();
  let columns: string[] = [];
  for (const line of rows.flatMap(row => ('side' in row ? row.lines : [row]))) {
    const cells = line.map(spelledOut);
    const titles = cells.flatMap(cell => ('title' in cell ? cell.title : []));
    const values = cells.length - titles.length;
    if (values === 0) columns = titles;
    cells.forEach((cell, at) => {
      if ('value' in cell) labels.set(cell.value, [...titles, ...(values > 1 ? [columns[at]] : [])].join(' '));
    });
  }
  return labels;
}
