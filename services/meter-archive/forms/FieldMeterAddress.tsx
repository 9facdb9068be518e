import { call } from '~/core/api/call';
import type { OwnFieldProps } from '~/core/fields/FormRows';
import { FieldTextInput } from '~/core/form/FieldTextInput';
import { useFormInstance } from '~/core/form/Form';

import { queryMeterInfo } from '../endpoints';

/** A whole address brings its meter's type, unless one has been chosen. */
export function FieldMeterAddress(props: OwnFieldProps) {
  const form = useFormInstance();
  async function loadMeterDetailByAddress() {
    const asked = String(form.getState().values.meteraddr ?? '');
    if (asked.length !== 12 && asked.length !== 14) return;
    const meter = await call(queryMeterInfo, { meteraddr: asked }).catch(() => undefined);
    const { meteraddr, metermodelNode } = form.getState().values;
    if (meteraddr !== asked || metermodelNode || !meter?.metermodelId || !meter.metermodel) return;
    form.change('metermodelNode', { value: meter.metermodelId, name: meter.metermodel });
  }
  return <FieldTextInput {...props} placeholder="请先输入表计编码" onBlur={() => void loadMeterDetailByAddress()} />;
}
