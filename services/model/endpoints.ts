import { omit } from 'es-toolkit';
import { z, type ZodType } from 'zod';

import { endpoint, type Take } from '~/core/api/endpoint';
import { fields, Id, OptionalText, rowsOf } from '~/core/api/replyParts';
import { plain } from '~/core/api/takes';
import { CustomApiError } from '~/core/errors/errors';

import { FaceRoot } from './faceRoot';
import { getClearEntity, type ValueMap } from './vocabulary';

const ModuleApiContextPath = 'model-openservice';

const row = <Args extends object, Payload>(path: string, take: Take<Payload>) =>
  endpoint({
    name: ['model', path],
    via: 'olderService',
    path: `${ModuleApiContextPath}/model/${path}`,
    send: (args: Args & { valueMap?: ValueMap }) => ({ json: { ...args, valueMap: args.valueMap && getClearEntity(args.valueMap) } }),
    take,
  });

/** One field of a reply, which may lack it. */
const field = <T>(name: string, schema: ZodType<T>) =>
  plain(z.object({ [name]: schema.nullish() }).transform(reply => reply[name] ?? null));

interface OfClass {
  className: string | undefined;
}
interface OfEntity extends OfClass {
  devId: Id | undefined;
}
interface OfParent {
  parentId: Id | undefined;
  parentClassName: string | undefined;
}
/** The number of the signed-in user. */
interface OfUser {
  userName: string | undefined;
}
interface OfAction {
  actionId: Id;
}
interface WithValues {
  valueMap: ValueMap;
}

export const getModelView = row<OfClass, FaceRoot | null>('dynaface/app/faceroot', field('faceRoot', FaceRoot));

const Values = z.record(z.string(), z.unknown());
const valuesRow = <Args extends object>(purpose: string, schema: ZodType<ValueMap> = Values) =>
  row<Args, ValueMap | null>(`entity/valuemap/${purpose}`, field('valueMap', schema));

export const getEntity = valuesRow<OfEntity>('query');
export const getInitialEntity = valuesRow<OfClass & OfParent & OfUser>('init');
export const getInitialEntityForModify = valuesRow<OfEntity & OfUser>('modify');
export const getInitialEntityForPaste = valuesRow<
  OfUser & Record<'copyFromId' | 'pasteParentId', Id | undefined> & Record<'copyClassName' | 'pasteParentClassName', string | undefined>
>(
  'copy',
  Values.transform(values => omit(values, ['ID'])),
);

/** What the service holds against single values, by component name. */
export const FieldMessages = z.record(z.string(), z.string()).refine(messages => Object.keys(messages).length > 0);

const Outcome = z.object({ success: z.unknown().optional(), message: OptionalText, errorMessageMap: z.unknown().optional() });

/** A refusal is thrown as the messages of its fields where it has any, else as an error. */
const written =
  <T>(failure: string, schema: ZodType<T>, { hasFields = true } = {}): Take<T> =>
  reply => {
    const { success, message, errorMessageMap } = plain(Outcome)(reply);
    if (success === true) return plain(schema)(reply);
    const messages = hasFields ? FieldMessages.safeParse(errorMessageMap).data : undefined;
    throw messages ?? new CustomApiError(message ? `${failure},${message}` : failure);
  };

const NewId = z.object({ devId: Id }).transform(({ devId }) => devId);

const write = <Args extends object, Payload>(path: string, take: Take<Payload>) => ({ ...row<Args, Payload>(path, take), writes: true });
export const createEntity = write<OfClass & OfParent & WithValues, Id>('entity/create', written('新增设备失败', NewId));
export const modifyEntity = write<OfEntity & WithValues, unknown>('entity/modify', written('修改设备失败', z.unknown()));
export const removeEntity = write<OfEntity, unknown>('entity/remove', written('删除设备失败', z.unknown(), { hasFields: false }));

const SelectItem = z.object({ value: z.unknown().optional(), name: z.coerce.string().nullish() });
export type SelectItem = z.infer<typeof SelectItem>;
const Items = rowsOf(SelectItem);

export const getFieldSelectList = row<OfAction, SelectItem[] | null>('dynaface/comboitem/list', field('items', Items));
export const getFieldFilterSelectList = row<OfAction & { filterValue: unknown }, SelectItem[] | null>(
  'dynaface/comboitem/cascade',
  field('items', Items),
);

export type SelectItemsMap = Record<string, SelectItem[] | null | undefined>;

export const getInitialFieldSelectItemListMap = row<{ className: unknown } & WithValues & OfUser, SelectItemsMap | null>(
  'dynaface/comboitem/init',
  field('comboItemMap', z.record(z.string(), Items.nullish())),
);

export const getActionConditionResult = row<OfAction & WithValues, boolean | null>(
  'dynaface/action/condition/test',
  field('success', z.boolean()),
);
export const getActionValue = row<OfAction & WithValues & { eventValue: unknown }, unknown>(
  'dynaface/setvalue/invoke-get',
  field('value', z.unknown()),
);

export interface ContextMenu {
  contextmenuType?: string | null;
  className?: string | null;
  contextmenuName?: string | null;
  childMenus?: ContextMenu[] | null;
}

const ContextMenu: ZodType<ContextMenu> = z.object({
  ...fields(OptionalText, 'contextmenuType', 'className', 'contextmenuName'),
  childMenus: z.lazy(() => rowsOf(ContextMenu)).nullish(),
});

export const getContextMenus = row<{ treeviewNodeId: Id } & OfUser, ContextMenu[] | null>(
  'treeview/contextmenus',
  field('contextmenus', rowsOf(ContextMenu)),
);
