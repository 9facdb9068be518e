/*
 * Gathers the views for waiting, emptiness, failure and success. The buttons on top drive two
 * overlays: `PureHud` is shown by the `busy` state, while `QVZHud` is called through a ref. Both
 * sit after the ScrollView, outside the scrolled content. The lists below hold fixed samples that
 * need no request.
 */
import { useRef, useState } from 'react';
import { ScrollView, Text, View } from 'react-native';

import { Button } from '~/core/kit/Button';
import { Empty } from '~/core/kit/Empty';
import { Loading, PureHud, QVZHud, type QVZHudHandle } from '~/core/kit/Hud';
import { List } from '~/core/kit/List';
import { StateView } from '~/core/kit/StateView';

const press = () => {};

export default function States() {
  // The button sets this to true, and `setTimeout` passes its third argument, `false`, to
  // `setBusy` after 2 seconds, so the overlay closes by itself.
  const [busy, setBusy] = useState(false);
  // Null until `QVZHud` has mounted, hence the optional calls.
  const hud = useRef<QVZHudHandle>(null);
  return (
    <View style={{ flex: 1 }}>
      <ScrollView>
        <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: 8, padding: 8 }}>
          <Button size="small" title="blocking" onPress={() => [setBusy(true), setTimeout(setBusy, 2000, false)]} />
          <Button size="small" title="loading" onPress={() => hud.current?.showLoading({ text: '文件生成中，请稍候', duration: 2000 })} />
          <Button size="small" title="success" onPress={() => hud.current?.showSuccess({ text: '保存成功', large: true })} />
          <Button size="small" title="fail" onPress={() => hud.current?.showFail({ text: '保存失败' })} />
        </View>
        <List Header="text">
          <Empty text="没有数据" />
        </List>
        <List Header="loading">
          <Empty title="数据未加载" text="加载中..." loading />
        </List>
        <List Header="error">
          <Empty error="服务器开小差了" baseErrorMessage="加载失败" onRetry={press} />
        </List>
        <List Header="StateView">
          <StateView load={{ isFetching: true }}>{() => null}</StateView>
          <StateView load={{ data: [], refetch: press }}>{() => null}</StateView>
          <StateView load={{ data: ['一号配电房'] }}>{rows => <Text>{rows[0]}</Text>}</StateView>
        </List>
      </ScrollView>
      <PureHud visible={busy}>
        <Loading text="保存中..." />
      </PureHud>
      <QVZHud ref={hud} />
    </View>
  );
}
