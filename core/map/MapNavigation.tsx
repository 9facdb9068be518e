import { StatusBar } from 'expo-status-bar';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';

import { APP_NAME } from '~/core/config/config';
import { notifyError } from '~/core/kit/errorNotice';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { LegacyMaterialIcons } from '~/core/kit/icons/LegacyMaterialIcons';
import { styleFactory, useTheme, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';
import { goBack, useHandedParam } from '~/core/navigation/navigation';
import { useAppSelector } from '~/core/store/hooks';

import type { LocateItem } from './LocationCard';
import { LocationCards } from './LocationCards';
import { openPathView } from './mapLinks';
import { MapView } from './MapView';
import { useReportPosition } from './useReportPosition';

export interface MapNavigationParams {
  data: LocateItem[];
  /** The card shown first. */
  initialIndex?: number;
}

const HEADER_HEIGHT = 46;
const TAB_HEIGHT = 130;
const BUTTON = 44;
const UNDER_HEADER_AND_CARDS = { top: 64, bottom: 162 };

/** Places on a map, a card for each, and the way to the one that is shown. */
export function MapNavigation() {
  const places = useHandedParam<MapNavigationParams['data']>('data') ?? [];
  const initialIndex = useHandedParam<number>('initialIndex') ?? 0;
  const [index, setIndex] = useState(initialIndex);
  const theme = useTheme();
  const styles = useThemedStyles(screenStyles);
  useReportPosition();
  const position = useAppSelector(state => state.locaton.current);
  const current = places[index];
  const target = current?.coordinate;
  const navigate = () => {
    const to = target && { ...target, name: current?.address || current?.title };
    // The coordinates are the map provider's own, as on its web page.
    openPathView({ source: APP_NAME, coordinateType: 'gaode', to }).catch(error => notifyError(error, '无法打开地图'));
  };

  return (
    <View style={styles.screen}>
      <StatusBar style="dark" />
      <MapView location={target} position={position} covered={UNDER_HEADER_AND_CARDS} style={StyleSheet.absoluteFill} />
      <SafeAreaView pointerEvents="box-none" style={styles.layer}>
        <View style={styles.header}>
          <TouchableView role="button" aria-label="返回" borderless onPress={goBack} style={styles.back}>
            <LegacyMaterialIcons name="arrow-back" size={32} color={theme.color_text_base} />
          </TouchableView>
        </View>
        <View pointerEvents="box-none" style={styles.strip}>
          {places.length > 0 && (
            <>
              <LocationCards places={places} initialIndex={initialIndex} onChange={setIndex} />
              <TouchableView
                role="button"
                aria-label="导航"
                disabled={!target}
                onPress={navigate}
                style={[styles.button, !target && styles.disabled]}
              >
                <LegacyIonicons name="md-navigate" size={26} color={target ? 'white' : theme.color_text_disabled} style={styles.arrow} />
              </TouchableView>
            </>
          )}
        </View>
      </SafeAreaView>
    </View>
  );
}

const screenStyles = styleFactory(theme => ({
  screen: { flex: 1, backgroundColor: theme.fill_body },
  layer: { flex: 1, justifyContent: 'space-between' },
  header: {
    alignSelf: 'flex-start',
    height: HEADER_HEIGHT,
    marginStart: theme.h_spacing_lg,
    marginTop: theme.v_spacing_md,
    borderRadius: theme.radius_lg,
    backgroundColor: theme.fill_base,
    boxShadow: '0 2px 8px rgba(0,0,0,0.18)',
  },
  back: { width: HEADER_HEIGHT, height: HEADER_HEIGHT, alignItems: 'center', justifyContent: 'center' },
  // The button stands half above the cards; a phone feels no touch outside of the parent.
  strip: { height: TAB_HEIGHT + BUTTON / 2, paddingTop: BUTTON / 2 },
  button: {
    position: 'absolute',
    top: 0,
    right: 2 * theme.h_spacing_lg,
    width: BUTTON,
    height: BUTTON,
    borderRadius: BUTTON / 2,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: theme.brand_primary,
    boxShadow: '0 2px 6px rgba(0,0,0,0.25)',
  },
  disabled: { backgroundColor: theme.fill_disabled },
  // Most of the arrow lies behind the middle of its square.
  arrow: { transform: [{ rotate: '45deg' }, { translateY: -3 }] },
}));
