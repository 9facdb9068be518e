import { call, put } from 'typed-redux-saga';

import { call as request } from '~/core/api/call';
import { setMonitorDevice } from '~/core/equipment/monitorDevice';
import { handOver, type LegacyNavigation, StackActions } from '~/core/navigation/navigation';
import { webCodeHandler } from '~/core/scan/qrCodeHandler';

import { queryMeterByIdentifier } from './endpoints';

type Open = (navigation: LegacyNavigation, identifier: string) => Generator<unknown, true>;

/** Takes the labels on meters and concentrators, by their kind. */
const labelHandler = (kinds: Readonly<Record<string, Open | undefined>>) =>
  webCodeHandler({
    path: '/web/dev.htm',
    prefixes: ['meter: ', 'dcu: '],
    needs: ['i', 't'],
    take: ({ values: { i = '', t = '' } }, { navigation }) => (Object.hasOwn(kinds, t) ? kinds[t]?.(navigation, i) : undefined),
  });

const DCU = '0';
const METER = '1';

const replace = (navigation: LegacyNavigation, routeName: string, params?: object) =>
  navigation.dispatch(StackActions.replace({ routeName, params }));

const find = (identifier: string) => call(() => request(queryMeterByIdentifier, identifier));

/** Shows what a meter measures, or files it when nobody has yet. */
export const meterReadQRCodeHandler = labelHandler({
  *[METER](navigation, addr) {
    const [meter] = yield* find(addr);
    if (meter) {
      yield* put(setMonitorDevice({ ...meter, id: Number.parseInt(String(meter.id), 10) }));
      replace(navigation, 'Monitor');
    } else {
      replace(navigation, 'MeterDetail', { addr, type: 'add' });
    }
    return true;
  },
});

/** Opens the archive of what is filed, and a new record for what is not. */
export const meterArchiveQRCodeHandler = labelHandler({
  *[DCU](navigation, addr) {
    if ((yield* find(addr)).length) replace(navigation, 'DcuManager');
    else replace(navigation, 'DcuDetail', { addr });
    return true;
  },
  *[METER](navigation, addr) {
    replace(navigation, (yield* find(addr)).length ? 'BindMeterRelation' : 'MeterDetail', handOver({ addr }));
    return true;
  },
});
