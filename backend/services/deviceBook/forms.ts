/*
 * Describes the form of a device class to a client and answers what the form asks while it is
 * filled in. The fields of a class become components in panels, and each action gets an id made of
 * class, field and position. The client sends that id back, and actionIn finds the action again to
 * give its choices, condition or value.
 */
import { mapValues } from 'es-toolkit';

import { refuse, type Call } from '../../answer';
import { rest } from '../../rest';
import { fieldsOf, modelClassOf } from '../../world/deviceBook/modelClasses';
import type { ModelField } from '../../world/deviceBook/ModelField';
import { askedValues } from './asked';

const componentTypes = {
  text: 'DynaUIModelTextField',
  textArea: 'DynaUIModelTextArea',
  number: 'DynaUIModelNumberField',
  combo: 'DynaUIModelCombo',
  date: 'DynaUIModelDate',
  dateTime: 'DynaUIModelDateTime',
  blank: 'DynaUIBlankCell',
};

function componentOf(className: string, { name, label, kind, unit, hidden, readonly, rule, unique, actions }: ModelField) {
  return {
    name,
    label,
    type: componentTypes[kind ?? 'text'],
    unit,
    hidden,
    readonly,
    actions: actions?.map(({ type, event, attributes }, at) => ({ id: `${className}.${name}.${at}`, type, event, attributes })),
    validators: [
      ...(rule ? [{ type: 'InternalValidator', ruleAttributes: mapValues(rule, String) }] : []),
      ...(unique ? [{ type: 'CustomValidator', ruleAttributes: {} }] : []),
    ],
  };
}

/**
 * The first panel is the public one with id 1; the others follow from 2, and their group is left
 * out when there are none.
 */
function faceRootOf(className: string) {
  const [publicPanel, ...panels] = modelClassOf(className).panels.map(({ name, fields }, at) => ({
    id: at + 1,
    name,
    components: fields.map(field => componentOf(className, field)),
  }));
  return { publicPanel, ...(panels.length > 0 && { extendPanelGroup: { panels } }) };
}

/**
 * Undoes the id made in componentOf: X.name.0 is the first action of the field name in class X.
 * Class and field names therefore must not hold a dot, and an id made before the actions change
 * order leads to another action.
 */
function actionIn({ text }: Call) {
  const [className = '', field, at] = text('actionId').split('.');
  return fieldsOf(className).find(({ name }) => name === field)?.actions?.[Number(at)] ?? refuse('没有该动作');
}

export default () => {
  const at = 'model-openservice/model/dynaface/';
  rest.post(`${at}app/faceroot`, ({ text }) => ({ faceRoot: faceRootOf(text('className')) }));
  rest.post(`${at}comboitem/init`, call => {
    const combos = fieldsOf(call.text('className')).filter(({ kind }) => kind === 'combo');
    // A combo without choices gets undefined, which JSON leaves out.
    return { comboItemMap: Object.fromEntries(combos.map(({ name, choices }) => [name, choices?.(askedValues(call))])) };
  });
  for (const kind of ['list', 'cascade']) {
    rest.post(`${at}comboitem/${kind}`, call => ({ items: actionIn(call).choices?.(call.args.filterValue) ?? [] }));
  }
  // An action without a condition counts as fulfilled.
  rest.post(`${at}action/condition/test`, call => ({ success: actionIn(call).holds?.(askedValues(call)) ?? true }));
  rest.post(`${at}setvalue/invoke-get`, call => ({ value: actionIn(call).value?.(call.args.eventValue, askedValues(call)) }));
};
