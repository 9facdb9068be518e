import { createForm } from '~/core/form/createForm';
import { getFormErrorMessage } from '~/core/form/getFormErrorMessage';
import { messageEmitter } from '~/core/kit/Messager';
import { configStore } from '~/core/store/configStore';
import { coreModules } from '~/core/testing/coreModules';

import type { DynaAction, DynaComponent } from '../faceRoot';
import { freeName } from '../fields/attachmentService';
import type { ValueMap } from '../vocabulary';
import { ModelEntityState } from './ModelEntityState';

interface Asked {
  actionId?: string;
  filterValue?: string;
  eventValue?: number;
  valueMap: ValueMap;
}

/** By the last word of a path. A reply comes after 100 ms; one that throws is lost. */
let service: Record<string, (asked: Asked) => object>;
let asked: (Asked & { call: string })[];
const network = fetch;

beforeEach(() => {
  jest.useFakeTimers();
  asked = [];
  service = { test: () => ({ success: true }) };
  globalThis.fetch = async (url, init) => {
    const call = String(url).split('/').at(-1)!;
    const body = JSON.parse(String(init?.body));
    asked.push({ ...body, call });
    await new Promise(resolve => setTimeout(resolve, 100));
    return Response.json(service[call]!(body));
  };
});
afterEach(() => {
  globalThis.fetch = network;
  jest.useRealTimers();
});

const settle = (time = 2000) => jest.advanceTimersByTimeAsync(time);
const action = (type: string, event: string, attributes: DynaAction['attributes'] = {}): DynaAction => ({
  id: `${type} ${event} ${attributes?.targetComponent}`,
  type,
  event,
  attributes,
});

function show(components: DynaComponent[], values?: ValueMap) {
  const form = createForm<ValueMap>();
  const entity = new ModelEntityState({ publicPanel: { id: 1, components } }, form, configStore(coreModules));
  entity.start(values);
  for (const { name } of components) entity.getFieldState(name).init();
  return { form, entity, field: (name: string) => entity.getFieldState(name) };
}

describe('a list that follows another field', () => {
  const cascade = [
    { name: 'maker', actions: [action('SelectFilterSqlAction', 'onchange', { targetComponent: 'model' })] },
    { name: 'model' },
  ];
  const models = ({ filterValue }: Asked) => ({ items: [{ value: `${filterValue}1`, name: '型号' }] });

  it('is that of the newest pick, clears a value that it lacks, and is not asked for twice', async () => {
    service.cascade = models;
    const { form, field } = show(cascade, { model: 'A1', model_convertvalue: '型号' });
    field('maker').selectValue({ value: 'A', name: '甲' });
    await settle();
    expect(field('model').getValue()).toBe('A1');

    field('maker').selectValue({ value: 'B', name: '乙' });
    await settle(50);
    field('maker').selectValue({ value: 'C', name: '丙' });
    const offered = field('model').getSelectItems();
    await settle(70);
    expect(field('model').state.pending).toBe(true);
    await settle();
    expect(await offered).toEqual([{ value: 'C1', name: '型号' }]);
    expect(form.getState().values).toMatchObject({ model: null, model_convertvalue: null, __state: { model: { pending: false } } });

    field('maker').selectValue({ value: 'C', name: '丙' });
    await settle();
    expect(asked.map(({ filterValue }) => filterValue)).toEqual(['A', 'B', 'C']);
  });

  it('is asked for again by the picker after a failure', async () => {
    const { field } = show(cascade, { model: 'old' });
    field('maker').selectValue({ value: 'A', name: '甲' });
    await settle();
    expect([field('model').getValue(), field('model').state.pending]).toEqual(['old', false]);
    await Promise.all([expect(field('model').getSelectItems()).rejects.toThrow(), settle()]);

    service.cascade = models;
    const [offered] = await Promise.all([field('model').getSelectItems(), settle()]);
    expect(offered).toHaveLength(1);
  });
});

