import { z } from 'zod';

import { Id, OptionalText } from '~/core/api/replyParts';

// The service's description of a form. It may name types and events that the app does not know, so these are plain texts.

const Attribute = z.coerce.string().nullish();

const DynaAction = z.object({
  id: Id,
  type: OptionalText,
  event: OptionalText,
  attributes: z.object({ source: OptionalText, targetComponent: OptionalText, isReset: Attribute }).nullish(),
});
export type DynaAction = z.infer<typeof DynaAction>;

const DynaValidator = z.object({
  type: OptionalText,
  ruleAttributes: z
    .object({ required: Attribute, minrange: Attribute, maxrange: Attribute, minlength: Attribute, maxlength: Attribute })
    .nullish(),
});
export type DynaValidator = z.infer<typeof DynaValidator>;

const DynaComponent = z.object({
  // A blank cell needs none.
  name: z.string().catch(''),
  type: OptionalText,
  label: OptionalText,
  unit: OptionalText,
  hidden: z.boolean().nullish(),
  /** It locks nothing: it only says that a code is shown by its caption. */
  readonly: z.boolean().nullish(),
  actions: z.array(DynaAction).nullish(),
  validators: z.array(DynaValidator).nullish(),
});
export type DynaComponent = z.infer<typeof DynaComponent>;

const Panel = z.object({ id: Id, name: OptionalText, components: z.array(DynaComponent).nullish() });

export const FaceRoot = z.object({
  publicPanel: Panel.nullish(),
  extendPanelGroup: z.object({ panels: z.array(Panel).nullish() }).nullish(),
});
export type FaceRoot = z.infer<typeof FaceRoot>;

export const DynaComponentType = {
  combo: 'DynaUIModelCombo',
  date: 'DynaUIModelDate',
  dateTime: 'DynaUIModelDateTime',
  number: 'DynaUIModelNumberField',
  textArea: 'DynaUIModelTextArea',
  blank: 'DynaUIBlankCell',
} as const;

export const panelsOf = ({ publicPanel, extendPanelGroup }: FaceRoot) => [
  ...(publicPanel ? [publicPanel] : []),
  ...(extendPanelGroup?.panels ?? []),
];

export const isValidComponent = ({ type, hidden }: DynaComponent) => type !== DynaComponentType.blank && !hidden;
