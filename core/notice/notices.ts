export interface NoticeItem {
  /** None for a new notice, a negative one for a slot whose notices replace each other, else the notice to update. */
  id?: number;
  title?: string;
  text?: string;
  type?: 'normal' | 'warn' | 'error';
  /** When it happened, if not now. */
  time?: number | Date;
  /** `true` runs without a known end, a number is the part that is done. */
  progress?: number | boolean;
  /** Whether the user may close it; a number closes it by itself after so many milliseconds. */
  canCancel?: number | boolean;
  /** With `onPress`: whether the tap closes the notice too. */
  autoCancel?: boolean;
  onPress?: () => void;
}

export type Notice = NoticeItem & { id: number };

/** By id. Numbered notices come first, in order, then the slots in the order in which they were filled. */
export type Notices = Readonly<Record<string, Notice>>;

const defaults: NoticeItem = { type: 'normal', canCancel: 2000, autoCancel: true };

let count = 0;
let centre: Centre | undefined;

class Centre {
  private notices: Notices = {};
  private readonly closing = new Map<number, ReturnType<typeof setTimeout>>();

  constructor(private readonly draw: (notices: Notices) => void) {}

  show(items: NoticeItem[]) {
    const before = this.notices;
    const time = Date.now();
    const ids = items.map(item => {
      const id = item.id || (count += 1);
      const base = item.id && !isSlot(item.id) ? this.notices[id] : defaults;
      if (base) this.put({ ...base, time, ...item, id });
      return id;
    });
    if (this.notices !== before) this.draw(this.notices);
    return ids;
  }

  remove(id: number) {
    clearTimeout(this.closing.get(id));
    const { [id]: gone, ...rest } = this.notices;
    if (!gone) return;
    this.notices = rest;
    this.draw(rest);
  }

  clear() {
    for (const timer of this.closing.values()) clearTimeout(timer);
  }

  private put(notice: Notice) {
    const { id, canCancel } = notice;
    this.notices = { ...this.notices, [id]: notice };
    clearTimeout(this.closing.get(id));
    if (typeof canCancel === 'number' && canCancel > 0)
      this.closing.set(
        id,
        setTimeout(() => this.remove(id), canCancel),
      );
  }
}

const isSlot = (id: number) => Number.isInteger(id) && id < 0;

/** From now on the notices are drawn here, until the returned function is called. */
export function mountCentre(draw: (notices: Notices) => void) {
  const mounted = new Centre(draw);
  centre = mounted;
  return () => {
    mounted.clear();
    if (centre === mounted) centre = undefined;
  };
}

/** Shows or updates notices and gives their ids; nothing while no centre is on the screen. */
export function notified(item: NoticeItem): number | undefined;
export function notified(...items: NoticeItem[]): number | number[] | undefined;
export function notified(...items: NoticeItem[]) {
  const ids = centre?.show(items);
  return items.length === 1 ? ids?.[0] : ids;
}

export const removeNotice = (id: number) => centre?.remove(id);
