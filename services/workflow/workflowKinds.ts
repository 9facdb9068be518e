const BLUE = '#4997F5';
const RED = '#E57373';
const YELLOW = '#E5B217';

interface Task {
  /** The id of the workflow's record. */
  businessKey: string;
  taskNo?: string | null;
}

/** How the tasks and messages of a workflow look, and where its tasks open. */
export interface WorkflowKind {
  label: string;
  color: string;
  /** On the chip that filters the to-do list. */
  chip?: string;
  /** A chip that is always there shows its count in a colour of its own; the others come with their tasks. */
  countColor?: string;
  /** The screen that opens a task, by the flow code that the server gives it. */
  screens?: Readonly<Record<string, string>>;
  /** What the screen gets, unless it is the record's `uuid` alone. */
  params?: (task: Task) => object;
  /** Asks first whether the user may act on the record, and tells the screen as `enabled`. */
  asksPermission?: boolean;
  /** Its tasks are at places that the map can lead to. */
  locate?: boolean;
  /** The kinds of messages about it. */
  messages?: readonly string[];
  /** Where messages differ from tasks. */
  badge?: { label?: string; color?: string };
}

const editable = ({ businessKey }: Task) => ({ enabled: true, uuid: businessKey });

/** A new workflow joins the to-do list and the messages by a row here. Chips show in this order. */
export const workflowKinds: Readonly<Record<string, WorkflowKind>> = {
  DISTRIBUTE_TOUR: {
    label: '巡视',
    color: BLUE,
    chip: '巡视工单',
    countColor: '#ABCFF5',
    locate: true,
    screens: { XSGL_LC: 'PatrolTask' },
    messages: ['patral'],
  },
  DISTRIBUTE_FLAW: {
    label: '缺陷',
    color: RED,
    chip: '缺陷工单',
    countColor: '#F5ABAB',
    locate: true,
    screens: { FLAW_LC: 'Flaw' },
    params: editable,
    messages: ['flaw'],
    badge: { color: '#E67373' },
  },
  DISTRIBUTE_REPAIR: {
    label: '抢修',
    color: YELLOW,
    chip: '抢修工单',
    countColor: '#E6CF8A',
    locate: true,
    screens: { REPAIR_LC: 'RepairTask' },
    params: editable,
    messages: ['repair'],
    badge: { color: '#F07518' },
  },
  SAFE_PRODUCTION_WORK_DEMAND: {
    label: '工作票',
    color: BLUE,
    chip: '工作票(安全)',
    asksPermission: true,
    screens: {
      AQSC_BDEZGZP_LC: 'TransformSubstationSecond',
      AQSC_BDYZGZP_LC: 'TransformSubstationFirst',
      AQSC_DHEZGZP_LC: 'FlameSecond',
      AQSC_DHYZGZP_LC: 'FlameFirst',
      AQSC_PGDGZP_LC: 'SendWorker',
      AQSC_XLEZGZP_LC: 'CircuitSecond',
      AQSC_XLYZGZP_LC: 'CircuitFirst',
      AQSC_YJQXD_LC: 'ElectricPowerRepair',
    },
    messages: ['aqsc_gzp'],
  },
  SAFE_PRODUCTION_OPERATION_DEMAND: {
    label: '操作票',
    color: BLUE,
    chip: '操作票(安全)',
    asksPermission: true,
    screens: { AQSC_CZP_LC: 'OperationDemand' },
    messages: ['aqsc_czp'],
  },
  SAFE_PRODUCTION_FLAW: {
    label: '缺陷',
    color: RED,
    chip: '缺陷(安全)',
    screens: { AQSCFLAW_LC: 'SafeProductionFlaw' },
    messages: ['aqsc_flaw'],
    badge: { color: '#E67373' },
  },
  SAFE_PRODUCTION_TOUR: {
    label: '巡视',
    color: BLUE,
    chip: '巡视(安全)',
    screens: { AQSCXS_LC: 'SafeProductionPatrol' },
    messages: ['aqscpatrol'],
  },
  SAFE_PRODUCTION_STANDARD_WORK_DEMAND: {
    label: '工作票',
    color: BLUE,
    chip: '工作票(生产)',
    screens: { PTM_BDEZGZP_LC: 'TransformSubstationSecondStandard', PTM_BDYZGZP_LC: 'TransformSubstationFirstStandard' },
    messages: ['ptm_bdyzgzp', 'ptm_bdezgzp'],
  },
  SAFE_PRODUCTION_STANDARD_OPERATION_DEMAND: {
    label: '操作票',
    color: BLUE,
    chip: '操作票(生产)',
    screens: { PTM_AQCSCZP_LC: 'SafetyPrecaution', PTM_BDDZCZP_LC: 'BackBrake' },
    messages: ['ptm_bddzczp', 'ptm_aqcsczp'],
  },
  SAFE_PRODUCTION_STANDARD_FLAW: {
    label: '缺陷',
    color: RED,
    chip: '缺陷(生产)',
    screens: { SQSCFLAW_LC: 'SafeProductionStandardFlaw' },
    messages: ['ptm_flaw'],
    badge: { color: '#E67373' },
  },
  SAFE_PRODUCTION_STANDARD_TOUR: {
    label: '巡视',
    color: BLUE,
    chip: '巡视(生产)',
    screens: { PTMXS_LC: 'SafeProductionStandardPatrol' },
    messages: ['ptmpatrol'],
  },
  STOP_SEND_ELEC_WORK_BILL: {
    label: '停电工作票',
    color: BLUE,
    chip: '停电工作票',
    screens: { PDM_TSDGZP_LC: 'PowerStartStopDetail' },
    params: ({ businessKey, taskNo }) => ({ initialValues: { uuid: businessKey, taskNo } }),
    messages: ['pdm_tsdgzp'],
    badge: { label: '工单' },
  },
  PV_FLAW: { label: '光伏缺陷', color: BLUE, chip: '光伏缺陷', screens: { SQGFFLAW_LC: 'PVFlawDetail' } },
  PV_PATROL: { label: '光伏巡视', color: BLUE, chip: '光伏巡视', screens: { PVXS_LC: 'PVPatrolDetail' } },

  QUICK: { label: '报修', color: '#E6B217', messages: ['quick'] },
  SAFE_PRODUCTION_REPORT: { label: '填报', color: BLUE, messages: ['aqsc_tb'] },
  SAFE_PRODUCTION_DAILY_REPORT: { label: '日报', color: BLUE, messages: ['pdm_daily_report'] },
  SAFE_PRODUCTION_MONTH_REPORT: { label: '月报', color: BLUE, messages: ['pdm_month_report'] },
};

const unknownTask: WorkflowKind = { label: '', color: BLUE };

/** The kind of a task, by its flow code. One that nobody knows has no label and opens nothing. */
export const kindOfTask = (flowCode: string) =>
  Object.values(workflowKinds).find(({ screens }) => screens && Object.hasOwn(screens, flowCode)) ?? unknownTask;

/** What the badge of a message says, by the message's kind. */
export function badgeOfMessage(messageKind: string): { label: string; color: string } {
  const { label, color, badge } = Object.values(workflowKinds).find(({ messages }) => messages?.includes(messageKind)) ?? {
    label: '工单',
    color: BLUE,
  };
  return { label, color, ...badge };
}
