import { call } from '~/core/api/call';
import type { OwnFieldProps, Row } from '~/core/fields/FormRows';
import { FieldTextInput } from '~/core/form/FieldTextInput';
import { useFormInstance } from '~/core/form/Form';
import type { FormInstance } from '~/core/form/FormInstance';
import { Messager } from '~/core/kit/Messager';
import { PickerField } from '~/core/pick/PickerField';
import { noop } from '~/core/tools/basics';

import { queryMeterInfo } from './endpoints';
import { dcuCodeOf, isMeterCode } from './meterCode';
import { usePickFireOrg, type FireOrg } from './usePickFireOrg';

export interface FireAssetValues {
  orgNode?: FireOrg;
  meterId?: string;
  metermodelNode?: { value: string; name?: string };
  devName?: string;
  dcuId?: string;
  /** The meter code for which the DCU code was worked out. It is kept with what the user has typed. */
  followedCode?: string;
}

const BAD_METER_CODE = '表计编码不正确';
export const NO_METER_TYPE = '表计类型必填';

const typesWithoutDcu: unknown[] = ['KRV3300X', 'KRV3300X-1'];

function FieldFireOrg(props: OwnFieldProps) {
  const pick = usePickFireOrg();
  return <PickerField<FireOrg> {...props} placeHolder="请选择用户" textOf={org => org?.orgName} onOpen={pick} />;
}

/** A reply counts only while the code stands, and the user has chosen no type meanwhile. */
async function lookUpType(form: FormInstance, meteraddr: string, write: 'change' | 'preset') {
  const valuesNow = (): FireAssetValues => form.getState().values;
  const typeBefore = valuesNow().metermodelNode?.value;
  const { metermodelId: value, metermodel: name } = await call(queryMeterInfo, { meteraddr });
  if (valuesNow().meterId !== meteraddr || valuesNow().metermodelNode?.value !== typeBefore) return;
  form[write]('metermodelNode', value ? { value, name } : undefined);
}

/** Works out what hangs on the meter code. A DCU code that the user has put in since stands until that changes. */
export function followMeterCode(form: FormInstance, write: 'change' | 'preset' = 'change') {
  const { meterId = '', followedCode }: FireAssetValues = form.getState().values;
  if (meterId !== followedCode)
    form.batch(() => {
      form[write]('dcuId', dcuCodeOf(meterId));
      form[write]('followedCode', meterId);
    });
  return lookUpType(form, meterId, write).catch(noop);
}

function FieldMeterCode(props: OwnFieldProps) {
  const form = useFormInstance();
  function follow() {
    const { meterId = '' }: FireAssetValues = form.getState().values;
    if (isMeterCode(meterId)) form.hold(followMeterCode(form));
    else Messager.info(BAD_METER_CODE);
  }
  return <FieldTextInput {...props} placeholder="请先输入表计编码" autoCorrect={false} onBlur={follow} />;
}

const required = (message: string) => ({ required: true, message });

export const fireAssetRows: Row<FireAssetValues>[] = [
  { label: '用户', name: 'orgNode', control: 'own', Field: FieldFireOrg, rules: required('用户必填') },
  {
    label: '表计编码',
    name: 'meterId',
    control: 'own',
    Field: FieldMeterCode,
    rules: required('表计编码必填'),
    field: { validate: code => (isMeterCode(String(code)) ? undefined : BAD_METER_CODE) },
  },
  { label: '表计类型', name: 'metermodelNode', control: 'code', codeType: 'METERMODEL', rules: required(NO_METER_TYPE) },
  { label: '表计名称', name: 'devName', placeholder: '请输入表计名称', rules: required('表计名称必填') },
  {
    label: 'DCU 编码',
    name: 'dcuId',
    placeholder: '请输入DCU 编码',
    rules: required('DCU 编码必填'),
    shownWhen: ({ metermodelNode }) => !typesWithoutDcu.includes(metermodelNode?.value),
  },
];
