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
