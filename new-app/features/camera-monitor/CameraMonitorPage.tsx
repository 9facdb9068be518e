/*
 * Shows a player on top, a bar of scenes below it and the list of cameras of the chosen scene, or
 * of all cameras. Pressing a card stores its camera as the playing one, and the player reports
 * back when its video can go full screen, which brings the button into the header. The player is
 * keyed by camera and the list by scene, so another choice mounts a fresh one instead of reusing
 * old state. Scene and playing camera are separate states that do not reset each other.
 */
import { useQuery } from '@tanstack/react-query';
import { LinearGradient } from 'expo-linear-gradient';
import { Stack } from 'expo-router';
import type { VideoView } from 'expo-video';
import { useMemo, useRef, useState } from 'react';
import { Image, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { VirtualList } from '~/core/list/VirtualList';
import { useAccountType } from '~/core/people/useAuthority';
import { logPromise } from '~/core/tools/basics';
import { cn } from '~/core/ui/cn';
import { Fallback, FallbackResponse } from '~/core/ui/Fallback';
import { HeaderButton } from '~/core/ui/HeaderButton';
import { Expand } from '~/core/ui/icons';
import { Pressable } from '~/core/ui/Pressable';
import { Skeleton } from '~/core/ui/Skeleton';
import { Text } from '~/core/ui/Text';

import { CameraPlayer, PlayerNote } from './CameraPlayer';
import { rowsOfAll, rowsOfScene } from './cameraRows';
import { CategoryBar } from './CategoryBar';
import type { CameraRecord } from './endpoints';
import picture from './img/camera.png';
import { queryCameras, queryScenes } from './queries';

const CameraCard = ({ name, isChosen, onPress }: { name: string; isChosen: boolean; onPress: () => void }) => (
  <Pressable
    aria-selected={isChosen}
    className={cn(
      'mx-4 mb-3 flex-row items-center gap-3 rounded-lg border p-3',
      isChosen ? 'border-primary bg-primary/10' : 'border-border',
    )}
    onPress={onPress}
  >
    <Image source={picture} />
    <Text className="flex-1 font-semibold">{name}</Text>
  </Pressable>
);

const FullScreenButton = ({ onPress }: { onPress: () => void }) => (
  <HeaderButton aria-label="全屏" onPress={onPress}>
    <Expand width={20} height={20} color="white" />
  </HeaderButton>
);

/** Keeps the white buttons readable over a bright picture. */
const HeaderShade = () => <LinearGradient colors={['#00000099', '#00000000']} pointerEvents="none" style={{ flex: 1 }} />;

export function CameraMonitorPage() {
  const { top } = useSafeAreaInsets();
  const cameras = useQuery(queryCameras);
  const scenes = useQuery(queryScenes);
  // Organisation headings are shown to accounts of type A alone; for the others the cameras are
  // still grouped, but without titles.
  const withHeadings = useAccountType() === 'A';
  const [categoryId, setCategoryId] = useState<string>();
  // Holds the whole record and not an id, so the camera plays on when the rows change to a scene
  // that does not contain it.
  const [playing, setPlaying] = useState<CameraRecord>();
  const [isVideoReady, setVideoReady] = useState(false);
  const video = useRef<VideoView>(null);

  // Before any choice the id is undefined, and the tab for all devices gives 'all'. Neither is
  // expected among the scenes, so nothing is found and the rows come from the full camera list.
  const scene = scenes.data?.find(({ uuid }) => uuid === categoryId);
  // Both builders return a new array on each call, and rowsOfScene new camera objects too. The
  // memo keeps them the same while only the player's state changes.
  const rows = useMemo(
    () => (scene ? rowsOfScene(scene) : rowsOfAll(cameras.data ?? [], withHeadings)),
    [scene, cameras.data, withHeadings],
  );
  // A scene brings its own cameras, so a failed camera list is reported, with its retry, only
  // while all cameras are shown.
  const error = scene ? undefined : cameras.error;

  function play(camera: CameraRecord) {
    // The player's key would not change for the same camera, so it would stay mounted. Without
    // this return the full screen button would vanish, with no new player to report that it is
    // ready.
    if (camera.id === playing?.id) return;
    setPlaying(camera);
    // The readiness belonged to the previous camera. The button stays away until the new player
    // calls onReady, which a camera shown as a web page does not do.
    setVideoReady(false);
  }

  return (
    <View className="flex-1 bg-background">
      <Stack.Screen
        options={{
          headerTransparent: true,
          headerStyle: { backgroundColor: 'transparent' },
          headerBackground: HeaderShade,
          // Expo Router calls this when it draws the header, and the ref is read at the press. If
          // no video view is mounted at that moment, the press does nothing.
          headerRight: () =>
            isVideoReady && <FullScreenButton onPress={() => video.current && logPromise(video.current.enterFullscreen())} />,
        }}
      />
      <View className="bg-black" style={{ paddingTop: top }}>
        <View className="aspect-4/3 w-full">
          {playing ? (
            <CameraPlayer key={playing.id} camera={playing} videoRef={video} onReady={setVideoReady} />
          ) : (
            <PlayerNote>请选择摄像头查看</PlayerNote>
          )}
        </View>
      </View>
      <CategoryBar scenes={scenes.data} isLoading={scenes.isLoading} chosenId={scene?.uuid} onChoose={setCategoryId} />
      {cameras.isLoading || scenes.isLoading ? (
        [1, 2, 3, 4].map(key => <Skeleton key={key} className="mx-4 mb-3 h-14" />)
      ) : (
        <VirtualList
          key={scene?.uuid}
          data={rows}
          extraData={playing}
          getItemType={row => typeof row}
          renderItem={({ item }) =>
            typeof item === 'string' ? (
              <Text className="mx-4 mb-3 text-lg">{item}</Text>
            ) : (
              <CameraCard name={item.name} isChosen={item.id === playing?.id} onPress={() => play(item)} />
            )
          }
          ListEmptyComponent={
            <Fallback>
              <FallbackResponse error={error} description="暂无摄像头" onRetry={error ? () => void cameras.refetch() : undefined} />
            </Fallback>
          }
        />
      )}
    </View>
  );
}
