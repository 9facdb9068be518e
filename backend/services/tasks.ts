import { countBy } from 'es-toolkit';

import { refuse } from '../answer';
import { list, micro, page } from '../micro';
import { permissionsOf } from '../world/accounts';
import { orgs, OrgType, type User } from '../world/organisations';
import { placeOf } from '../world/places';
import { seeded } from '../world/seeded';
import { hasFlow, mayActOn, tasksOf } from '../world/workflows';

const WORK_LIST = 'pdm-microservice-business/pdm/worklist';

interface Kind {
  module: string;
  /** Begins the tasks' numbers. */
  code: string;
  count: number;
  steps: string[];
  works: string[];
}

/** Made-up tasks, for the flow codes that have no records in `world/flows/` yet. They open nothing. */
const kinds: Kind[] = [{ module: 'PTM_BDDZCZP_LC', code: 'DZ', count: 2, steps: ['待执行'], works: ['2号变压器送电倒闸'] }];

const chance = seeded(20260106);
const customers = [...orgs.values()].filter(org => org.orgType === OrgType.consumer);

const madeUp = kinds
  .flatMap(({ module, code, count, steps, works }) =>
    Array.from({ length: count }, (_, index) => {
      const { orgNo, orgName } = chance.pick(customers);
      return {
        taskId: `${module}-${index + 1}`,
        businessKey: `${code.toLowerCase()}${String(index + 1).padStart(4, '0')}`,
        module,
        taskNo: `${code}-2026-${String(chance.between(1, 999)).padStart(3, '0')}`,
        statusName: chance.pick(steps),
        content: works[index % works.length],
        factoryName: orgName,
        ...placeOf(orgNo),
        order: chance.next(),
      };
    }),
  )
  .sort((one, other) => one.order - other.order)
  .map(({ order: _, ...task }) => task);

/** Nobody without permissions has a part in a workflow. */
const takesPart = (user: User) => permissionsOf(user).length > 0;

function workListOf(user: User, modules: readonly string[]) {
  const others = takesPart(user) ? madeUp.filter(({ module }) => modules.includes(module) && !hasFlow(module)) : [];
  return [...tasksOf(user, modules), ...others];
}

export default () => {
  micro.post('apply-common-microservice-business/apply/common/checkUserAuth', ({ user, text }) => ({
    result: mayActOn(text('uuid'), user) ?? takesPart(user),
  }));
  micro.post(`${WORK_LIST}/statisticFlowInfoList`, ({ user, text }) => {
    const modules = text('module').split(',');
    const counts = countBy(workListOf(user, modules), ({ module }) => module);
    return list(modules.map(id => ({ id, count: counts[id] ?? 0 })));
  });
  micro.post(`${WORK_LIST}/queryWorkListData`, ({ user, args, number }) => {
    const found = workListOf(user, String(args.module).split(','));
    const limit = number('limit');
    return found.length ? page(found, number('start') / limit + 1, limit) : refuse('没有查询到数据', 60003);
  });
};
