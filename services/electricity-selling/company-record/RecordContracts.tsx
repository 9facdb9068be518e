import { sumBy } from 'es-toolkit';
import { useState } from 'react';
import { View } from 'react-native';

import { rowCountOf } from '~/core/api/rowCount';
import { Button } from '~/core/kit/Button';
import { Empty } from '~/core/kit/Empty';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { VirtualList } from '~/core/list/VirtualList';
import { openDocument } from '~/core/media/openDocument';
import { useNavigation } from '~/core/navigation/navigation';
import { useReloadOnReturn } from '~/core/navigation/useReloadOnReturn';
import { usePagingListSWR } from '~/core/paging/usePagingSWR';

import { ComContractListItem } from '../company-contract/ComContractListItem';
import { ComContractLockType } from '../company-contract/contractCodes';
import { listContracts, type Contract } from '../company-contract/endpoints';
import { ActionBar } from './ActionBar';
import { ComRecordStatus } from './ComRecordStatus';
import type { RecordBaseInfo } from './endpoints';
import { RecordSummaryCard } from './RecordSummaryCard';

const keyOf = ({ uuid }: Contract, index: number) => uuid ?? String(index);

/** The contracts of a record, above what can be done with the selected one. */
export function RecordContracts({ record }: { record: RecordBaseInfo }) {
  const styles = useThemedStyles(listStyles, []);
  const { navigate } = useNavigation();
  const { uuid: recordUuid, companyName, companyNo, address } = record;
  const [list, { data: pages, mutate, error, isValidating }] = usePagingListSWR(listContracts, ({ start, limit }) => ({
    start,
    limit,
    recordUuid: recordUuid ?? '',
  }));
  useReloadOnReturn(mutate);

  const [tapped, setTapped] = useState<Contract['uuid']>();
  const selected = list.data?.find(({ uuid }) => uuid === tapped) ?? list.data?.[0];

  const isRecording = record.recordStatus === ComRecordStatus.recording;
  const drawUp = () => navigate('ComContract', { title: '生成合同', initial: { recordUuid, companyName, companyNo, address } });
  const adding = (title: string) => isRecording && <Button type="clear" title={title} onPress={drawUp} />;
  // Only a list that is known to be empty may invite a first contract.
  const isEmpty = pages && sumBy(pages, rowCountOf) === 0 && !error && !isValidating;
  return (
    <View style={styles.page}>
      <VirtualList
        {...list}
        keyExtractor={keyOf}
        extraData={selected}
        ListEmptyComponent={
          isEmpty ? <Empty text={isRecording ? '还没有合同' : '请先备案'}>{adding('编制')}</Empty> : list.ListEmptyComponent
        }
        ListFooterComponent={
          selected && (
            <>
              {adding('新增合同')}
              {(error || list.onEndReached) && list.ListFooterComponent}
            </>
          )
        }
        renderItem={({ item }) => (
          <ComContractListItem
            item={item}
            mode="flat"
            aria-selected={item === selected}
            style={item === selected ? styles.selected : styles.other}
            onPress={() => setTapped(item.uuid)}
          />
        )}
      />
      {selected && <ContractActions record={record} contract={selected} />}
    </View>
  );
}

function ContractActions({ record, contract }: { record: RecordBaseInfo; contract: Contract }) {
  const { navigate } = useNavigation();
  const { uuid: recordUuid, companyName, companyNo, recordStatus } = record;
  const { uuid, contractNo, htfjUrl } = contract;
  const isSigning = recordStatus === ComRecordStatus.signing;
  const isUnlocked = contract.islock === ComContractLockType.unlock;
  const initialValues = { companyNo, companyName, contractNo, contractUuid: uuid };
  const comRecordSnapshot = <RecordSummaryCard record={record} />;
  // prettier-ignore
  const actions = [
    { title: '下载合同', enabled: (isSigning || recordStatus === ComRecordStatus.recording) && Boolean(htfjUrl), onPress: () => openDocument(htfjUrl) },
    { title: '申请修改', enabled: isSigning && !isUnlocked, onPress: () => navigate('ComContractModifyApply', { initialValues }) },
    { title: '修改', enabled: isSigning && isUnlocked, onPress: () => navigate('ComContract', { title: '修改合同', initial: contract }) },
    { title: '签约', enabled: isSigning, onPress: () => navigate('ComContractSign', { ...contract, comRecordSnapshot, recordUuid }) },
  ];
  return <ActionBar actions={actions} />;
}

const listStyles = styleFactory(theme => ({
  page: { flex: 1, backgroundColor: theme.fill_grey },
  selected: { backgroundColor: theme.fill_base, borderStartWidth: 3, borderStartColor: theme.brand_primary, elevation: 2 },
  other: { backgroundColor: theme.fill_grey, paddingStart: 3 },
}));
