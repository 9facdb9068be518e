/*
 * Lists the user's stations as enterprises and counts the current alarms by level.
 */
import { countBy } from 'es-toolkit';

import { entity, list, micro } from '../../micro';
import { currentAlarmsUnder, levelNames } from '../../world/alarms';
import { equipmentOf } from '../../world/equipment';
import { enterpriseRecord, PD_MANAGEMENT } from './enterprises';

export default () => {
  micro.post('pdm-microservice-business/pdm/bpbj/common/getFactoryStationList', ({ user }) =>
    list(equipmentOf(user.orgNo, 'FactoryStation').map(enterpriseRecord)),
  );

  micro.post(`${PD_MANAGEMENT}/alarm/overview`, ({ user }) => {
    // `countBy` has no key for a level without alarms, hence the zeros. Levels are matched by
    // their Chinese names, so these must agree with `levelNames`.
    const { 严重 = 0, 普通 = 0, 轻微 = 0 } = countBy(currentAlarmsUnder(user.orgNo), ({ level }) => levelNames[level]);
    return entity({ yzAlarmCount: 严重, ptAlarmCount: 普通, qwAlarmCount: 轻微 });
  });
};
