/*
 * Turns state codes into a word, a colour and a picture. A sensor may have no state, while an
 * asset always gets one, with offline as the fallback.
 */
import type { ImageSourcePropType } from 'react-native';

import { selectMapper } from '~/core/tools/basics';

const offline = { word: '离线', color: '#B1B1B1', picture: require('./img/status_outline.png') };

const states: Record<string, { word: string; color: string; picture: ImageSourcePropType }> = {
  0: { word: '正常', color: '#6DCC3D', picture: require('./img/status_normal.png') },
  1: { word: '告警', color: '#E5B217', picture: require('./img/status_warnning.png') },
  2: { word: '故障', color: '#E64545', picture: require('./img/status_broken.png') },
  3: offline,
};

/** A code counts only as a text. */
export const sensorStateOf = (code: unknown) => (typeof code === 'string' ? selectMapper(states, code) : undefined);

/**
 * The text '1' gives 告警; the number 1 gives offline, as does a missing code.
 */
export const assetStateOf = (code: unknown) => sensorStateOf(code) ?? offline;
