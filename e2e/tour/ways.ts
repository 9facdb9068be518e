import { escapeRegExp } from 'es-toolkit';

/** A tap on the first thing with this text, label or test id, or a text typed into the screen's first, second … field. */
export type Step = string | RegExp | [place: number, text: string];

export const patternOf = (label: string | RegExp) => (typeof label === 'string' ? new RegExp(`^${escapeRegExp(label)}$`) : label);

/** How one gets to a screen that needs more than to be opened. Routes are named by the end of their path. */
export interface Way {
  /** The screen on which the steps begin; else on this one. */
  from?: string;
  steps?: Step[];
  params?: object;
  user?: string;
  /** The route that stands in front in the end, where this one only leads on. */
  leadsTo?: string;
  /** It shows a page or a map, and no text of its own. */
  wordless?: boolean;
  /** Why it may show an empty state: today is empty at midnight. Where a month is on its first morning, a step leads to the last one. */
  mayBeEmpty?: 'today' | 'at first';
  /** Words of failure that belong on this screen. */
  says?: RegExp;
}

/** The short form is the screen to begin on, and the steps from there. */
type Ways = Record<string, Way | [from: string, ...steps: Step[]]>;

// prettier-ignore
export const legacyWays: Ways = {
  // Home, news and what all features share
  'news/[id]': ['(tabs)/news', /阅读$/],
  GroupService: { params: { groupKey: 'SafeProduction', title: '安全生产' } },
  CommonWebpage: ['PrivacyAndPermissions', '隐私政策指引'],
  CommonScan: ['(tabs)/index', '扫一扫'],
  ScanLogin: { says: /页面已关闭/ }, // Only a scanned code opens it.
  // A flaw at a later step turns to that step's tab half a second after it has opened, unless another was chosen.
  CommonGallery: { from: 'FlawList', steps: ['待发送', '附件1'], wordless: true },
  MapNavigation: ['FlawList', '定位'],
  PickList: ['DebugRecord', '请选择'],

  // Check-in
  CheckInLocationAdjust: ['CheckIn', '地址微调'],
  CheckInSubmit: ['CheckIn', '签到'],
  CheckInCamera: ['CheckInSubmit', '添加附件'],
  CheckInHistory: { steps: ['下属签到'], mayBeEmpty: 'today' },
  CheckInDistribution: { from: 'CheckInHistory', steps: [/^签到历史分布/], mayBeEmpty: 'today' },

  // Monitoring, alarms and the device book
  AlarmDetail: ['(tabs)/alarm', /^报警值/],
  AlarmHistory: { steps: ['上月'] },
  CameraMonitor: ['CameraMonitorList', '恒润食品 高压室'],
  WiringDiagram: { from: 'Wiring', steps: [/主接线图$/], wordless: true },
  SwitchRoomMonitor: { steps: ['请先选择配电房', '恒润食品配电房', '低压室'] },
  ElectricBreak: ['SwitchRoomMonitor', /^1P1 /, '状态', 'GEN_STATE'],
  AssetStatusDetail: ['SmartElectric', /探测器$/],
  ModelEntity: ['ModelNode', '详细信息'],
  ModelEntityTopTab: ['Search', [0, '1号变压器'], '1号变压器'],

  // Flaws, repairs and patrols
  Flaw: ['FlawList', /^QX\d/],
  RepairTask: ['Repair', /^BX\d/],
  RankingList: ['FlawStatistics', '更多'],
  PatrolOptimizeReport: { steps: ['上个月'] },
  PatrolTask: ['PatrolTaskList', /^XS\d/],
  DynamicReport: ['PatrolTask', '巡视记录', '10kV进线柜', '接头温度'],
  SafeProductionFlaw: ['SafeProductionFlawList', /^AQQX\d/],
  SafeProductionPatrol: ['SafeProductionPatrolList', /^AQXS\d+031$/],
  '(safe-production)/SafeProductionReport': ['SafeProductionPatrol', '巡视线路', '序号：1'],
  SafeProductionStandardFlaw: ['SafeProductionStandardFlawList', /^SCQX\d/],
  SafeProductionStandardPatrol: ['SafeProductionStandardPatrolList', /^SCXS\d+031$/],
  '(safe-production-standard)/SafeProductionReport': ['SafeProductionStandardPatrol', '巡视线路', '序号：1'],

  // Work tickets
  TransformSubstationFirst: ['WorkDemandList', '全部', '许可', /^BDYZ\d/],
  TransformSubstationSecond: ['WorkDemandList', '变电二种', '全部', '终结', /^BDEZ\d/],
  CircuitFirst: ['WorkDemandList', '线路一种', '全部', '终结', /^XLYZ\d/],
  CircuitSecond: ['WorkDemandList', '线路二种', '全部', '终结', /^XLEZ\d/],
  WorkDemandPeriodEdit: ['WorkDemandList', '全部', '终结', /^BDYZ\d/, '终结', '新增'],

  // Standard work tickets
  PhotovoltaicSubstationFirst: ['WorkDemandListStandard', '全部', '许可', /^GFYZ\d/],
  PhotovoltaicWorkDemandPeriodEdit: ['WorkDemandListStandard', '全部', '终结', /^GFYZ\d/, '新增'],
  TransformSubstationFirstStandard: ['WorkDemandListStandard', '变电一种', '全部', '许可', /^YZ\d/],
  TransformSubstationSecondStandard: ['WorkDemandListStandard', '变电二种', '全部', '终结', /^EZ\d/],
  WorkDemandPeriodEditSafeProductionStandard: ['WorkDemandListStandard', '变电一种', '全部', '终结', /^YZ\d/, '新增'],
  SafeProductionFirstKindTask: ['SafeProductionFirstKindTaskList', '全部', '终结', /^PDYZ\d/],
  SafeProductionFirstKindTaskWorkPeriod: ['SafeProductionFirstKindTask', '终结', '新增'],
  SafeProductionSecondKindTask: ['SafeProductionSecondKindTaskList', '全部', '终结', /^PDEZ\d/],
  SafeProductionSecondKindTaskWorkPeriod: ['SafeProductionSecondKindTask', '终结', '新增'],

  // Switching, hot work, outages and trips
  OperationDemand: ['OperationDemandList', '全部', '终结', /^CZP\d/],
  FlameFirst: ['WorkDemandList', '一级动火', '许可'],
  FlameSecond: ['WorkDemandList', '二级动火', '签发'],
  ElectricPowerRepair: ['WorkDemandList', '电力事故抢修', '全部', '终结', /^YJQX\d/],
  SendWorker: ['WorkDemandList', '派工单', '全部', '终结', /^PGD\d/],
  PowerStartStopDetail: ['PowerStartStopList', '送电执行'],
  Trip: ['TripList', '上个月', /^\d{4}-\d\d-\d\d /],

  // Standard operation tickets
  BackBrakePhotovoltaic: ['OperationDemandListStandard', '审核人 陈志远'],
  BackBrakeNew: ['OperationDemandListStandard', '倒闸(变电)', /全部出线/],
  BackBrakeNetwork: ['OperationDemandListStandard', '倒闸(配网)', /^PWDZ\d/],
  BackBrake: ['OperationDemandListStandard', '倒闸', /^DZ\d/],
  SafetyPrecaution: ['OperationDemandListStandard', '安全措施', '终结'],

  // Test reports and the work log
  TransformerTestReport: ['TestReport', /号变压器预防性试验$/],
  DielectricOilTestReport: ['TestReport', /号变压器绝缘油介电强度试验$/],
  VacuoBreakerTestReport: ['TestReport', /断路器预防性试验$/],
  ArresterTestReport: ['TestReport', /柜避雷器预防性试验$/],
  RelayProtection: ['TestReport', /柜继电保护校验$/],
  TestReportDetail: ['TestReportList', /^BG\d/],
  TestSubReport: ['TestReportDetail', '变压器试验'],
  TestReportVerify: ['TestReportList', '审核中', '更多操作', '审核'],
  WorkLogContent: ['WorkLogList', '陈志远'],

  // Factories and buildings
  '(energy-consumption)/BalanceBigChart': ['Balance', '查看大图'],
  EquipmentRecordDetail: ['EquipmentRecord', '点击查看'],
  EquipmentStartAndStopExceptionDetail: ['EquipmentStartAndStopException', '未处理'],
  Product: { mayBeEmpty: 'at first' },
  Production: { mayBeEmpty: 'at first' },
  PickElement: ['Product', '请选择产品/用能单元'],
  '(architecture)/BalanceBigChart': ['Architecture.Balance', '查看大图'],
  ArchitectureEquipmentRecordDetail: ['Architecture.EquipmentRecord', '点击查看'],
  EnergyUsageEvaluation: { steps: [[0, '20000'], [1, '1800000'], '对标评估'] },

  // Energy state and its reports
  LoadAnalysis: ['EnergyState', '负荷'],
  ElectricityDailyList: ['EnergyState', '功率因数'],
  ElectricBillAnalysis: ['EnergyState', '电费核算'],
  ElectricBillDailyList: ['EnergyState', '今日电度电费构成'],
  ElectricSegmentAnalysis: ['EnergyState', '本月电度电费构成', '昨天'],
  DeviceElecReport: { params: { mode: 'monthly' }, steps: ['上个月', /有限公司$/, '低压室', '关闭'] },
  ElecOptimizeReport: { steps: ['上个月', '上个月'] },

  // PV stations
  'StationTab/StationHome': ['StationList', '恒润食品光伏电站'],
  'StationTab/StationChart': ['StationTab/StationHome', '图表'],
  'StationTab/StationDevice': ['StationTab/StationHome', '设备'],
  'StationTab/StationProfit': ['StationTab/StationHome', '收益'],
  PVFlawDetail: ['PVFlaw', /^GFQX\d/],
  PVPatrolDetail: ['PVPatrol', /^PVXS\d+031$/],
  PVPatrolReport: ['PVPatrolDetail', '巡视线路', '序号：1'],
  DNPVPatrolDetail: ['DNPVPatrol', /^DZXS\d/],
  DNRepairDetail: ['DNRepair', /^GFBX\d/],

  // Electricity selling: records, contracts and requests. KH0199 is the customer for whom a delay waits.
  CompanyAuth: { user: 'KH0199' },
  ComRecordUserConfirm: { user: 'KH0199', from: 'ComRecordUserConfirmList', steps: ['备案延期确认'] },
  ComRecordDetail: { params: { uuid: 'record-120006' } },
  ComRecordApply: ['ComRecordPreview', '未备案', '备案'],
  ComContractSign: ['ComRecordDetail', '合同', '签约'],
  ComContractModifyApply: ['ComRecordDetail', '合同', '申请修改'],
  ComContract: ['ComContractManagement', /^SDHT\d/],
  ComContractModify: ['ComContractModifyList', /^SDHT\d/],
  ComRecordDelay: ['ComRecordDelayList', '待审核'],
  ComRecordTransfer: ['ComRecordTransferList', '待审核'],
  ComQuote: ['ComQuoteList', '待审核'],

  // Electricity selling: figures
  SDOrgSelect: ['DeclareElec', /^苏州恒润/],
  DeviationElecList: { steps: ['上个月'] },
  SDCustomerService: { user: 'democustomer' },

  // Prepaid meters
  AccountDetail: ['AccountList', '明细'],
  Charge: ['AccountList', '余额(元)'],
  ChargeResult: { from: 'Charge', steps: [[0, '60000'], '立即充值'], says: /失败/ }, // More than the service takes, so no payment app is asked.
  PrepayElecDailyList: ['Prepay', /电表$/, '上个月'],
  PrepayWaterDailyList: ['Prepay', /水表$/, '上个月'],
  UnbindMeterRelation: ['MeterManager', /电表$/],
  BindMeterRelation: ['MeterManager', '未关联', /表$/],
};

