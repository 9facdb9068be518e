import dayjs from 'dayjs';
import { memo } from 'react';
import { Text, View } from 'react-native';

import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import type { StepStatus } from '~/core/kit/StatusLine';
import { Steps } from '~/core/kit/Steps';
import type { ThemeRecord } from '~/core/kit/theme';
import { styleFactory, ThemeProvider, useThemedStyles } from '~/core/kit/ThemeProvider';
import { useAppDispatch, useAppSelector } from '~/core/store/hooks';

import { queryCommandResult, selectOperation, type CommandStatus } from '../slice';

/** The step that a command has come to and how it stands there, what is said of the execution, and the result. */
const stages: Record<CommandStatus, { current: number; status: StepStatus; execution?: string; result?: string }> = {
  requesting: { current: 0, status: 'pending' },
  error: { current: 0, status: 'error' },
  lost: { current: 1, status: 'process', execution: '结果未知，请查看开关状态' },
  unknown: { current: 1, status: 'process', execution: '执行结果未知，点击查询' },
  waiting: { current: 1, status: 'pending', execution: '等待命令执行结果' },
  success: { current: 2, status: 'finish', result: '成功' },
  fail: { current: 2, status: 'error', result: '失败' },
};

const smallSteps: Partial<ThemeRecord> = {
  font_size_heading: 14,
  font_size_base: 12,
  steps_icon_wait: { type: LegacyIonicons, name: 'ios-more', size: 16 },
};

function clockTime(time?: string | number | null) {
  const moment = dayjs(time ?? null);
  return moment.isValid() ? moment.format('HH:mm:ss') : undefined;
}

/** One command on its way: request, execution, result. */
export const ElectricBreakCommand = memo(function ElectricBreakCommand({ id }: { id: number }) {
  const styles = useThemedStyles(cardStyles, []);
  const dispatch = useAppDispatch();
  const operation = useAppSelector(state => selectOperation(state, id));
  if (!operation) return null;

  const { command, status, requestTime, commandTime } = operation;
  const stage = stages[status];
  const bold = (title: string) => <Text style={styles.title}>{title}</Text>;
  return (
    <View style={styles.card}>
      <ThemeProvider theme={smallSteps}>
        <Steps direction="horizontal" current={stage.current} status={stage.status}>
          <Steps.Item title={bold(command === 'combine' ? '请求闭合' : '请求分离')} description={clockTime(requestTime)} />
          <Steps.Item
            title={bold('执行')}
            description={stage.execution}
            onPress={status === 'unknown' ? () => dispatch(queryCommandResult(id)) : undefined}
          />
          <Steps.Item title={bold(stage.result ?? '结果')} description={status === 'success' ? clockTime(commandTime) : undefined} />
        </Steps>
      </ThemeProvider>
    </View>
  );
});

const cardStyles = styleFactory(theme => ({
  card: {
    marginHorizontal: theme.h_spacing_md,
    paddingVertical: theme.v_spacing_sm,
    borderRadius: theme.radius_lg,
    backgroundColor: theme.fill_base,
  },
  title: { fontWeight: 'bold' },
}));
