import { useInfiniteQuery, useQuery } from '@tanstack/react-query';
import { useState, type ReactNode } from 'react';
import { View } from 'react-native';

import { VirtualList } from '~/core/list/VirtualList';
import { getPagingListProps } from '~/core/paging/getPagingListProps';
import { Card } from '~/core/ui/Card';
import { Fallback, FallbackResponse } from '~/core/ui/Fallback';
import { Select, SelectContent, SelectItem, SelectTrigger, SelectValue } from '~/core/ui/Select';
import { Text } from '~/core/ui/Text';

import { ALL_AMOUNTS, infiniteQueryChargeList, queryGardenBlocks } from './queries';

const energyTypes = [
  { value: 'ELEC', title: '电' },
  { value: 'WATER', title: '水' },
];

const amountStates = [
  { value: ALL_AMOUNTS, title: '全部' },
  { value: '1', title: '已欠费' },
  { value: '2', title: '告警余额1' },
  { value: '3', title: '告警余额2' },
];

/** The balances of a park's clients. */
export function CostManage() {
  const gardens = useQuery(queryGardenBlocks);
  const [chosen, choose] = useState<string>();
  const [type, setType] = useState('ELEC');
  const [amountState, setAmountState] = useState(ALL_AMOUNTS);
  const garden = (gardens.data?.find(({ value }) => value === chosen) ?? gardens.data?.[0])?.value;
  const clients = useInfiniteQuery(infiniteQueryChargeList(type, garden, amountState));

  return (
    <View className="flex-1 bg-background">
      <View className="flex-row gap-2 p-3">
        <Filter
          className="flex-1"
          placeholder="选择园区"
          options={gardens.data}
          value={garden}
          onChange={choose}
          isPending={gardens.isLoading}
        >
          <Fallback>
            <FallbackResponse
              error={gardens.error}
              isPending={gardens.isPending}
              description="无园区数据"
              onRetry={() => void gardens.refetch()}
            />
          </Fallback>
        </Filter>
        <Filter className="w-18" options={energyTypes} value={type} onChange={setType} />
        <Filter className="w-32" options={amountStates} value={amountState} onChange={setAmountState} />
      </View>
      {garden === undefined ? (
        <Fallback className="min-h-80">
          <FallbackResponse description="请选择园区" />
        </Fallback>
      ) : (
        <VirtualList
          key={`${garden} ${type} ${amountState}`}
          {...getPagingListProps(clients)}
          data={clients.data}
          renderItem={renderClient}
        />
      )}
    </View>
  );
}

const renderClient = ({ item }: { item: { clientName: string; amount: string } }) => (
  <Card className="mx-3 mb-2 flex-row items-center gap-3 p-4">
    <Text className="flex-1 text-lg font-medium">{item.clientName}</Text>
    <Text className="text-destructive">{`${item.amount} 元`}</Text>
  </Card>
);

interface FilterProps {
  options?: readonly { value: string; title: string }[];
  value?: string;
  onChange: (value: string) => void;
  placeholder?: string;
  isPending?: boolean;
  className: string;
  /** Stands in for options that are missing. */
  children?: ReactNode;
}

const Filter = ({ options, value = '', onChange, placeholder, children, ...trigger }: FilterProps) => (
  <Select value={value} onValueChange={onChange}>
    <SelectTrigger {...trigger}>
      <SelectValue placeholder={placeholder} />
    </SelectTrigger>
    <SelectContent>
      {options?.length
        ? options.map(option => (
            <SelectItem key={option.value} value={option.value}>
              {option.title}
            </SelectItem>
          ))
        : children}
    </SelectContent>
  </Select>
);
