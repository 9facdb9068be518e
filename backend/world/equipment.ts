import { sortBy } from 'es-toolkit';
import { join } from 'node:path';

import { defaultExports } from '../defaultExports';
import { demoTable } from './demoTable';
import { chainTo, orgsUnder } from './organisations';

/** A file of `devices/` names its own classes, and fields of `Equipment`, in a `declare module '../equipment'`. */
export interface Classes {}
export type ClassName = keyof Classes;

export interface Equipment {
  readonly id: number;
  readonly name: string;
  /** What it was called before a user first changed it. The demo knows a feeder's consumers by that. */
  readonly firstName?: string;
  readonly className: ClassName;
  readonly orgNo: string;
  /** What it stands in or hangs on. */
  readonly parentId?: number;
  /** The bay, transformer or PV station whose power passes through this device, or that takes up what it generates. */
  readonly fedBy?: number;
  /** In kW for what carries load, in kVA for a transformer or a whole station. */
  readonly capacity?: number;
  /** The bay through which all power of a station comes in. */
  readonly root?: boolean;
  /** What is printed on a meter or a concentrator. */
  readonly identifier?: string;
}

/** What each file of `devices/` exports as its default. They run in the order of their ids, and each finds the devices of those before. */
export interface DeviceBlock {
  /** Its devices count from here, so that one more of them moves no id of another block. */
  firstId: number;
  equip: () => void;
}

const FIRST_ID_OF_USERS = 30_000_000;

const newIndex = () => new Map<number | undefined, readonly Equipment[]>();

const table = demoTable(
  () => ({ byId: new Map<number, Equipment>(), below: newIndex(), fed: newIndex(), nextId: 0 }),
  made => {
    for (const { firstId, equip } of sortBy(defaultExports<DeviceBlock>(join(__dirname, 'devices')), ['firstId'])) {
      made.nextId = firstId;
      equip();
    }
    made.nextId = FIRST_ID_OF_USERS;
  },
);

/** Everything that the customers have in their switch rooms and on their roofs, by id, in the order in which it was added. */
export const equipment = (): ReadonlyMap<number, Equipment> => table().byId;

export const childrenOf = (parentId: number | undefined): readonly Equipment[] => table().below.get(parentId) ?? [];

/** All that stands in it or hangs on it, however deep. */
export const allBelow = ({ id }: Equipment): Equipment[] => childrenOf(id).flatMap(child => [child, ...allBelow(child)]);

export const fedFrom = (id: number): readonly Equipment[] => table().fed.get(id) ?? [];

/** What an organisation and those under it have. */
export function equipmentUnder(orgNo: string) {
  const under = new Set(orgsUnder(orgNo).map(org => org.orgNo));
  return [...equipment().values()].filter(item => under.has(item.orgNo));
}

export const equipmentOf = (orgNo: string, className: ClassName) => equipmentUnder(orgNo).filter(item => item.className === className);

/** A device, if it belongs to an organisation or to one under it. */
export function deviceUnder(orgNo: string, id: number): Equipment | undefined {
  const item = equipment().get(id);
  return item && chainTo(item.orgNo).some(org => org.orgNo === orgNo) ? item : undefined;
}

/** The way from a station down to a device, both included. */
export function wayTo(id: number): Equipment[] {
  const item = equipment().get(id);
  return item ? [...wayTo(item.parentId ?? 0), item] : [];
}

/** Unless it brings an id, it gets the next of the block that is being built, or else of those that users add. */
export function addEquipment(item: Omit<Equipment, 'id'> & { id?: number }): Equipment {
  const { byId, below, fed } = table();
  if (item.parentId !== undefined) existing(item.parentId);
  const made = { ...item, id: item.id ?? table().nextId++ };
  if (byId.has(made.id)) throw new Error(`There is a device ${made.id} already`);
  byId.set(made.id, made);
  below.set(made.parentId, [...childrenOf(made.parentId), made]);
  if (made.fedBy) fed.set(made.fedBy, [...fedFrom(made.fedBy), made]);
  return made;
}

/** A device stays where it stands: to move one, remove it and add it. */
export function changeEquipment(id: number, changes: Partial<Omit<Equipment, 'id' | 'orgNo' | 'parentId' | 'fedBy'>>): Equipment {
  return Object.assign(existing(id), changes);
}

/** With all that stands in it or hangs on it. */
export function removeEquipment(id: number): void {
  const { byId, below, fed } = table();
  const { parentId, fedBy } = existing(id);
  for (const child of childrenOf(id)) removeEquipment(child.id);
  const others = (items: readonly Equipment[]) => items.filter(item => item.id !== id);
  below.set(parentId, others(childrenOf(parentId)));
  if (fedBy) fed.set(fedBy, others(fedFrom(fedBy)));
  byId.delete(id);
}

function existing(id: number): Equipment {
  const item = equipment().get(id);
  if (!item) throw new Error(`There is no device ${id}`);
  return item;
}