it.each<[string, Record<string, string | undefined>, ValueMap]>([
  ['its own field', { a: undefined }, { a: 2 }],
  ['each other', { a: 'b', b: 'a' }, { a: 3, b: 2 }],
])('actions that set %s come to an end', async (_, targets, values) => {
  service['invoke-get'] = ({ eventValue = 0 }) => ({ value: eventValue + 1 });
  const components = Object.entries(targets).map(([name, targetComponent]) => ({
    name,
    actions: [action('SetELValueAction', 'onselect', { targetComponent })],
  }));
  const { form, field } = show(components, {});
  field('a').changeValue(1);
  await settle(10_000);
  expect(form.getState().values).toMatchObject(values);
  expect(asked.every(({ valueMap }) => !('__state' in valueMap))).toBe(true);
});

it('init actions wait for the values, follow newer ones but ask nothing twice, and are no edit', async () => {
  service.test = ({ valueMap }) => ({ success: valueMap.status === 'retired' });
  const actions = [action('SetDisableAction', 'init', { targetComponent: 'size' }), action('SetELValueAction', 'init')];
  const { form, entity, field } = show([{ name: 'status', actions }, { name: 'size' }, { name: 'note' }]);
  await settle();
  expect(asked).toEqual([]);

  entity.load({ status: 'running' });
  await settle(50);
  entity.load({ status: 'running' });
  await settle();
  entity.load({ status: 'running' });
  await settle();
  expect([asked.length, field('size').state.disabled, form.getState().pristine]).toEqual([1, false, true]);

  field('note').changeValue('typed');
  entity.load({ status: 'retired', note: 'stored' });
  await settle();
  expect([field('size').state.disabled, field('note').getValue()]).toEqual([true, 'typed']);

  entity.start({ status: 'running' });
  await settle();
  expect([field('size').state.disabled, field('note').getValue(), form.getState().pristine]).toEqual([false, undefined, true]);
});

it('an action that names a missing component is told once, and the others run', async () => {
  const toasts: unknown[] = [];
  const stop = messageEmitter.subscribe(event => event.type === 'show' && toasts.push(event.payload.text));
  const actions = [
    action('SetDisplayAction', 'onchange', { targetComponent: 'gone' }),
    action('NewKindOfAction', 'onchange', { targetComponent: 'other' }),
    action('SetReadOnlyAction', 'onchange'),
  ];
  const { field } = show([{ name: 'a', actions }], {});
  field('a').changeValue(1);
  field('a').changeValue(2);
  await settle();
  stop();
  expect(toasts).toEqual(['Invalid component name of gone']);
  expect(field('a').state.editable).toBe(false);
});

it.each([
  [{ required: 'true' }, undefined, '容量 必填'],
  [{ maxlength: '10' }, '12345678901', '容量 长度必须小于10'],
  [{ minrange: '0', maxrange: '' }, -1, '容量 必须大于0'],
  [{ minrange: '0' }, 'abc', '容量 不是有效数字'],
])('the rule %j holds against %j while its field is visible', (ruleAttributes, size, message) => {
  const validators = [
    { type: 'CustomValidator', ruleAttributes: { maxlength: '0' } },
    { type: 'InternalValidator', ruleAttributes },
  ];
  const { form, field } = show([{ name: 'size', label: '容量', validators }], { size });
  expect(getFormErrorMessage(form.getState().errors)).toBe(message);
  field('size').changeState({ visible: false });
  expect(form.getState().hasValidationErrors).toBe(false);
});

it.each([
  ['a.jpg', 'a(2).jpg'],
  ['a.b.jpg', 'a.b(1).jpg'],
  ['report', 'report(1)'],
  ['a.png', 'a.png'],
])('beside files of its name, %s is attached as %s', (picked, sent) => {
  const kept = ['a', 'a(1)', 'a.b'].map(fileName => ({ fileId: 1, fileName, fileExt: 'jpg' }));
  expect(freeName(picked, [...kept, { fileId: 2, fileName: 'report', fileExt: '' }])).toBe(sent);
});
