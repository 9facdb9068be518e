import { useEffect, useMemo, useRef } from 'react';

import { FormRows, type OwnFieldProps, type Row } from '~/core/fields/FormRows';
import { useFormInstance } from '~/core/form/Form';
import type { FormInstance } from '~/core/form/FormInstance';
import { valueAt } from '~/core/form/valueAt';
import { useNavigationParam } from '~/core/navigation/navigation';
import { PickerField } from '~/core/pick/PickerField';
import { usePickList } from '~/core/pick/usePickList';
import { useRequest } from '~/core/query/useRequest';
import { useAppDispatch, useAppSelector } from '~/core/store/hooks';
import { withInitialize } from '~/core/store/Initialize';

import { getRecord } from '../company-record/endpoints';
import { DocumentPhotos, licence } from '../parts/DocumentPhotos';
import { REQUIRED, REQUIRED_PHONE } from '../parts/formLooks';
import { FormPage } from '../parts/FormPage';
import { regionRows } from '../parts/regionRows';
import { initializeRegion, loadSDSalesData, SDAuthorizeSelector } from '../slice';
import type { Salesman } from '../state/endpoints';
import { saveAuthorizedCompany, type Certification } from './endpoints';
import { submitForReview, useCertification } from './useCertification';

const rows: Row[] = [
  { label: '企业名称', name: 'orgName', rules: REQUIRED },
  { label: '统一社会信用代码', name: 'orgCode', rules: REQUIRED },
  ...regionRows,
  { label: '地址', name: 'address' },
  { label: '企业法人', name: 'legalName', rules: REQUIRED },
  { label: '法人联系手机', name: 'legalPhone', ...REQUIRED_PHONE },
  { label: '售电业务员', name: 'ywfzrName', control: 'own', Field: FieldSalesman },
  { label: '售电联系方式', name: 'ywfzrPhone', keyboardType: 'phone-pad', rules: { type: 'phone' } },
];

/** Without a phone in the list the row is left empty: the former salesman's is not his. */
const entriesOf = ({ userName, userNo, mobile }: Salesman): Certification => ({ ywfzrName: userName, ywfzrNo: userNo, ywfzrPhone: mobile });

/** Certifies the customer's company by its licence. */
export const CompanyAuth = withInitialize(initializeRegion)(function CompanyForm() {
  const form = useCertification(saveAuthorizedCompany, licence);
  usePrefill(form);
  return (
    <FormPage form={form} foot={submitForReview}>
      <FormRows rows={rows} />
      <DocumentPhotos label="营业执照照片" photos={licence} />
    </FormPage>
  );
});

/** Fills the form from the company's record whenever that comes, around what the user has entered by then. */
function usePrefill(form: FormInstance<Certification>) {
  const { data: record } = useRequest(getRecord, {}, { gcTime: 0 });
  const salesmanNo = useNavigationParam('salesmanNo');
  const salesman = useAppSelector(SDAuthorizeSelector.authorize).sales?.find(({ userNo }) => userNo === salesmanNo);
  // Fields that stand together are filled together, or not at all.
  const groups = useMemo<Certification[]>(
    () => [
      { orgName: record?.companyName },
      { province: record?.province, city: record?.city, area: record?.area },
      { address: record?.address },
      { legalName: record?.contactName },
      { legalPhone: record?.contactPhone },
      salesman && salesman.userNo !== record?.sqrNo
        ? entriesOf(salesman)
        : { ywfzrName: record?.sqrName, ywfzrNo: record?.sqrNo, ywfzrPhone: record?.sqrPhone },
      { yyzzUrl: record?.yyzzUrl },
    ],
    [record, salesman],
  );

  const filled = useRef<Certification>({});
  useEffect(() => {
    const { values } = form.getState();
    const untouched = groups.filter(group => Object.keys(group).every(name => values[name] === filled.current[name]));
    for (const [name, value] of untouched.flatMap(group => Object.entries(group))) {
      form.preset(name, value);
      filled.current[name] = value;
    }
  }, [form, groups]);
}

function FieldSalesman(props: OwnFieldProps) {
  const form = useFormInstance();
  const dispatch = useAppDispatch();
  const pickList = usePickList();
  const { sales } = useAppSelector(SDAuthorizeSelector.authorize);
  const isLoading = useAppSelector(SDAuthorizeSelector.isLoadingSales);
  const pick = () =>
    pickList({
      data: sales?.length ? sales : () => dispatch(loadSDSalesData()).unwrap(),
      titleExtractor: ({ userName }) => userName ?? '',
      onFinish([salesman]) {
        if (!salesman || salesman.userNo === valueAt(form, 'ywfzrNo')) return;
        form.batch(() => Object.entries(entriesOf(salesman)).forEach(([name, value]) => form.change(name, value)));
      },
    });
  return <PickerField<string> {...props} isPending={isLoading} textOf={name => name} onOpen={pick} />;
}
