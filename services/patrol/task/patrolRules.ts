import type { Rule } from '~/core/workflow/rules';

import type { PatrolLine } from '../lines';
import { cabinetsOf, TourTaskStatus } from '../records';
import { progressOf } from '../route/reachPoint';
import type { PatrolValues } from './patrolValues';

const { EXECUTE, APPROE, ARCHIVE } = TourTaskStatus;

type Required = [step: string, field: Rule<PatrolValues>['field'], message: string, on?: 'send'];

const afterPatrol: Required[] = [
  [APPROE, 'shjl', '审核结论必填'],
  [APPROE, 'shMemo', '审核意见必填'],
  [APPROE, 'gdr', '归档人必填'],
  [ARCHIVE, 'gdjl', '归档结论必填'],
  [ARCHIVE, 'gdMemo', '归档意见必填'],
];

const ofRoutes: Required[] = [
  [EXECUTE, 'qrr', '确认人必填'],
  [EXECUTE, 'qrTime', '确认时间必填'],
  [EXECUTE, 'tourContent', '巡视内容必填'],
  [EXECUTE, 'fjQrr', '确认人签名必填'],
  [EXECUTE, 'xsr', '巡视人必填', 'send'],
  [EXECUTE, 'xsrTelephone', '巡视人电话必填', 'send'],
  [EXECUTE, 'qrrTelephone', '确认人电话必填', 'send'],
  [EXECUTE, 'shr', '审核人必填', 'send'],
];

const ofCheckItems: Required[] = [
  [EXECUTE, 'qrr', '确认人必填'],
  [EXECUTE, 'tourContent', '巡视内容必填'],
  [EXECUTE, 'fjQrr', '必须完成确认签名'],
  [EXECUTE, 'xsr', '巡视人必填'],
  [EXECUTE, 'shr', '审核人必填'],
  [EXECUTE, 'startTime', '实际开始时间必填'],
  [EXECUTE, 'endTime', '实际结束时间必填'],
];

/** Of the lines whose tasks are reviewed and archived. */
export const rulesOf = ({ findings, checksSaves }: PatrolLine): Rule<PatrolValues>[] =>
  [...(findings === 'checkItems' ? ofCheckItems : ofRoutes), ...afterPatrol].map(([step, field, message, on]) => ({
    step,
    field,
    message,
    on: checksSaves ? on : 'send',
  }));

/** Why the user can't write the task as it stands, where no single field is to blame. */
export function refusalOf({ findings }: PatrolLine, task: PatrolValues, intent?: string, userNo?: string) {
  const { zt, shrId, gdrId, xslxlist, curXslxIndex } = task;
  // Later on no point can be visited, so a task that never had a progress must not be held up there.
  const countsPoints = typeof findings === 'object' && findings.isStrict && (zt === EXECUTE || curXslxIndex != null);
  if (intent === 'send' && countsPoints && progressOf(task) < (xslxlist?.length ?? 0)) return '未完成全部巡视，不能发送';
  if (zt === APPROE && userNo !== shrId) return '当前账号不是审核人';
  if (zt === ARCHIVE && userNo !== gdrId) return '当前账号不是归档人';
  return undefined;
}

const READING = /^-?(0|[1-9]\d*)(\.\d+)?$/;
const TEMPERATURE = /^[+-]?(0|[1-9]\d*)(\.\d+)?$/;
const NO_NUMBER = '不是有效数字';

const breaks = (form: RegExp, value: unknown) => typeof value === 'string' && value !== '' && !form.test(value);

/** The faults of a distribution task, by their fields. A save needs no more than a sound temperature. */
export function validateDistributionTask({ temp, fjQrr, reportList }: PatrolValues, { intent }: { intent?: string }) {
  const messages: Record<string, string> = {};
  if (breaks(TEMPERATURE, temp)) messages.temp = NO_NUMBER;
  if (intent !== 'send') return messages;

  if (!fjQrr) messages.fjQrr = '巡视确认签字必签';
  reportList?.forEach((report, reportAt) => {
    for (const { cabinet, path } of cabinetsOf(report)) {
      cabinet.subAssetList?.forEach(({ subassetName, subassetDataList }, partAt) =>
        subassetDataList?.forEach(({ name, value }, at) => {
          if (!breaks(READING, value)) return;
          const place = [report.devName, cabinet.assetName, subassetName, name].join('-');
          messages[`reportList.${reportAt}.${path}.subAssetList.${partAt}.subassetDataList.${at}.value`] = `${place} ${NO_NUMBER}`;
        }),
      );
    }
  });
  return messages;
}
