/*
 * Offers the places around a handed coordinate on a map and in a radio list, and returns the
 * chosen one to the CheckIn screen. The pages of the query are joined by allPlaces; a tap stores
 * the place, which moves the map, ticks the row and enables the header's action. finish then turns
 * the place into a CheckInLocation and navigates back with it as a parameter.
 */
import { useInfiniteQuery, type InfiniteData } from '@tanstack/react-query';
import { sumBy } from 'es-toolkit';
import { Stack } from 'expo-router';
import { useState } from 'react';
import { View } from 'react-native';

import { rowCountOf, withRowCount } from '~/core/api/rowCount';
import type { Coordinate } from '~/core/device/coordinate';
import { HeaderAction } from '~/core/kit/HeaderAction';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { ListItem } from '~/core/kit/ListItem';
import { styleFactory, useTheme, useThemedStyles } from '~/core/kit/ThemeProvider';
import { VirtualList } from '~/core/list/VirtualList';
import type { Place } from '~/core/map/endpoints';
import { MapView } from '~/core/map/MapView';
import { infiniteQueryPOIPoints } from '~/core/map/queries';
import { NavigationActions, useNavigation } from '~/core/navigation/navigation';
import { withHandedParams } from '~/core/navigation/withHandedParams';
import { getPagingListProps } from '~/core/paging/getPagingListProps';

import type { CheckInLocation } from './records';
import { useCloseAtReturn } from './useCloseAtReturn';

// prettier-ignore
const types = [
  '汽车服务', '汽车销售', '汽车维修', '摩托车服务', '餐饮服务', '购物服务', '生活服务', '体育休闲服务', '医疗保健服务', '住宿服务', '风景名胜',
  '商务住宅', '政府机构及社会团体', '科教文化服务', '交通设施服务', '金融保险服务', '公司企业', '道路附属设施', '地名地址信息', '公共设施',
  '事件活动', '通行设施',
];

/**
 * flatMap builds a new array, which would lose the row count that goes with each page's places.
 * The counts are therefore added up and attached to the joined list: pages counted as 20 and 5
 * give 25.
 */
const allPlaces = ({ pages }: InfiniteData<{ pois: Place[] }>) =>
  withRowCount(
    pages.flatMap(({ pois }) => pois),
    sumBy(pages, ({ pois }) => rowCountOf(pois)),
  );

/**
 * The coordinate's fields are spread first, so the address, title and city set after them win over
 * fields of the same name.
 */
const locationOf = ({ location, address, name, cityname }: Place): CheckInLocation => ({
  ...location,
  address,
  title: name,
  city: cityname,
});

/** Lets the user check in at a place near the located position. */
export const CheckInLocationAdjust = withHandedParams(function CheckInLocationAdjust({ location }: { location: Coordinate }) {
  const theme = useTheme();
  const styles = useThemedStyles(screenStyles);
  const { dispatch } = useNavigation();
  useCloseAtReturn();
  // select gets a function defined outside the component. TanStack Query can then reuse its result
  // between renders, where an inline function would join the pages again each time.
  const places = useInfiniteQuery({
    ...infiniteQueryPOIPoints({ location, radius: 500, sortrule: 'distance', types }),
    select: allPlaces,
  });
  // The whole place is kept, so finish needs no lookup in the list. Rows compare ids instead of
  // objects, and the tick therefore survives a refetch that brings new objects.
  const [chosen, setChosen] = useState<Place>();

  // Does nothing without a choice, which also narrows the type for locationOf.
  const finish = () => chosen && dispatch(NavigationActions.navigate({ routeName: 'CheckIn', params: { location: locationOf(chosen) } }));
  const headerRight = () => <HeaderAction size="large" title="完成" disabled={!chosen} onPress={finish} />;
  const checkMark = { type: LegacyIonicons, name: 'md-checkmark', size: 22, color: theme.brand_primary };

  // The map's center falls back to the handed coordinate, while its location stays undefined until
  // a place is chosen. The choice is not part of data, so extraData has to tell the list to redraw
  // its rows. Empty names and addresses are passed as undefined.
  return (
    <View style={styles.screen}>
      <Stack.Screen options={{ title: '签到地址微调', headerRight }} />
      <MapView center={chosen?.location ?? location} location={chosen?.location} style={styles.map} />
      <VirtualList
        {...getPagingListProps(places)}
        data={places.data}
        extraData={chosen}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => (
          <ListItem
            role="radio"
            aria-checked={item.id === chosen?.id}
            title={item.name || undefined}
            subTitle={item.address || undefined}
            renderContent={props => <ListItem.Content {...props} subTitleProps={{ style: styles.address }} />}
            rightIcon={item.id === chosen?.id ? checkMark : undefined}
            divider
            onPress={() => setChosen(item)}
            style={styles.row}
          />
        )}
      />
    </View>
  );
});

/**
 * The fixed height keeps rows with and without an address equal; the vertical padding and the
 * address's top margin are set to zero to leave that height to the text.
 */
const screenStyles = styleFactory(theme => ({
  screen: { flex: 1, backgroundColor: theme.fill_base },
  map: { aspectRatio: 1.5 },
  row: { height: 56, paddingVertical: 0 },
  address: { marginTop: 0, fontSize: theme.font_size_caption_sm },
}));
