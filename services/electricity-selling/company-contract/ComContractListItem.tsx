import { SimpleListItem, type SimpleListItemProps } from '~/core/kit/SimpleListItem';

import { ComContractStatus, ComContractStatusConfigMap } from './contractCodes';
import type { Contract } from './endpoints';

export function ComContractListItem({ item, ...card }: SimpleListItemProps & { item: Contract }) {
  const { contractNo, contractStatus, contractSignDate, contractCreateDate } = item;
  const status = ComContractStatusConfigMap[contractStatus ?? ''];
  const isSigned = contractStatus === ComContractStatus.signed || contractStatus === ComContractStatus.archive;
  return (
    <SimpleListItem
      title={contractNo}
      content={isSigned ? `签订日期：${contractSignDate ?? ''}` : `编制日期：${contractCreateDate ?? ''}`}
      tag={status && { text: status.name, color: status.color }}
      {...card}
    />
  );
}
