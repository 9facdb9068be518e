/*
 * Reads, checks and saves the form values of devices. They come from what users saved, or from the
 * demo values while nothing is saved, with the equipment's own name, capacity and organisation
 * laid on top. Saving writes to both the equipment and the saved map, and removal clears both. The
 * functions that create, change and remove do not call faultsOf or reasonToKeep, so callers have
 * to ask those first.
 */
import { pick } from 'es-toolkit';

import { thisSecond } from '../clock';
import { demoTable } from '../demoTable';
import {
  addEquipment,
  changeEquipment,
  childrenOf,
  equipment,
  fedFrom,
  removeEquipment,
  type ClassName,
  type Equipment,
} from '../equipment';
import { fieldsOf } from './modelClasses';
import type { ModelField, Values } from './ModelField';

/** What users have saved, by device. Name, capacity and organisation are the equipment's own. */
const saved = demoTable(() => new Map<number, Values>());

/** Every code comes with its caption. */
function withCaptions(className: string, values: Values): Values {
  // For runStatus "10" this adds runStatus_convertvalue with the caption of that code. A value
  // that is not among the choices gets null.
  const captions = fieldsOf(className).flatMap(({ name, choices }) =>
    choices ? [[`${name}_convertvalue`, choices(values).find(({ value }) => value === values[name])?.name ?? null]] : [],
  );
  // Captions come after the values, so those that a copy brings along from its source are replaced
  // by fresh ones.
  return { ...values, ...Object.fromEntries(captions), CLASSNAME: className };
}

function demoValues(device: Equipment) {
  const values: Values = {};
  // The half-filled object is passed on purpose: a later field reads what earlier ones got.
  for (const { name, demo } of fieldsOf(device.className)) values[name] = demo?.(device, values);
  return values;
}

export const valuesOf = (device: Equipment): Values =>
  withCaptions(device.className, {
    ...(saved().get(device.id) ?? demoValues(device)),
    ...pick(device, ['name', 'capacity', 'orgNo']),
    ID: device.id,
  });

/**
 * The organisation is set before the captions are made, because the choices of orgNo are built
 * from it.
 */
export const blankValues = (className: string, { orgNo }: Equipment) =>
  withCaptions(className, { ...Object.fromEntries(fieldsOf(className).map(({ name, initial }) => [name, initial])), orgNo });

export const copiedValues = (source: Equipment, { orgNo }: Equipment) =>
  withCaptions(source.className, { ...valuesOf(source), name: `${source.name}副本`, assetNo: null, gisNo: null, orgNo });

/**
 * The first fault found is the one reported. Empty text ends the checks, so an optional field may
 * stay blank, whereas 0 is not empty and must pass the range. A number sent as text, such as
 * "630", is a fault. Choices are asked with the values sent along, so a model must fit the maker
 * in the same request.
 */
function faultOf({ name, label, kind, rule = {}, unique, choices }: ModelField, values: Values, siblings: readonly Equipment[]) {
  const value = values[name];
  const text = String(value ?? '').trim();
  const { required, minrange = -Infinity, maxrange = Infinity, minlength = 0, maxlength = Infinity } = rule;
  if (!text) return required && `${label}不能为空`;
  if (kind === 'number' && (typeof value !== 'number' || value < minrange || value > maxrange)) return `${label}超出允许范围`;
  if (text.length < minlength || text.length > maxlength) return `${label}长度不符合要求`;
  if (kind === 'combo' && !choices?.(values).some(choice => choice.value === value)) return `${label}不在可选范围内`;
  return unique && siblings.some(other => valuesOf(other)[name] === text) ? `${label}“${text}”已存在` : undefined;
}

/** What keeps these values from being saved in that place, by field. */
export function faultsOf(values: Values, { className, parentId, id }: { className: string; parentId?: number; id?: number }) {
  // A device is no sibling of itself, or saving it under an unchanged name would fail. A new one
  // has no id, so all children count.
  const siblings = childrenOf(parentId).filter(other => other.id !== id);
  const faults = fieldsOf(className).map(field => [field.name, faultOf(field, values, siblings)]);
  return Object.fromEntries(faults.filter(([, fault]) => fault)) as Record<string, string>;
}

function split(className: string, sent: Values) {
  const names = fieldsOf(className).map(({ name }) => name);
  // Whatever is no field of the form, captions included, is dropped here.
  const values = pick(sent, names);
  // The name must have passed faultsOf, since a missing one would become the text "undefined".
  // Without a numeric capacity the key is left out altogether.
  return { values, own: { name: String(values.name).trim(), ...(typeof values.capacity === 'number' && { capacity: values.capacity }) } };
}

/** It draws no load, and counts from now: nothing that has been measured or billed changes by it. */
export function createRecord(className: ClassName, parent: Equipment, sent: Values) {
  const { values, own } = split(className, sent);
  const wiring = className === 'Inverter' ? { fedBy: parent.id } : className === 'Breaker' ? { watches: parent.id } : {};
  // The start time also lets reasonToKeep release an inverter made here, although it has a feeder.
  const device = addEquipment({ ...own, ...wiring, className, orgNo: parent.orgNo, parentId: parent.id, since: thisSecond() });
  saved().set(device.id, values);
  return device;
}

export function changeRecord(device: Equipment, sent: Values) {
  const { values, own } = split(device.className, sent);
  // Only the first change takes the current name as firstName; later ones keep what is there.
  changeEquipment(device.id, { ...own, firstName: device.firstName ?? device.name });
  saved().set(device.id, values);
}

/** Why a device must stay, if it must. The history of a whole station hangs on those through which its power flows. */
export function reasonToKeep(device: Equipment) {
  const below = childrenOf(device.id).length;
  if (below) return `其下还有${below}台设备，请先删除下级设备`;
  // Being fed by another device binds only those without a start time.
  const isWired = fedFrom(device.id).length > 0 || (device.fedBy !== undefined && device.since === undefined);
  if (isWired) return '该设备仍接在供电回路中，请改为退役';
  // The search covers all equipment, because a watcher may hang elsewhere, as a meter under a
  // concentrator does when it watches a bay.
  const watcher = [...equipment().values()].find(({ watches }) => watches === device.id);
  return watcher && `该设备仍由${watcher.name}监测`;
}

export function removeRecord({ id }: Equipment) {
  removeEquipment(id);
  saved().delete(id);
}
