import { call } from 'typed-redux-saga';

import { call as ask } from '~/core/api/call';
import { ANY_LOCATION, isPermissionsGranted, promptRequestMultiplePermission } from '~/core/device/promptRequestMultiplePermission';
import { isErrorNotified } from '~/core/errors/errorWording';
import { Messager } from '~/core/kit/Messager';
import { getRegeo } from '~/core/map/endpoints';
import { getCurrentPosition } from '~/core/map/getCurrentPosition';

import type { Region } from '../state/endpoints';
import { parentOf, regionsOf, RegionType, type RegionTables } from '../state/regions';

/** Where records are looked for. Only a province without cities is searched as a whole. */
export interface SearchPlace {
  province: Region;
  city?: Region;
  district?: Region;
}

export const firstPlaceIn = (tables: RegionTables, province: Region): SearchPlace => ({
  province,
  city: regionsOf(tables, RegionType.city, province)[0],
});

/** The city of this name; of any other region, the first city of its province. Nothing where there is no province at all. */
export function startingPlace(tables: RegionTables, cityName?: string): SearchPlace | undefined {
  const all = Object.values(tables.table);
  const region = all.find(({ name }) => name === cityName) ?? all[0];
  const parent = region && parentOf(tables, region);
  const own = [region, parent, parent && parentOf(tables, parent)].find(above => above?.level === RegionType.province);
  if (own && region?.level === RegionType.city) return { province: own, city: region };
  const province = own ?? regionsOf(tables, RegionType.province)[0];
  return province && firstPlaceIn(tables, province);
}

const reason = {
  title: '需要定位权限',
  message: '获取你当前的位置以提供更准确的企业推荐，另外需要获取电话状态用于基站定位',
  buttonPositive: '确定',
};

async function getCityName() {
  const { coords } = await getCurrentPosition({ enableHighAccuracy: true, timeout: 30_000 });
  const { regeocode } = await ask(getRegeo, [coords.longitude, coords.latitude]);
  return regeocode.addressComponent?.city ?? undefined;
}

/** The name of the city where the phone is. It never fails: the search then starts elsewhere. */
export function* locateCity() {
  try {
    const states = yield* call(promptRequestMultiplePermission, ANY_LOCATION, reason);
    if (isPermissionsGranted(ANY_LOCATION, states)) return yield* call(getCityName);
    Messager.warn('没有定位权限，无法获取当前位置信息');
  } catch (error) {
    if (!isErrorNotified(error)) Messager.error('获取位置失败');
  }
  return undefined;
}
