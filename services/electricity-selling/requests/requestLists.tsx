import { call } from '~/core/api/call';
import { HeaderAction } from '~/core/kit/HeaderAction';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { SimpleListItem, type SimpleListItemProps } from '~/core/kit/SimpleListItem';
import { useNavigation } from '~/core/navigation/navigation';
import { createRecordList } from '~/core/workflow/createRecordList';
import type { CardProps } from '~/core/workflow/RecordList';

import { createFilteredList } from '../parts/createFilteredList';
import { pagesOf } from '../parts/pagesOf';
import { useUserInfo } from '../useUserInfo';
import { listDelays, listModifications, listQuotes, listTransfers, type SellingRequest } from './endpoints';
import { ComContractModifyStatus, ComQuoteStatus, RecordRequestStatus } from './requestCodes';

/** A request opens for its audit while it has this state. */
const auditedAt = (state: string) => (values: SellingRequest) => ({ values, mode: values.shStatus === state ? 'audit' : 'view' });

const cardWith = (factsOf: (request: SellingRequest) => Pick<SimpleListItemProps, 'subTitle' | 'content' | 'tag'>) =>
  function RequestCard({ record, index, onPress }: CardProps<SellingRequest>) {
    return <SimpleListItem indexSpacing={index} title={record.companyName} titleReverse onPress={onPress} {...factsOf(record)} />;
  };

const tagOf = (text: string | null | undefined, color: string) => (text ? { text, color } : undefined);

const ofRecords = {
  Card: cardWith(({ sqDate, shStatusName }) => ({ content: `申请时间${sqDate ?? ''}`, tag: tagOf(shStatusName, '#EA6767') })),
  paramsOf: auditedAt(RecordRequestStatus.audit),
};

export const ComRecordDelayList = createRecordList({
  ...ofRecords,
  title: '备案延期申请',
  usePages: pagesOf(listDelays),
  detail: 'ComRecordDelay',
});

export const ComRecordTransferList = createRecordList({
  ...ofRecords,
  title: '备案关系变更申请',
  usePages: pagesOf(listTransfers),
  detail: 'ComRecordTransfer',
});

export const ComContractModifyList = createFilteredList({
  // The filter's own codes: they are not the states of a request.
  filters: [
    { name: '全部', code: '30' },
    { name: '未审核', code: '10' },
    { name: '已审核', code: '20' },
  ],
  request: (shStatus, page, options) => call(listModifications, { ...page, shStatus }, options),
  Card: cardWith(({ contractNo, sqrName, sqTime, shStatus }) => ({
    subTitle: contractNo,
    content: `申请人：${sqrName ?? ''}  申请时间：${sqTime ?? ''}`,
    tag: shStatus === ComContractModifyStatus.archive ? tagOf('已审核', '#EB6668') : tagOf('待审核', '#B4B1B4'),
  })),
  detail: 'ComContractModify',
  paramsOf: auditedAt(ComContractModifyStatus.audit),
});

const addIcon = { type: LegacyIonicons, name: 'ios-add' };

function QuoteApplyButton() {
  const { navigate } = useNavigation();
  const [{ type }] = useUserInfo();
  if (type !== 'salesman') return null;
  return <HeaderAction size="large" icon={addIcon} aria-label="新增报价" onPress={() => navigate('ComQuote', { mode: 'apply' })} />;
}

export const ComQuoteList = createRecordList({
  title: '报价管理',
  usePages: pagesOf(listQuotes),
  Card: cardWith(({ taskNo, bjDate, shStatusName }) => ({
    subTitle: taskNo,
    content: bjDate && `报价日期:${bjDate}`,
    tag: tagOf(shStatusName, '#55CD79'),
  })),
  detail: 'ComQuote',
  paramsOf: auditedAt(ComQuoteStatus.audit),
  HeaderButton: QuoteApplyButton,
});
