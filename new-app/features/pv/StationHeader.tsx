/*
 * Draws the top card of a station's dashboard, with the way back, the name, a few figures and the
 * switch to another station. Name, date and coordinates come with the `station` prop and are there
 * at once, while capacity and inverter count wait for a request by its id. A picked station is not
 * kept here: it goes into the route's `station` parameter, from which the page reads its station,
 * so the other blocks change along with this one. The only local state is whether the dialog is
 * open.
 */
import { useState } from 'react';
import { Image, View } from 'react-native';

import { useWayBack } from '~/core/device/secondTap';
import { readFigure } from '~/core/figure/readFigure';
import { Icon } from '~/core/kit/Icon';
import { Messager } from '~/core/kit/Messager';
import { openAMapMark } from '~/core/map/mapLinks';
import { useNavigation } from '~/core/navigation/navigation';
import { useRefreshedRequest } from '~/core/query/useRefreshedRequest';
import { Pressable } from '~/core/ui/Pressable';
import { Text } from '~/core/ui/Text';

import { Block, ContentContainer, ContentItem } from './dashboardPieces';
import { getPowerStationProfile, type SimpleEpowerSystem } from './endpoints';
import { StationSelectDialog } from './StationSelectDialog';

function showOnMap({ name, lat, lng }: SimpleEpowerSystem) {
  const [latitude, longitude] = [readFigure(lat), readFigure(lng)];
  // Both must be figures other than zero. With lat "0" and lng "120.5" the latitude is falsy, so
  // no map opens and the message appears instead.
  if (latitude && longitude) void openAMapMark({ pointName: name, coordinate: { latitude, longitude } });
  else Messager.info('无该电站有效地理信息');
}

const pickSize = { width: 20, height: 20 };
const pinSize = { width: 24, height: 24, marginVertical: 2 };

export function StationHeader({ station }: { station: SimpleEpowerSystem }) {
  const { id, name, connecdate } = station;
  // The capacity is made a text below so that `ContentItem` shows it as it came, without the
  // grouping and rounding that the inverter count gets as a number.
  const { data } = useRefreshedRequest(getPowerStationProfile, { id });
  const { goBack, setParams } = useNavigation();
  const [open, setOpen] = useState(false);
  return (
    <Block>
      <View className="-mx-3 -my-3 flex-row items-center">
        <Pressable ref={useWayBack()} aria-label="返回" onPress={goBack} className="size-11 items-center justify-center">
          <Icon.Arrow direction="back" color="#595959" />
        </Pressable>
        <Text className="my-2.5 flex-1 text-center font-medium text-black/85">{name}</Text>
        <Pressable aria-label="切换电站" onPress={() => setOpen(true)} className="size-11 items-center justify-center">
          <Image source={require('./img/ic_pick.png')} style={pickSize} />
        </Pressable>
      </View>
      {connecdate ? <Text className="mt-1 text-center text-xs text-black/45">{connecdate}</Text> : null}
      <ContentContainer>
        <ContentItem name="装机容量(kWp)" value={data && String(data.capacity)} />
        <ContentItem name="逆变器(台)" value={data?.inverterCount} />
        <Pressable onPress={() => showOnMap(station)} className="flex-1 items-center gap-1">
          <Image source={require('./img/ic_location.png')} style={pinSize} />
          <Text className="text-xs text-black/45">地理位置</Text>
        </Pressable>
      </ContentContainer>
      <StationSelectDialog
        open={open}
        onOpenChange={setOpen}
        initialSelected={id}
        onSelectChange={picked => setParams({ station: picked })}
      />
    </Block>
  );
}
