import { createRecordList } from '~/core/workflow/createRecordList';

import { pagesOf } from '../parts/pagesOf';
import { ComContractListItem } from './ComContractListItem';
import { listContracts, type Contract } from './endpoints';

/** The contracts of all records, to be read and downloaded. */
export const ComContractManagement = createRecordList<Contract>({
  title: '合同管理',
  usePages: pagesOf(listContracts),
  Card: ({ record, index, onPress }) => <ComContractListItem item={record} indexSpacing={index} onPress={onPress} />,
  detail: 'ComContract',
  paramsOf: initial => ({ initial, editable: false, downloadable: true }),
  reloadsOnReturn: false,
});
