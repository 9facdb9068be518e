/*
 * Renders the same three steps under four statuses, then horizontally, with a custom marker, and
 * last a lone step without `current`.
 */
import { ScrollView, View } from 'react-native';

import { List } from '~/core/kit/List';
import { Steps } from '~/core/kit/Steps';

/**
 * Shared by the samples, so a change here shows in all but the last. The keys are needed because
 * the steps are an array. The first description stands in braces, since `\n` in a plain JSX
 * attribute would not become a line break.
 */
const history = [
  <Steps.Item key="1" title="填写" description={'处理人：王工\n接收时间：2024-06-12 08:30'} />,
  <Steps.Item key="2" title="签发" description="回退原因：安全措施不完整，请补充接地线的位置和数量后重新提交签发" />,
  <Steps.Item key="3" title="许可" />,
];

export default function StepsPage() {
  return (
    <ScrollView>
      {['process', 'error', 'pending', 'finish'].map(status => (
        <List key={status} Header={status}>
          <Steps current={1} status={status}>
            {history}
          </Steps>
        </List>
      ))}
      <List Header="horizontal">
        <Steps direction="horizontal" current={1}>
          {history}
        </Steps>
      </List>
      <List Header="renderStatus">
        <Steps current={3} renderStatus={() => <View style={{ width: 8, height: 8, borderRadius: 4, backgroundColor: '#027BDE' }} />}>
          {history}
        </Steps>
      </List>
      <List Header="one step">
        <Steps>
          <Steps.Item title="只有一步" />
        </Steps>
      </List>
    </ScrollView>
  );
}
