/*
 * Plays one camera's live stream on a black screen. useInitialize runs getLiveStreamMeta for the
 * handed item; the result gives the player its url and useHeartbeat its beat, and a failure is
 * shown with a button to try again.
 */
import { Stack } from 'expo-router';
import { Text, View } from 'react-native';

import { LivePlayer } from '~/core/camera/LivePlayer';
import { useHeartbeat } from '~/core/camera/useHeartbeat';
import { getErrorReason } from '~/core/errors/errorWording';
import { Button } from '~/core/kit/Button';
import { Empty } from '~/core/kit/Empty';
import { useScreenOrientationLock } from '~/core/kit/orientationLockManager';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { withHandedParams } from '~/core/navigation/withHandedParams';
import { useAppDispatch } from '~/core/store/hooks';
import { useInitialize } from '~/core/store/Initialize';

import type { LegacyCameraItem } from './endpoints';
import { getLiveStreamMeta } from './getLiveStreamMeta';

export const CameraMonitor = withHandedParams(function CameraMonitor({ item }: { item: LegacyCameraItem }) {
  const dispatch = useAppDispatch();
  const [{ data: stream, status, error }, { reset }] = useInitialize(() => dispatch(getLiveStreamMeta(item)));
  // Called on every render, as hooks must be; it gets undefined until the stream is known, and
  // also for streams that need no heartbeat.
  useHeartbeat(stream?.heartbeat);
  useScreenOrientationLock('ALL');
  // Serves both a stream address that couldn't be had and a player that fails on the address it
  // got. Either way the button resets the initialisation, which asks for the address afresh.
  const renderFailure = (reason: unknown) => (
    <Empty style={styles.black}>
      <Text style={styles.failure}>{getErrorReason(reason) || '直播初始化失败'}</Text>
      <Button type="clear" size="small" title="重试" onPress={reset} />
    </Empty>
  );
  // A stream in hand decides first: the player stays whatever the status says. Only without one
  // does 'fail' show the reason, and any other status the loading view.
  return (
    <View style={styles.black}>
      <Stack.Screen options={{ title: item.name, headerTransparent: true, headerStyle: { backgroundColor: 'transparent' } }} />
      {stream && <LivePlayer url={stream.uri} renderFailure={renderFailure} />}
      {!stream && (status === 'fail' ? renderFailure(error) : <Empty loading style={styles.black} />)}
    </View>
  );
});

const styles = StyleSheet.create({
  black: { flex: 1, backgroundColor: 'black' },
  failure: { margin: 12, fontSize: 14, color: 'white', textAlign: 'center' },
});
