/*
 * Picks the way a camera is played from its type and shows a loading sign, a message or the
 * picture. Cameras of type KSHZHPT load a web page, whose address takes two queries in a row; the
 * others get a stream address from one query and play it in the live player. A type without a
 * stream query ends in a plain note. Failures to get an address and failures during play are drawn
 * by the same component.
 */
import { useQuery } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import { Image } from 'react-native';

import { LivePlayer } from '~/core/camera/LivePlayer';
import type { LiveVideoProps } from '~/core/camera/LiveVideo';
import { useHeartbeat } from '~/core/camera/useHeartbeat';
import { WebView } from '~/core/device/WebView';
import { getUserAccessibleErrorMessage, getUserAccessibleErrorName } from '~/core/errors/userAccessible';
import { Fallback, FallbackActivityIndicator, FallbackDescription, FallbackHeader, FallbackTitle } from '~/core/ui/Fallback';
import { Text } from '~/core/ui/Text';

import type { CameraRecord } from './endpoints';
import broken from './img/camera_broken.png';
import { queryPlatformAccount, queryPlayerPage, queryStream, znLinkHeartbeat } from './queries';

export const PlayerNote = ({ children }: { children: ReactNode }) => (
  <Fallback>
    <Text className="text-white">{children}</Text>
  </Fallback>
);

/**
 * Loading wins over an error. With neither, the query succeeded but gave no address, and the text
 * says that there is no stream.
 */
const NoPicture = ({ isLoading, error }: { isLoading: boolean; error: unknown }) => (
  <Fallback>
    {isLoading ? (
      <FallbackActivityIndicator />
    ) : (
      <FallbackHeader>
        <Image source={broken} />
        {!!error && <FallbackTitle className="text-white">{getUserAccessibleErrorName(error) ?? '发生了意外'}</FallbackTitle>}
        <FallbackDescription className="text-white/70">{error ? getUserAccessibleErrorMessage(error) : '暂无视频流'}</FallbackDescription>
      </FallbackHeader>
    )}
  </Fallback>
);

/**
 * The address and the failure view are settled here, so the page passes only what is left, such as
 * the video ref and onReady.
 */
type VideoProps = Omit<LiveVideoProps, 'url' | 'renderFailure'>;

const renderFailure = (error: unknown) => <NoPicture isLoading={false} error={error} />;

function StreamPlayer({ query, ...video }: VideoProps & { query: NonNullable<ReturnType<typeof queryStream>> }) {
  const { data: stream, isLoading, error } = useQuery(query);
  // As a hook it must run on each render, so it stands before the early return. Streams without a
  // token pass undefined, and no heartbeat is described for them.
  useHeartbeat(stream?.token ? znLinkHeartbeat(stream.token) : undefined);
  if (!stream?.url) return <NoPicture isLoading={isLoading} error={error} />;
  return <LivePlayer url={stream.url} renderFailure={renderFailure} {...video} />;
}

/** The visual command platform plays on a page of its own. */
function KSHPTPlayer({ camera }: { camera: CameraRecord }) {
  const account = useQuery(queryPlatformAccount(camera));
  // Skipped until the account has arrived, because the online check needs the login from it.
  const page = useQuery(queryPlayerPage(camera, account.data));
  // A failed refetch keeps the earlier data, so the error is tested as well; otherwise the page of
  // a camera found offline meanwhile would stay. A skipped query does not count as loading, which
  // is why the account's own loading state is asked too.
  if (!page.data || page.error) return <NoPicture isLoading={account.isLoading || page.isLoading} error={page.error ?? account.error} />;
  return <WebView source={{ uri: page.data }} javaScriptEnabled originWhitelist={['*']} style={{ backgroundColor: 'black' }} />;
}

export function CameraPlayer({ camera, ...video }: VideoProps & { camera: CameraRecord }) {
  if (camera.type === 'KSHZHPT') return <KSHPTPlayer camera={camera} />;
  const query = queryStream(camera);
  return query ? <StreamPlayer query={query} {...video} /> : <PlayerNote>不支持的视频格式</PlayerNote>;
}
