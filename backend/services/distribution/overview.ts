import { entity, list, micro } from '../../micro';
import { currentAlarmsUnder } from '../../world/alarms';
import { equipmentOf } from '../../world/equipment';
import { enterpriseRecord, PD_MANAGEMENT } from './enterprises';

export default () => {
  micro.post('pdm-microservice-business/pdm/bpbj/common/getFactoryStationList', ({ user }) =>
    list(equipmentOf(user.orgNo, 'FactoryStation').map(enterpriseRecord)),
  );

  micro.post(`${PD_MANAGEMENT}/alarm/overview`, ({ user }) => {
    const alarms = currentAlarmsUnder(user.orgNo);
    const count = (...levels: number[]) => alarms.filter(({ level }) => levels.includes(level)).length;
    // The reply has no count for the lowest level. Those go with the slight ones, so that the three add up to the list of alarms.
    return entity({ yzAlarmCount: count(3), ptAlarmCount: count(2), qwAlarmCount: count(1, 0) });
  });
};
