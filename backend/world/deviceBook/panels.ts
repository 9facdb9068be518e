/*
 * Builds the panels of the device forms: fields with their rules and choices, the actions by which
 * one field steers another, and demo values. The technical fields of a class go between the
 * service data and the upkeep, while classes without any use the short plain form. A tie such as
 * maker to model is told twice, as an action for the app and as a function that reads the other
 * values, so both must change together. Demo values are filled in field order, so a field that
 * reads another has to stand after it.
 */
import { DAY, FIRST_DAY, formatTime, HOUR } from '../clock';
import type { Equipment } from '../equipment';
import { noise, seedOf } from '../noise';
import { orgs } from '../organisations';
import type { Choice, ModelAction, ModelField, Panel, Values } from './ModelField';

/**
 * Object.entries lists integer-like keys in ascending order, so numeric codes come out by number,
 * however they are written here.
 */
const coded = (names: Record<string, string>): Choice[] => Object.entries(names).map(([value, name]) => ({ value, name }));
/**
 * The default lets a lookup that found nothing be passed straight in, giving an empty list.
 */
const named = (names: readonly string[] = []): Choice[] => names.map(name => ({ value: name, name }));

/** The same for one device and subject, whenever it is asked. */
const drawn = (id: number, subject: string, count: number) => Math.floor(((noise(id, seedOf(subject)) + 1) * 1e6) % count);

function combo(name: string, label: string, choices: (values: Values) => Choice[], more?: Partial<ModelField>): ModelField {
  // The choices are asked with the values filled in so far, so a model is drawn from those of the
  // maker drawn before. Where there are none, the index is NaN and the value stays undefined.
  const demo = ({ id }: Equipment, values: Values) => choices(values)[drawn(id, name, choices(values).length)]?.value;
  // What is given in more wins, even an explicit undefined: that is how retiredFor goes without a
  // demo value.
  return { name, label, kind: 'combo', choices, demo, ...more };
}

/**
 * The attributes are merged after the spread; otherwise those in does would replace the object and
 * the target would be lost.
 */
const on = (event: ModelAction['event'], type: string, targetComponent: string, does: Partial<ModelAction>): ModelAction => ({
  type,
  event,
  ...does,
  attributes: { targetComponent, ...does.attributes },
});

const [IN_SERVICE, RETIRED] = ['10', '30'];
/**
 * The comparison is strict, so the status has to be the string code, not a number.
 */
const isRetired = ({ runStatus }: Values) => runStatus === RETIRED;

/** From the start, and whenever the field changes. */
const whenever = (holds: ModelAction['holds'], type: string, targets: string[]) =>
  targets.flatMap(target =>
    (['init', 'onchange'] as const).map(event => on(event, type, target, { holds, attributes: { isReset: 'true' } })),
  );

const reasons = coded({ 1: '到达使用年限', 2: '故障损坏', 3: '增容改造' });

// prettier-ignore
const identity: ModelField[] = [
  { name: 'name', label: '设备名称', rule: { required: true, maxlength: 30 }, unique: true },
  { name: 'assetNo', label: '资产编号', rule: { minlength: 6, maxlength: 20 }, demo: ({ id }) => `ZC${id}` },
  { name: 'orgNo', label: '所属单位', readonly: true, actions: [{ type: 'ConvertSqlAction', event: 'init' }], choices: ({ orgNo }) => coded({ [String(orgNo)]: orgs.get(String(orgNo))?.orgName ?? '' }) },
  { name: 'gisNo', label: '图形编号', hidden: true, demo: ({ id }) => `G${id}` },
];

/**
 * Both the plain form and the upkeep panel use it. A class gets one of the two, so the name occurs
 * once in a form.
 */
const remark: ModelField = { name: 'remark', label: '备注', kind: 'textArea', rule: { maxlength: 200 } };

export const plainPanels: Panel[] = [{ name: '基本信息', fields: [...identity, remark] }];

