/*
 * Puts a tappable row on screen for each sample notice; a tap hands that sample to `notified`.
 * `NotificationUtils.globalCenter` is rendered after the list in the same fragment, and the rows
 * start 420 units down, which keeps the top of the screen free.
 */
import { ScrollView, Text } from 'react-native';

import { netError } from '~/core/api/legacy/RequestError';
import { TouchableView } from '~/core/kit/TouchableView';
import { type NoticeItem, notified } from '~/core/notice/notices';
import { NotificationUtils } from '~/core/notice/NotificationUtils';

/**
 * Each key is both the row's label and its React key. `canCancel` must follow the spread of
 * `netError`, or a value in there would win.
 */
const samples: Record<string, NoticeItem> = {
  'connection lost, in one place': { ...netError, canCancel: true },
  'closes by itself': { title: '已导出', text: '文件在“下载”里' },
  'running without an end': { title: '同步台账', text: '执行中...', progress: true, canCancel: true },
  'half done': { title: '上传照片', text: '第 3 张，共 6 张', progress: 0.456, canCancel: true },
  'long texts': { title: '请求异常'.repeat(9), text: '服务器返回的说明很长，'.repeat(6), type: 'error', canCancel: true },
};

export default function Notices() {
  return (
    <>
      <ScrollView contentContainerStyle={{ padding: 16, paddingTop: 420, gap: 8 }}>
        {Object.entries(samples).map(([name, item]) => (
          <TouchableView key={name} onPress={() => notified(item)} style={{ padding: 12, backgroundColor: '#fff', borderRadius: 6 }}>
            <Text>{name}</Text>
          </TouchableView>
        ))}
      </ScrollView>
      {NotificationUtils.globalCenter}
    </>
  );
}
