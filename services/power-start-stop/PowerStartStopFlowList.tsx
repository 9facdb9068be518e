import { skipToken } from '@tanstack/react-query';
import { Fragment } from 'react';
import { ScrollView, Text } from 'react-native';

import { CustomRefreshControl } from '~/core/kit/CustomRefreshControl';
import { Empty } from '~/core/kit/Empty';
import { Steps } from '~/core/kit/Steps';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { useRequest } from '~/core/query/useRequest';
import type { PageProps } from '~/core/workflow/WorkflowKind';

import { getProcessTaskList, type ProcessEntry } from './endpoints';

type Line = readonly [label: string, value: string | null | undefined, stressed?: 'label' | 'all'];

function linesOf({ taskStatus, beginTime, endTime, taskUserName, backReason, note }: ProcessEntry): readonly Line[] {
  const notes = note?.join('\r\n    ');
  const handler: Line = ['处理人：', taskUserName];
  if (taskStatus === '回退') {
    return [
      ['接收时间：', beginTime],
      handler,
      ['回退原因：', backReason, 'all'],
      ['回退时间：', endTime, 'label'],
      ['备注：', notes, 'label'],
    ];
  }
  const begun: Line = taskStatus === '被回退' ? ['被回退时间：', beginTime, 'label'] : ['接收时间：', beginTime];
  return [begun, handler, ['完成时间：', endTime], ['备注：', notes]];
}

/** Who has had a ticket when, and who has sent it back. */
export function PowerStartStopFlowList({ record: { uuid, status } }: PageProps) {
  const styles = useThemedStyles(flowStyles, []);
  const { data, error, isValidating, mutate } = useRequest(getProcessTaskList, uuid ? { uuid, status } : skipToken);
  const reload = () => void mutate();
  if (!uuid) return <Empty title="没有数据" />;
  if (!data?.length) return <Empty text="没有数据" loading={isValidating} error={error} onRetry={reload} />;

  const describe = (entry: ProcessEntry) =>
    linesOf(entry)
      .filter(([, value]) => value)
      .map(([label, value, stressed], at) => (
        <Fragment key={label}>
          {at > 0 && '\r\n'}
          <Text style={stressed && styles.stressed}>{label}</Text>
          <Text style={stressed === 'all' && styles.stressed}>{value}</Text>
        </Fragment>
      ));
  return (
    <ScrollView
      style={styles.page}
      contentContainerStyle={styles.content}
      refreshControl={<CustomRefreshControl loading={isValidating} error={error} onRefresh={reload} />}
    >
      <Steps current={data.length}>
        {data.map((entry, at) => (
          <Steps.Item key={entry.id ?? at} status="process" title={entry.taskDefName} description={describe(entry)} />
        ))}
      </Steps>
    </ScrollView>
  );
}

const flowStyles = styleFactory(theme => ({
  page: { backgroundColor: theme.fill_base },
  content: { padding: theme.h_spacing_md },
  stressed: { color: theme.brand_important },
}));
