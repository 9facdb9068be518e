import { router, Stack } from 'expo-router';
import { ScrollView, View } from 'react-native';
import Sortable from 'react-native-sortables';
import { useFavourites } from '~/core/catalogue/useFavourites';
import { Button } from '~/core/kit/Button';
import { CommonTabBar } from '~/core/kit/CommonTabBar';
import { CommonTabView } from '~/core/kit/CommonTabView';
import { HeaderBackground } from '~/core/kit/HeaderBackground';
import { Messager } from '~/core/kit/Messager';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { stackBackButton } from '~/core/navigation/headers';
import { useNavigationParam } from '~/core/navigation/navigation';
import { getFirstParamValue } from '~/core/navigation/params';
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

/** Every service by group, and above them the user's own ones, which can be chosen and put in order here. */
export function AllService() {
  const styles = useThemedStyles(screenStyles, []);
  const dispatch = useAppDispatch();
  const groups = useAppSelector(ServicesSelector.filteredModuleTree);
  const defaultGroupKey = getFirstParamValue(useNavigationParam<string | string[]>('defaultGroupKey'));
  const own = useFavourites({
    saved: useAppSelector(ServicesSelector.mineServices),
    save: keys => dispatch(ServicesActions.setMineServices(keys)),
    cap: MAX_MINE_SERVICE_NUM,
    onFull: () => Messager.info('已达到最大自选数量'),
    movable: true,
  });

  const tile = (key: string, props?: object) => {
    const change = own.changeOf(key);
    return <OneService serviceKey={key} disabled={own.isEditing} badge={change && <FavouriteBadge {...change} />} {...props} />;
  };
  const button = (title: string, onPress: () => void) => () => (
    <Button type="clear" size="small" color="white" title={title} onPress={onPress} />
  );

  return (
    <View style={styles.page}>
      <Stack.Screen
        options={{
          title: '所有服务',
          headerShadowVisible: false,
          headerLeft: own.isEditing ? button('取消', own.cancel) : stackBackButton(router.canGoBack()),
          headerRight: own.isEditing ? button('完成', own.finish) : button('编辑', own.edit),
        }}
      />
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
            defaultIndex={Math.max(0, groups.findIndex(({ key }) => key === defaultGroupKey))}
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
