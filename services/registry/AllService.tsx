import { router, Stack } from 'expo-router';
import { useHeaderHeight } from 'expo-router/react-navigation';
import { memo, useMemo } from 'react';
import { ScrollView, View } from 'react-native';
import Sortable from 'react-native-sortables';

import { type FavouriteChange, useFavourites } from '~/core/catalogue/useFavourites';
import { CommonTabBar } from '~/core/kit/CommonTabBar';
import { CommonTabView } from '~/core/kit/CommonTabView';
import { HeaderAction } from '~/core/kit/HeaderAction';
import { HeaderBackground } from '~/core/kit/HeaderBackground';
import { Messager } from '~/core/kit/Messager';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { stackBackButton } from '~/core/navigation/headers';
import { useNavigationParam } from '~/core/navigation/navigation';
import { useAppDispatch, useAppSelector } from '~/core/store/hooks';

import { FavouriteBadge } from './FavouriteBadge';
import { LayoutAccessView } from './LayoutAccessView';
import { OneService } from './OneService';
import { barSections, keyOfItem, ServiceBar } from './ServiceBar';
import { ServicesSelector } from './ServicesSelector';
import { MAX_MINE_SERVICE_NUM, SERVICE_DISPLAY_NUM_PER_LINE, ServicesActions } from './slice';

const TILE_HEIGHT = 76;
/** When a touch begins to drag a tile. */
const HOLD = 200;

const headerButton = (title: string, onPress: () => void) => () => <HeaderAction title={title} onPress={onPress} />;

/** Every service by group, and above them the user's own ones, which can be chosen and put in order here. */
export function AllService() {
  const styles = useThemedStyles(screenStyles, []);
  const dispatch = useAppDispatch();
  const groups = useAppSelector(ServicesSelector.filteredModuleTree);
  const defaultGroupKey = useNavigationParam('defaultGroupKey');
  const own = useFavourites({
    saved: useAppSelector(ServicesSelector.mineServices),
    save: keys => dispatch(ServicesActions.setMineServices(keys)),
    cap: MAX_MINE_SERVICE_NUM,
    onFull: () => Messager.info('已达到最大自选数量'),
    movable: true,
  });
  const { isEditing, edit, cancel, finish } = own;

  // Not made at each change: a new header is drawn together with the whole stack.
  const options = useMemo(
    () => ({
      title: '所有服务',
      headerShadowVisible: false,
      // The picture goes on behind it.
      headerTransparent: true,
      headerStyle: { backgroundColor: 'transparent' },
      headerLeft: isEditing ? headerButton('取消', cancel) : stackBackButton(router.canGoBack()),
      headerRight: isEditing ? headerButton('完成', finish) : headerButton('编辑', edit),
    }),
    [isEditing, edit, cancel, finish],
  );

  const tile = (key: string, props?: object) => (
    <Tile serviceKey={key} disabled={isEditing} change={own.changeOf(key)} onChange={own.change} {...props} />
  );

  return (
    <View style={[styles.page, { paddingTop: useHeaderHeight() }]}>
      <Stack.Screen options={options} />
      <HeaderBackground />
      <LayoutAccessView testID="own-services" style={[styles.card, styles.own]}>
        {layout =>
          layout && (
            <Sortable.Grid
              data={[...own.keys]}
              columns={SERVICE_DISPLAY_NUM_PER_LINE}
              keyExtractor={key => key}
              dragActivationDelay={HOLD}
              onDragEnd={({ data }) => own.move(data)}
              renderItem={({ item }) =>
                tile(item, {
                  style: [styles.ownTile, { width: layout.width / SERVICE_DISPLAY_NUM_PER_LINE }],
                  // A browser else takes the end of a drag for a press.
                  delayLongPress: HOLD,
                  onLongPress: () => {},
                })
              }
            />
          )
        }
      </LayoutAccessView>
      <View style={[styles.card, styles.all]}>
        {groups.length > 0 && (
          <CommonTabView
            routes={groups.map(group => ({ key: group.key, title: group.module.name, group }))}
            defaultIndex={Math.max(
              0,
              groups.findIndex(({ key }) => key === defaultGroupKey),
            )}
            renderTabBar={props => (
              <CommonTabBar
                {...props}
                scrollEnabled
                tabStyle={styles.tab}
                indicatorType="arrow"
                indicatorPosition={groups.length > 1 ? 'bottom' : 'none'}
              />
            )}
            renderScene={({ route }) => (
              <ScrollView contentContainerStyle={styles.scene}>
                <ServiceBar testID={route.key} sections={barSections(route.group)} renderItem={({ item }) => tile(keyOfItem(item))} />
              </ScrollView>
            )}
          />
        )}
      </View>
    </View>
  );
}

interface TileProps {
  serviceKey: string;
  disabled: boolean;
  change?: FavouriteChange;
  onChange: (key: string) => void;
}

const Tile = memo(function Tile({ change, onChange, ...props }: TileProps) {
  return <OneService {...props} badge={change && <FavouriteBadge change={change} onPress={() => onChange(props.serviceKey)} />} />;
});

const screenStyles = styleFactory(theme => ({
  page: { flex: 1, backgroundColor: theme.fill_body },
  card: { marginHorizontal: theme.h_spacing_md, borderRadius: theme.radius_lg, backgroundColor: theme.fill_base },
  // A tile may be dragged out over the card below.
  own: { zIndex: 1, minHeight: TILE_HEIGHT, marginTop: theme.v_spacing_md, paddingVertical: theme.v_spacing_sm },
  ownTile: { height: TILE_HEIGHT, paddingVertical: 2, justifyContent: 'center' },
  all: { flex: 1, overflow: 'hidden', marginVertical: theme.v_spacing_md },
  tab: { paddingHorizontal: 18 },
  scene: { paddingBottom: theme.v_spacing_md },
}));
