import { entity, micro, page } from '../micro';

/** Without the records themselves, which no screen shows yet. */
const current = Array.from({ length: 12 }, (_, index) => ({ soeid: String(index + 1) }));

export default () => {
  micro.get('pdm-microservice-business/pdm/current/alarm/count', () => entity(current.length));
  micro.post('pdm-microservice-business/pdm/alarm/queryCurrentAlarmPage', ({ number }) =>
    page(current, number('pageNo', 0) + 1, number('pageSize')),
  );
};
