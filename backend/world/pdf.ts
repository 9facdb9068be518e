import { chunk, sum, sumBy } from 'es-toolkit';

import { fontOf, printable } from './pdfFonts';

type Value = string | number | null | undefined;

export type PdfBlock =
  | { heading: string }
  | { text: string }
  /** Labels with their values in a grid, two to a line unless `perLine` says otherwise. */
  | { fields: readonly (readonly [label: string, value: Value])[]; perLine?: number }
  /** A table, whose head stands again on each page. `widths` are shares. */
  | { columns: readonly string[]; rows: readonly (readonly Value[])[]; widths?: readonly number[] };

export interface PdfContent {
  title: string;
  subtitle?: string;
  blocks: readonly PdfBlock[];
}

interface Cell {
  value: Value;
  share?: number;
  isLabel?: boolean;
}

interface Style {
  size?: number;
  isBold?: boolean;
  isCentred?: boolean;
  isBoxed?: boolean;
}

// A4, in points.
const PAGE = { width: 595.28, height: 841.89, margin: 48 };
const WIDTH = PAGE.width - 2 * PAGE.margin;
const BOTTOM = PAGE.height - PAGE.margin;
const PADDING = 5;
const LINE_HEIGHT = 1.5;
/** What stays together at a line's end: a word, a number or a Chinese character, with its brackets and stops. */
const UNBROKEN = /[（“《]*(?:[!-~]+|.)[，。、；：？！）”》℃]*/gu;

/** Late, as it takes longer than the whole back end; by Node's own loader, as that of the tests would choose the build for phones. */
const loadPdfKit = () => process.getBuiltinModule('node:module').createRequire(__filename)('pdfkit') as typeof import('pdfkit');

/** A document on A4 pages with numbers. */
export function writePdf({ title, subtitle, blocks }: PdfContent): Buffer {
  const Document = loadPdfKit();
  const document = new Document({ size: 'A4', margin: 0, bufferPages: true, lang: 'zh-CN', info: { Title: title } });
  const sheet = new Sheet(document);
  sheet.row([{ value: title }], { size: 18, isBold: true, isCentred: true });
  if (subtitle) sheet.row([{ value: subtitle }], { isCentred: true });
  for (const block of blocks) writeBlock(sheet, block);
  sheet.numberPages();
  document.end();
  return document.read() as Buffer;
}

