import { useState } from 'react';
import { ScrollView } from 'react-native';

import { ActionSheetCompat, ActionSheetHost, type ActionSheetRequest } from '~/core/ui/ActionSheetHost';
import { Button } from '~/core/ui/Button';
import { Text } from '~/core/ui/Text';

const units = Array.from({ length: 30 }, (_, at) => `第 ${at + 1} 运维班组`);

const requests: Record<string, ActionSheetRequest> = {
  选择图片: { title: '从哪里选择？', options: ['从相册选择', '拍摄', '取消'], cancelButtonIndex: 2 },
  删除记录: {
    title: '删除这条记录？',
    message: '删除后不能恢复，已上传的照片也会一并删除。',
    options: ['取消', '仅删除照片', '全部删除'],
    cancelButtonIndex: 0,
    destructiveButtonIndex: [1, 2],
  },
  选项很多: { title: '班组', options: [...units, '取消'], cancelButtonIndex: units.length },
  没有取消: { options: ['巡视报告', '名称很长的一种报告名称很长的一种报告名称很长的一种报告'] },
};

export default function ActionSheets() {
  const [answer, setAnswer] = useState('');
  return (
    <ScrollView className="bg-background" contentContainerClassName="gap-3 p-4">
      <Text>回答：{answer}</Text>
      {Object.entries(requests).map(([name, request]) => (
        <Button
          key={name}
          variant="outline"
          onPress={() => ActionSheetCompat.showActionSheetWithOptions(request, index => setAnswer(`${name} ${index}`))}
        >
          {name}
        </Button>
      ))}
      <ActionSheetHost />
    </ScrollView>
  );
}
