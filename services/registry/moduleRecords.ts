import { ArchitectureModule, ArchitectureServiceModuleList } from './records/architecture';
import * as ops from './records/distributionOps';
import { ElectricitySellingModule, ElectricitySellingServiceModuleList } from './records/electricitySelling';
import { EnergyConsumptionModule, EnergyConsumptionServiceModuleList } from './records/energyConsumption';
import * as safe from './records/safeProduction';
import * as small from './records/smallGroups';
import type { AnyModule } from './serviceModule';

/** In this order cards and tiles show, and the first services are everybody's own until they choose. */
export const moduleRecords: readonly AnyModule[] = [
  ops.DistributionOpsModule,
  EnergyConsumptionModule,
  ArchitectureModule,
  small.PVModule,
  ElectricitySellingModule,
  small.IndustrialParkModule,
  small.SmartElectricModule,
  safe.SafeProductionModule,
  safe.SafeProductionStandardModule,
  small.IoTModule,

  ops.OneClickRepairModule,
  ops.CheckInModule,
  ops.PatrolModule,
  ops.RepairModule,
  ops.FlawModule,
  ops.EnergyStateModule,
  ops.DeviceMonitorModule,
  ops.AlarmHistoryService,
  ops.MeasureStateModule,
  ops.WiringModule,
  ops.CameraMonitorService,
  ops.MeterReadService,
  ops.DeviceBreakdownMonitorModule,
  ops.LoadAnalysisModule,
  ops.SwitchRoomMonitorModule,
  ops.HDDeviceMonitorModule,
  ops.ElecOptimizeReportModule,
  ops.PatrolOptimizeReportModule,
  ops.PatrolStatisticsModule,
  ops.RepairStatisticsModule,
  ops.FlawStatisticsModule,
  ops.DailyDeviceElecReportService,
  ops.MonthlyDeviceElecReportService,
  ops.TestReportModule,
  ops.TestReport2Module,
  ops.DeviceStandingBookServiceModule,
  ops.DcuManagerService,
  ops.MeterManagerService,
  ops.MeterArchiveService,
  ops.FireAssetManageModule,
  small.PowerSwitchModule,
  small.AccountModule,
  small.CostManageModule,
  small.AnalysisReportModule,
  ...EnergyConsumptionServiceModuleList,
  ...ArchitectureServiceModuleList,
  ...safe.SafeProductionServiceModuleList,
  ...safe.SafeProductionStandardServiceModuleList,
  ...ElectricitySellingServiceModuleList,
  ops.TestPeriodModule,
  ops.PowerStartStopModule,
];