/** What a handler returns for a document. A browser shows it, and saves it under `name`. */
export function pdfReply(content: PdfContent, name = content.title): Response {
  const file = encodeURIComponent(`${name}.pdf`).replace(/['()*]/g, sign => `%${sign.charCodeAt(0).toString(16)}`);
  const named = /^[\w-]+$/.test(name) ? `filename="${file}"` : `filename*=UTF-8''${file}`;
  const headers = { 'Content-Type': 'application/pdf', 'Content-Disposition': `inline; ${named}` };
  return new Response(new Uint8Array(writePdf(content)), { headers });
}

function writeBlock(sheet: Sheet, block: PdfBlock): void {
  const boxed = { isBoxed: true };
  if ('heading' in block) {
    sheet.leave(8, { needs: 90 });
    sheet.row([{ value: block.heading }], { size: 12, isBold: true });
  } else if ('text' in block) {
    sheet.row([{ value: block.text }]);
  } else if ('fields' in block) {
    const { fields, perLine = 2 } = block;
    sheet.leave(4);
    for (const line of chunk(fields, perLine)) {
      // The last value of a line takes the room that is left, so that all labels stand below each other.
      const cells = line.flatMap(([label, value], at) => [
        { value: label, share: 1, isLabel: true },
        { value, share: 6 / perLine - 1 + (at === line.length - 1 ? 6 - (6 * line.length) / perLine : 0) },
      ]);
      sheet.row(cells, boxed);
    }
  } else {
    const { columns, rows, widths } = block;
    const cellsOf = (row: readonly Value[], isLabel?: boolean) =>
      columns.map((_, at) => ({ value: row[at], share: widths?.[at], isLabel }));
    const writeHead = () => sheet.row(cellsOf(columns, true), boxed);
    sheet.leave(4, { needs: 55 });
    writeHead();
    for (const row of rows) sheet.row(cellsOf(row), boxed, writeHead);
  }
}

/** Writes rows of cells from the top down. It breaks the lines itself, as the library's own text and tables keep to one font file. */
class Sheet {
  private top = PAGE.margin;

  constructor(private readonly document: PDFKit.PDFDocument) {}

  /** Leaves a gap, or the rest of the page if less remains than what follows `needs`. */
  leave(gap: number, { needs = 0 } = {}): void {
    this.top += gap;
    if (this.top + needs > BOTTOM) this.turnPage();
  }

  /** A row that does not fit moves to the next page; one of many lines goes on there. */
  row(cells: readonly Cell[], style: Style = {}, onNewPage?: () => void): void {
    const lineHeight = (style.size ?? 10) * LINE_HEIGHT;
    const shares = sumBy(cells, ({ share = 1 }) => share);
    const columns = cells.map(({ value, share = 1, isLabel }) => {
      const width = (WIDTH * share) / shares;
      return { width, isLabel, lines: this.linesOf(String(value ?? ''), width - 2 * PADDING, style) };
    });
    let left = Math.max(...columns.map(({ lines }) => lines.length));
    while (left > 0) {
      const room = () => Math.floor((BOTTOM - this.top - 2 * PADDING) / lineHeight);
      if (room() < Math.min(left, 4)) {
        this.turnPage();
        onNewPage?.();
      }
      const count = Math.max(1, Math.min(left, room()));
      const height = count * lineHeight + 2 * PADDING;
      let x = PAGE.margin;
      for (const { width, isLabel, lines } of columns) {
        if (style.isBoxed)
          this.document
            .rect(x, this.top, width, height)
            .lineWidth(0.5)
            .fillAndStroke(isLabel ? '#f0f2f5' : '#fff', '#999');
        for (const [at, line] of lines.splice(0, count).entries()) {
          this.write(line, x + PADDING, this.top + PADDING + at * lineHeight, width - 2 * PADDING, style);
        }
        x += width;
      }
      this.top += height;
      left -= count;
    }
  }

  numberPages(): void {
    const { count } = this.document.bufferedPageRange();
    for (let page = 0; page < count; page += 1) {
      this.document.switchToPage(page);
      this.write(`第 ${page + 1} 页，共 ${count} 页`, PAGE.margin, BOTTOM + 14, WIDTH, { size: 8, isCentred: true });
    }
  }

  private turnPage(): void {
    this.document.addPage();
    this.top = PAGE.margin;
  }

  private linesOf(text: string, width: number, style: Style): string[] {
    return text.split(/\r?\n/).flatMap(paragraph => {
      const words = printable(paragraph).match(UNBROKEN) ?? [];
      const lines = [''];
      let used = 0;
      for (const piece of words.flatMap(word => (this.widthOf(word, style) > width ? [...word] : word))) {
        const needed = this.widthOf(piece, style);
        if (used && used + needed > width) {
          lines.push('');
          used = 0;
        }
        lines[lines.length - 1] += piece;
        used += needed;
      }
      return lines;
    });
  }

  private widthOf(text: string, style: Style): number {
    return sum([...text].map(character => this.setFont(character, style).widthOfString(character)));
  }

  private write(line: string, left: number, top: number, width: number, style: Style): void {
    let x = style.isCentred ? left + (width - this.widthOf(line, style)) / 2 : left;
    this.document.fillColor('#000');
    for (const character of line) {
      this.setFont(character, style).text(character, x, top, { lineBreak: false });
      x += this.document.widthOfString(character);
    }
  }

  private setFont(character: string, { size = 10, isBold = false }: Style) {
    return this.document.font(fontOf(character, isBold), size);
  }
}
