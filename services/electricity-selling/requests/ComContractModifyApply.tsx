import { useMemo } from 'react';

import { call } from '~/core/api/call';
import { FormRows, type Row } from '~/core/fields/FormRows';
import { useClosingForm } from '~/core/form/useClosingForm';
import { AuthSelector } from '~/core/login/auth';
import { withHandedParams } from '~/core/navigation/withHandedParams';
import { useAppSelector } from '~/core/store/hooks';
import { TO_THE_SECOND } from '~/core/workflow/defaults';
import { useNow } from '~/core/workflow/useNow';

import { TALL_TEXT } from '../parts/formLooks';
import { FormPage } from '../parts/FormPage';
import { saveModification, type SellingRequest } from './endpoints';
import { ComContractModifySubmitType } from './requestCodes';

const rows: Row[] = [
  { label: '合同编号', name: 'contractNo', control: 'value' },
  { label: '客户名称', name: 'companyName', control: 'value' },
  { label: '申请修改原因', name: 'sqReason', ...TALL_TEXT },
  { label: '申请日期', name: 'sqTime', control: 'date', type: 'datetime', storedAs: TO_THE_SECOND },
];

/** Asks for a locked contract to be opened. */
export const ComContractModifyApply = withHandedParams(function Apply({ initialValues }: { initialValues: SellingRequest }) {
  const user = useAppSelector(AuthSelector.user);
  const { now } = useNow();
  const form = useClosingForm<SellingRequest>({
    keeps: { record: initialValues.contractUuid, stored: () => initialValues },
    initialValues: useMemo(
      () => ({
        saveType: ComContractModifySubmitType.send,
        sqrNo: user?.userNo,
        sqrName: user?.userName,
        sqTime: now.format(TO_THE_SECOND),
        ...initialValues,
      }),
      [user, now, initialValues],
    ),
    save: request => call(saveModification, request),
    subject: '合同修改申请',
  });
  return (
    <FormPage form={form} foot={{ title: '提交' }}>
      <FormRows rows={rows} />
    </FormPage>
  );
});
