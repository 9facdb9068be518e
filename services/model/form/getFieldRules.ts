import type { FieldRule } from '~/core/form/rules';

import type { DynaComponent, DynaValidator } from '../faceRoot';

const boundOf = (text?: string | null) => (text ? Number.parseFloat(text) : undefined);

function ruleOf({ ruleAttributes }: DynaValidator): FieldRule {
  const { required, minrange, maxrange, minlength, maxlength } = ruleAttributes ?? {};
  const rule: FieldRule = required === 'true' ? { required: true } : {};
  if (minrange || maxrange) Object.assign(rule, { type: 'rationalNumber', range: [boundOf(minrange), boundOf(maxrange)] });
  if (minlength || maxlength) rule.range = [boundOf(minlength), boundOf(maxlength)];
  return rule;
}

/** All other validators are the service's own business. */
export const getFieldRules = ({ validators }: DynaComponent) =>
  (validators ?? []).filter(({ type }) => type === 'InternalValidator').map(ruleOf);
