/*
 * Lists named samples of notices; tapping a name runs its function and ignores the result.
 */
import { ScrollView, Text } from 'react-native';

import { asNoticeError } from '~/core/errors/errorWording';
import { getMsgKey, notifyError, notifyPromise } from '~/core/kit/errorNotice';
import { Messager } from '~/core/kit/Messager';
import { TouchableView } from '~/core/kit/TouchableView';

const wait = (ms: number) => new Promise(resolve => setTimeout(resolve, ms));
/**
 * Shared by the loading sample and 'close it', so that the second can close the message the first
 * one left open.
 */
const key = getMsgKey('Gallery');

/**
 * Functions rather than results, so no message or timer starts before a tap. The failing operation
 * waits 1.5 seconds and then rejects with a notice error, while the last sample raises the same
 * text twice within one tap.
 */
const samples: Record<string, () => unknown> = {
  info: () => Messager.info('请按顺序巡视'),
  success: () => Messager.success('提交成功'),
  warn: () => Messager.warn('请确认所有巡视项'),
  error: () => Messager.error('网络异常'),
  'loading, until closed': () => Messager.loading('上传中...', key, Messager.FOREVER),
  'close it': () => Messager.close(key),
  'long text': () => Messager.error('提交失败: 服务器返回的说明很长，'.repeat(4), undefined, Messager.LONG),
  'operation that succeeds': () => notifyPromise(wait(1500), '提交'),
  'operation that fails': () =>
    notifyPromise(
      wait(1500).then(() => Promise.reject(asNoticeError('该工单已被他人处理'))),
      '提交',
    ),
  'the same text twice': () => [notifyError('请选择设备'), notifyError('请选择设备')],
};

export default function Messages() {
  return (
    <ScrollView contentContainerStyle={{ padding: 16, gap: 8 }}>
      {Object.entries(samples).map(([name, show]) => (
        <TouchableView key={name} onPress={show} style={{ padding: 12, backgroundColor: '#fff', borderRadius: 6 }}>
          <Text>{name}</Text>
        </TouchableView>
      ))}
    </ScrollView>
  );
}