// prettier-ignore
export const newWays: Ways = {
  // What all features share
  CommonWebpage: ['PrivacyAndPermissions', '隐私政策指引'],
  CommonGallery: { from: 'clean/index', steps: [/^待验收 /, /^QXGD\d/, '查看附件'], wordless: true },
  MapNavigation: { wordless: true },
  PickList: ['DNPVPatrol', '全部'],

  // Distribution
  'alarm/[id]/index': ['alarm/index', '告警内容：'],
  'hazards/[type]/index': ['hazards/index', '回路过载'],
  'hazards/detail/index': ['hazards/[type]/index', '处理'],
  'transformer-monitor/[id]/index': ['transformer-monitor/index', '1号变压器'],
  'device-connectivity/[id]/index': ['device-connectivity/index', /集中器$/],
  // The tab of the diagrams is switched off for everybody, and nothing else leads to one.
  'pdom/wiring/index': { leadsTo: 'pdom/monitor/index' },
  'pdom/wiring/[id]/index': { params: { id: '11000104' } },

  // PV stations
  'pv/dashboard/station': ['pv/dashboard/index', '光伏电站(个)', '恒润食品光伏电站'],
  DNStationDevice: ['DNMonitorList', '恒润食品光伏电站'],
  DNStationDeviceDetail: ['DNStationDevice', '1号逆变器'],
  PVFlawDetail: ['PVFlaw', /^GFQX\d/],
  DNPVPatrolDetail: ['DNPVPatrol', /^DZXS\d/],
  DNRepairDetail: ['DNRepair', /^GFBX\d/],

  // PV work orders
  'clean/[id]/index': ['clean/index', '苏州职业技术学院光伏电站'],
  'clean/[id]/handle': ['clean/[id]/index', '处理'],
  'clean/[id]/verify': ['clean/index', /^待验收 /, /^QXGD\d/, '通过'],
  'pv-flaw/[id]/index': ['pv-flaw/index', /^XQGD\d/],
  'pv-flaw/[id]/handle': ['pv-flaw/[id]/index', '处理'],
  'pv-flaw/[id]/verify': ['pv-flaw/index', /^待验收 /, /^XQGD\d/, '通过'],
  'pv-patrol/[id]/index': ['pv-patrol/index', /^XSGD\d{8}031$/],
  'pv-patrol/[id]/patrol': ['pv-patrol/[id]/index', '处理'],
  'pv-patrol/[id]/handle': ['pv-patrol/index', /^XSGD\d{8}016$/, '处理', '下一步'], // It was sent back, so all its items are done.
  'pv-patrol/[id]/verify': ['pv-patrol/index', /^待验收 /, /^XSGD\d+022$/, '通过'],
  'pv-repair/[id]/index': ['pv-repair/index', /^GFBX\d/],
  'pv-repair/[id]/handle': ['pv-repair/[id]/index', '处理'],
  'pv-repair/[id]/archive': ['pv-repair/index', /^待验收 /, '恒润食品光伏电站', '验收'],

  // PV income and settlement
  'settle-income/index': { user: 'demoincome' },
  'pv-statement/income-rank': { params: { year: '2024', month: '5' } },
  'income-statement/[id]/index': ['income-statement/index', '苏州东吴新材料有限公司'],
  'settlement/(profile)/index': { user: 'demoincome' },
  'settlement/detail': ['settle-income/principals', '光伏', '收益'],
};

// prettier-ignore
export const outerWays: Ways = {
  '+not-found': { says: /没有该页面/ },
  '(app)/index': { user: 'demo', leadsTo: '(tabs)/index' },
  '(agreement)/CommonWebpage': ['agreement/sign-in', /^《?隐私政策指引》?$/],
  '(auth)/CommonWebpage': ['(auth)/sign-in', /^《?隐私政策指引》?$/],
  step0: ['(auth)/sign-in', '忘记密码?'],
  step1: ['step0', [0, '13800000384'], '下一步'],
  step2: ['step1', [0, '123456'], '下一步'],
};
