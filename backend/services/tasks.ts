import { refuse } from '../answer';
import { list, micro, page } from '../micro';
import { permissionsOf } from '../world/accounts';
import { orgs, OrgType, type User } from '../world/organisations';
import { seeded } from '../world/seeded';

const WORK_LIST = 'pdm-microservice-business/pdm/worklist';

interface Kind {
  module: string;
  /** Begins the tasks' numbers. */
  code: string;
  count: number;
  steps: string[];
  works: string[];
}

const ticketSteps = ['待签发', '待接收', '待许可', '待终结'];

/** Steps of workflows that wait for the signed-in user. */
const kinds: Kind[] = [
  {
    module: 'XSGL_LC',
    code: 'XS',
    count: 9,
    steps: ['待巡视', '巡视中'],
    works: ['配电房月度巡视', '变压器红外测温', '节前特殊巡视', '电缆沟专项巡视'],
  },
  {
    module: 'FLAW_LC',
    code: 'QX',
    count: 7,
    steps: ['待消缺', '待审核', '待验收'],
    works: ['1号变压器油位偏低', '电容器柜风扇异响', '进线柜温控器无显示', '母联开关储能指示灯不亮'],
  },
  {
    module: 'REPAIR_LC',
    code: 'BX',
    count: 4,
    steps: ['待接单', '抢修中'],
    works: ['二号车间低压出线跳闸', '充电桩区域停电', '办公楼一层照明回路断电'],
  },
  { module: 'AQSC_BDYZGZP_LC', code: 'BD1', count: 2, steps: ticketSteps, works: ['10kV 进线断路器检修'] },
  { module: 'AQSC_XLEZGZP_LC', code: 'XL2', count: 2, steps: ticketSteps, works: ['10kV 线路走廊树障清理'] },
  { module: 'AQSC_DHYZGZP_LC', code: 'DH1', count: 1, steps: ticketSteps, works: ['电缆支架焊接'] },
  { module: 'AQSC_CZP_LC', code: 'CZ', count: 3, steps: ['待审核', '待执行'], works: ['1号变压器由运行转检修', '母联开关由热备用转运行'] },
  { module: 'AQSCFLAW_LC', code: 'AQQX', count: 2, steps: ['待处理'], works: ['绝缘手套试验标签过期', '安全围栏缺失'] },
  { module: 'AQSCXS_LC', code: 'AQXS', count: 3, steps: ['待巡视'], works: ['安全工器具检查', '消防设施检查'] },
  { module: 'PTM_BDDZCZP_LC', code: 'DZ', count: 2, steps: ['待执行'], works: ['2号变压器送电倒闸'] },
  { module: 'SQSCFLAW_LC', code: 'SCQX', count: 1, steps: ['待处理'], works: ['直流屏充电模块故障'] },
  { module: 'PDM_TSDGZP_LC', code: 'TSD', count: 2, steps: ['待批准'], works: ['年度预防性试验停电'] },
  { module: 'SQGFFLAW_LC', code: 'GFQX', count: 3, steps: ['待消缺'], works: ['3号逆变器绝缘阻抗低', '组件表面破损'] },
  { module: 'PVXS_LC', code: 'GFXS', count: 2, steps: ['待巡视'], works: ['屋顶光伏季度巡视'] },
];

const chance = seeded(20260106);
const customers = [...orgs.values()].filter(org => org.orgType === OrgType.consumer);
/** Where the branches are, in the order of their numbers. */
const centres = [
  [31.3, 120.62],
  [32.06, 118.8],
  [31.57, 120.3],
  [31.81, 119.97],
  [31.98, 120.89],
  [34.26, 117.18],
] as const;
const streets = ['星湖街', '金鸡湖大道', '人民路', '解放东路', '建设路', '科技园路'];

const tasks = kinds
  .flatMap(({ module, code, count, steps, works }) =>
    Array.from({ length: count }, (_, index) => {
      const { orgNo, orgName } = chance.pick(customers);
      const [latitude, longitude] = centres[Number(orgNo.slice(1, 2)) - 1] ?? centres[0];
      return {
        taskId: `${module}-${index + 1}`,
        businessKey: `${code.toLowerCase()}${String(index + 1).padStart(4, '0')}`,
        module,
        taskNo: `${code}-2026-${String(chance.between(1, 999)).padStart(3, '0')}`,
        statusName: chance.pick(steps),
        content: works[index % works.length],
        factoryName: orgName,
        address: `${chance.pick(streets)}${chance.between(1, 400)}号`,
        latitude: latitude + chance.between(-40, 40) / 1000,
        longitude: longitude + chance.between(-40, 40) / 1000,
        order: chance.next(),
      };
    }),
  )
  .sort((one, other) => one.order - other.order)
  .map(({ order: _, ...task }) => task);

/** Nobody without permissions has a part in a workflow. */
const tasksOf = (user: User, modules: string) => {
  const wanted = new Set(modules.split(','));
  return permissionsOf(user).length ? tasks.filter(({ module }) => wanted.has(module)) : [];
};

export default () => {
  micro.post(`${WORK_LIST}/statisticFlowInfoList`, ({ user, text }) => {
    const found = tasksOf(user, text('module'));
    return list(kinds.map(kind => ({ id: kind.module, count: found.filter(({ module }) => module === kind.module).length })));
  });
  micro.post(`${WORK_LIST}/queryWorkListData`, ({ user, args, number }) => {
    const found = tasksOf(user, String(args.module));
    const limit = number('limit');
    return found.length ? page(found, number('start') / limit + 1, limit) : refuse('没有查询到数据', 60003);
  });
};