/**
 * The order within a team counts: demo devices get the first one as their keeper.
 */
const keepersByTeam: Record<string, string[]> = {
  配电运维一班: ['王建军', '李海涛', '赵文静'],
  配电运维二班: ['孙立新', '钱志强'],
  用户电工班: ['郑国华', '冯晓东'],
};
/**
 * All teams together, so a keeper is accepted whichever team is chosen.
 */
const keepers = named(Object.values(keepersByTeam).flat());

// prettier-ignore
const upkeep: Panel = {
  name: '运维信息',
  fields: [
    combo('team', '运维班组', () => named(Object.keys(keepersByTeam)), { actions: [on('onselect', 'SelectInitSqlAction', 'keeper', { choices: () => keepers })] }),
    combo('keeper', '责任人', () => keepers, { demo: (_, { team }) => keepersByTeam[String(team)]?.[0] }),
    { name: 'testedAt', label: '上次试验', kind: 'dateTime', demo: ({ id }) => formatTime(FIRST_DAY + (700 + drawn(id, 'test', 300)) * DAY + 9.5 * HOUR) },
    remark,
  ],
};

/** The whole view of a device in service. Once it is retired, it tells when and why, and its data are locked. */
export function panelsOf(technical: ModelField[]): Panel[] {
  const isPicked = ({ kind }: ModelField) => kind === 'combo';
  const namesOf = (fields: ModelField[]) => fields.map(({ name }) => name);
  // Each target gets two actions, one for init and one for onchange. Picked fields are disabled
  // and the others made read-only: for a retired transformer, model is disabled and capacity is
  // read-only. Fields that are read-only by themselves are left out, so that no action touches
  // their state. commissionedOn is named by hand because it is not among the technical fields.
  const actions = [
    ...whenever(values => !isRetired(values), 'SetDisplayAction', ['retiredOn', 'retiredFor']),
    ...whenever(isRetired, 'SetDisableAction', ['commissionedOn', ...namesOf(technical.filter(isPicked))]),
    ...whenever(isRetired, 'SetReadOnlyAction', namesOf(technical.filter(field => !isPicked(field) && !field.readonly))),
    on('onchange', 'SelectInitCodeAction', 'retiredFor', { choices: () => reasons }),
  ];
  // prettier-ignore
  const service: ModelField[] = [
    combo('runStatus', '运行状态', () => coded({ [IN_SERVICE]: '在运', 20: '备用', [RETIRED]: '退役' }), { rule: { required: true }, initial: IN_SERVICE, demo: () => IN_SERVICE, actions }),
    { name: 'blank', kind: 'blank' },
    { name: 'commissionedOn', label: '投运日期', kind: 'date', demo: ({ orgNo }) => formatTime(FIRST_DAY - (200 + drawn(Number(orgNo), 'start', 2500)) * DAY) },
    { name: 'retiredOn', label: '退役日期', kind: 'date' },
    combo('retiredFor', '退役原因', () => reasons, { demo: undefined }),
  ];
  // An empty technical list drops its panel instead of leaving one without fields. The general
  // panel must stay first, as the first one is public.
  return [{ name: '基本信息', fields: [...identity, ...service] }, { name: '技术参数', fields: technical }, upkeep].filter(
    ({ fields }) => fields.length,
  );
}

/**
 * The label varies but the name may not: records copies the value under this name to the
 * equipment.
 */
export const capacity = (label: string, unit: string, more?: Partial<ModelField>): ModelField => ({
  name: 'capacity',
  label,
  kind: 'number',
  unit,
  rule: { required: true, minrange: 1, maxrange: 20_000 },
  ...more,
});

