import { DAY, dayNumber, FIRST_DAY, formatTime, startOfDay, wallClock } from './clock';
import { demoTable } from './demoTable';
import type { Thing } from './energyUnits';
import { slicesOf, type Span } from './periods';
import { seeded } from './seeded';
import { demoFile } from './storage';

export interface Photo {
  /** Begins with the machine's id and "-". */
  readonly recordId: string;
  readonly fileName: string;
  readonly url: string;
}

/** A page of a machine's book: "record" for its upkeep, "repair" for its repairs. */
export type Page = 'record' | 'repair';

interface Book extends Record<Page, Map<string, Photo[]>> {
  photoCount: number;
}

const cycles: { name: string; isDue: (day: number) => boolean }[] = [
  { name: '每月', isDue: day => wallClock(day).date() === 1 },
  { name: '每两周', isDue: day => dayNumber(day) % 14 === 1 },
  { name: '每季度', isDue: day => wallClock(day).date() === 1 && wallClock(day).month() % 3 === 0 },
];

const pictures = ['switchgear.jpg', 'meter.jpg', 'transformer.jpg'];

export const cycleOf = ({ id }: Thing) => cycles[Number(id) % cycles.length]!;

export function nextUpkeepOf(machine: Thing): string {
  let day = startOfDay() + DAY;
  while (!cycleOf(machine).isDue(day)) day += DAY;
  return formatTime(day, 'YYYY-MM-DD');
}

/** The days on which upkeep has fallen due, newest first. */
export const upkeepDaysOf = (machine: Thing, span: Span = { from: FIRST_DAY, to: Infinity }) =>
  slicesOf(span, 'day')
    .filter(({ from }) => cycleOf(machine).isDue(from))
    .map(({ label }) => label)
    .reverse();

const books = demoTable(() => new Map<string, Book>());

/** The photos of each day on which work was done. A day stays when its last photo goes. */
export function bookOf(machine: Thing): Book {
  const known = books().get(machine.id);
  if (known) return known;
  const book: Book = { record: new Map(), repair: new Map(), photoCount: 0 };
  books().set(machine.id, book);

  const chance = seeded(Number(machine.id));
  const somePhotos = () => pictures.slice(chance.between(0, 2)).map(fileName => ({ fileName, url: demoFile(fileName) }));
  // The newest upkeep is still to be done.
  for (const day of upkeepDaysOf(machine).slice(1)) if (chance.chance(0.92)) addPhotos(machine, 'record', day, somePhotos());
  for (let day = FIRST_DAY + chance.between(0, 90) * DAY; day < startOfDay(); day += chance.between(40, 130) * DAY) {
    addPhotos(machine, 'repair', formatTime(day, 'YYYY-MM-DD'), somePhotos());
  }
  return book;
}

export function addPhotos(machine: Thing, page: Page, day: string, photos: Omit<Photo, 'recordId'>[]): void {
  const book = bookOf(machine);
  const added = photos.map(photo => ({ ...photo, recordId: `${machine.id}-${++book.photoCount}` }));
  book[page].set(day, [...(book[page].get(day) ?? []), ...added]);
}
