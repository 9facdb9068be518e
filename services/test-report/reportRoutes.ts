import byq from './img/byq.png';
import jdbh from './img/jdbh.png';
import jyy from './img/jyy.png';
import yhxblq from './img/yhxblq.png';
import zkdlq from './img/zkdlq.png';

/** The screen of each type of report, in the order in which a new one is offered. */
export const reportRoutes = [
  { trialType: 'PowerTransformer', route: 'TransformerTestReport', caption: '变压器试验', picture: byq },
  { trialType: 'InsulatingOil', route: 'DielectricOilTestReport', caption: '绝缘油介电强度试验', picture: jyy },
  { trialType: 'Breaker', route: 'VacuoBreakerTestReport', caption: '真空断路器试验', picture: zkdlq },
  { trialType: 'Arrester', route: 'ArresterTestReport', caption: '氧化锌避雷器预防性试验', picture: yhxblq },
  { trialType: 'ProtectionDevice', route: 'RelayProtection', caption: '继电保护校验试验', picture: jdbh },
];
