/*
 * Shows the form fields that pick dictionary codes, organizations, people and devices, with the
 * form's values printed as JSON below. The codes are put into the store when the module loads,
 * before the first render. The fields store their picks under the names given by `name` or
 * `nameMap`, and `Values` reads them back from the same form.
 */
import { useState } from 'react';
import { Text } from 'react-native';
import { Provider } from 'react-redux';

import { FieldDevicePicker, FieldOrganizationPicker } from '~/core/fields/FieldOrganizationPicker';
import { FieldOrgPicker, FieldOrgPickerMultiple } from '~/core/fields/FieldOrgPicker';
import { FormReadOnlyContext } from '~/core/form/ControlProvider';
import { createForm } from '~/core/form/createForm';
import { Form } from '~/core/form/Form';
import { useFormValue } from '~/core/form/useFormValue';
import { List } from '~/core/kit/List';
import { SafeInputScrollView } from '~/core/kit/SafeInputScrollView';
import { loadCodes } from '~/core/pick/dictCodes';
import { FieldDictCodePicker } from '~/core/pick/FieldDictCodePicker';
import store from '~/shell/legacyStore';

/**
 * The position gives the code: 0 becomes '10', 1 becomes '20' and 2 becomes '30'.
 */
const levels = ['一般缺陷', '紧急缺陷', '严重缺陷'].map((name, at) => ({ value: `${at + 1}0`, name }));

// Dispatches the thunk's fulfilled action by hand, so the codes arrive without a request. The
// arguments are the payload, an empty request id and the code type, which must match the field's
// `codeType`. NONE gets an empty list, for a field without options.
store.dispatch(loadCodes.fulfilled(levels, '', 'FLAW_LEVEL'));
store.dispatch(loadCodes.fulfilled([], '', 'NONE'));

const Values = () => <Text style={{ padding: 12 }}>{useFormValue(values => JSON.stringify(values, null, 1))}</Text>;

export default function PickFields() {
  // `orgs` packs several organizations into one object, with ids and names joined by commas in the
  // same order. `leaderName` comes without a `leaderNo`. The person field and the read-only one
  // both map to these two names, so they share the same values.
  const [form] = useState(() =>
    createForm({ initialValues: { orgs: { id: '1100,1200', name: '苏州分公司,南京分公司' }, leaderName: '王工' } }),
  );
  return (
    <Provider store={store}>
      <Form form={form}>
        <SafeInputScrollView>
          <List Header="字典" hideDivider>
            <FieldDictCodePicker label="缺陷等级" name="level" codeType="FLAW_LEVEL" pageTitle="选择缺陷等级" placeHolder="请选择" />
            <FieldDictCodePicker label="没有选项" name="none" codeType="NONE" placeHolder="请选择" />
          </List>
          <List Header="组织和设备" hideDivider>
            <FieldOrgPicker label="审核人" name="reviewer" type="USER" placeHolder="请选择" />
            <FieldOrgPickerMultiple label="配合单位" name="orgs" type="ORG" multiple />
            <FieldOrganizationPicker.User label="负责人" nameMap={{ userNo: 'leaderNo', userName: 'leaderName', mobile: 'leaderPhone' }} />
            <FieldDevicePicker label="设备名称" nameMap={{ entityId: 'deviceId', name: 'deviceName' }} placeHolder="请选择" />
            <FormReadOnlyContext value>
              <FieldOrganizationPicker.Org label="只读单位" nameMap={{ orgNo: 'leaderNo', orgName: 'leaderName' }} />
            </FormReadOnlyContext>
          </List>
          <Values />
        </SafeInputScrollView>
      </Form>
    </Provider>
  );
}