/** The maker tells which models there are. */
export function makerAndModel(modelsByMaker: Record<string, string[]>, model?: Partial<ModelField>): ModelField[] {
  // An unset maker becomes the text "undefined", which is no key, so there are no models until one
  // is picked. The same function serves the app's filter and the check on saving.
  const modelsOf = (maker: unknown) => named(new Map(Object.entries(modelsByMaker)).get(String(maker)));
  return [
    combo('maker', '生产厂家', () => named(Object.keys(modelsByMaker)), {
      actions: [on('onselect', 'SelectFilterSqlAction', 'model', { choices: modelsOf })],
    }),
    combo('model', '设备型号', ({ maker }) => modelsOf(maker), model),
  ];
}

const seriesByMaker: Record<string, string> = { 澄江变压器厂: 'S13-M', 恒岳电气: 'SCB13', 东澜输配电: 'SCB14' };
/**
 * Series S13-M in size 800 gives "S13-M-800/10". The action on model reads the 800 back from the
 * digits before "/10", so the two must keep the same shape.
 */
const modelOf = (maker: unknown, size: unknown) => `${seriesByMaker[String(maker)]}-${size}/10`;
const transformerModels = Object.fromEntries(
  Object.keys(seriesByMaker).map(maker => [maker, [630, 800, 1000, 1250, 1600].map(size => modelOf(maker, size))]),
);

const coolings = new Map<unknown, string>(Object.entries({ ONAN: '油浸自冷', ONAF: '油浸风冷', AN: '空气自冷', AF: '强迫风冷' }));
/**
 * Anything but oil, an unset value included, gets the two codes for dry insulation.
 */
const coolingsOf = (insulation: unknown) => named(insulation === 'oil' ? ['ONAN', 'ONAF'] : ['AN', 'AF']);
/** On the side of 0.4 kV. */
const currentAt = (size: unknown) => Math.round(Number(size) / (Math.sqrt(3) * 0.4));
/**
 * Null and undefined both count as unset, zero does not. Without this check, clearing the model
 * would set the capacity to NaN.
 */
const isSet = (name: string) => (values: Values) => values[name] != null;

// prettier-ignore
export const transformerFields: ModelField[] = [
  ...makerAndModel(transformerModels, {
    // Built from the device's own capacity instead of drawn, so that the figures agree: 800 kVA
    // gives a model ending in "-800/10" and a rated current of 1155 A.
    demo: (device, { maker }) => modelOf(maker, device.capacity),
    actions: [on('onselect', 'SetSqlValueAction', 'capacity', { holds: isSet('model'), value: model => Number(/(\d+)\/10$/.exec(String(model))?.[1]) })],
  }),
  capacity('额定容量', 'kVA', { actions: [on('onchange', 'SetELValueAction', 'ratedCurrent', { holds: isSet('capacity'), value: currentAt })] }),
  { name: 'ratedCurrent', label: '额定电流', kind: 'number', unit: 'A', rule: { minrange: 0 }, demo: device => currentAt(device.capacity) },
  combo('insulation', '绝缘方式', () => coded({ oil: '油浸式', dry: '干式' }), {
    // The maker's series settles it: SCB models are dry, S13-M ones oil. The cooling code is then
    // drawn from the two that fit, and its name follows from the code.
    demo: (_, { model }) => (String(model).startsWith('SCB') ? 'dry' : 'oil'),
    actions: [on('onselect', 'SelectFilterCodeAction', 'cooling', { choices: coolingsOf })],
  }),
  combo('cooling', '冷却代号', ({ insulation }) => coolingsOf(insulation), {
    actions: [on('onselect', 'SetCodeNameAction', 'coolingName', { value: code => coolings.get(code) })],
  }),
  { name: 'coolingName', label: '冷却方式', demo: (_, { cooling }) => coolings.get(cooling) },
];

export const voltageLevel: ModelField = {
  name: 'voltageLevel',
  label: '电压等级',
  readonly: true,
  actions: [{ type: 'ConvertCodeAction', event: 'init' }],
  // The one choice serves to give the code its caption. As the field is no combo, saving does not
  // check the value against it.
  choices: () => coded({ AC00101: '交流10kV' }),
  initial: 'AC00101',
  demo: () => 'AC00101',
};
