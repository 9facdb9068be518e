import { createTargetModule } from './createTargetModule';

export const { TargetChartScreen: Product } = createTargetModule({
  domain: 'productTarget',
  name: '单位产品',
  invokemethod: 'querygczbdwcp',
  elementType: 'product',
});

export const { TargetChartScreen: Production } = createTargetModule({
  domain: 'productionTarget',
  name: '万元产值',
  invokemethod: 'querygczbwycz',
  elementType: 'element',
  per: '万元',
});

export const { TargetChartScreen: PerCapita } = createTargetModule({
  domain: 'perCapitaTarget',
  name: '人均',
  invokemethod: 'querygczbrj',
  elementType: 'device',
  per: '每人',
  notApplicable: '设备对象非生活办公建筑，无人均能耗数据',
});

export const { TargetChartScreen: PerArea } = createTargetModule({
  domain: 'perAreaTarget',
  name: '单位面积',
  invokemethod: 'querygczbdwmj',
  elementType: 'device',
  per: '平米',
  notApplicable: '设备对象非生活办公建筑，无单位面积数据',
});
