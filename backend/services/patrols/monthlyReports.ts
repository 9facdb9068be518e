import { groupBy } from 'es-toolkit';

import { rest } from '../../rest';
import { withStatus } from '../../withStatus';
import { deviceUnder } from '../../world/equipment';
import { FINISHED, patrols, wholeTask } from '../../world/flows/patrols';
import type { Patrol } from '../../world/patrolRecords';
import type { PdfContent } from '../../world/pdf';
import { publish } from '../documents';

function reportOf(title: string, tasks: readonly Patrol[]): PdfContent {
  const [{ factoryName, address } = {}] = tasks;
  return {
    title,
    blocks: [
      {
        fields: [
          ['用电单位', factoryName],
          ['地址', address],
          ['巡视次数', tasks.length],
          ['其中临时巡视', tasks.filter(({ tourProperty }) => tourProperty === '5').length],
        ],
      },
      { heading: '一、巡视记录' },
      {
        columns: ['巡视编号', '巡视性质', '确认时间', '天气', '巡视人', '确认人'],
        widths: [3, 2, 4, 1.5, 1.5, 1.5],
        rows: tasks.map(task => [task.taskNo, task.tourPropertyName, task.qrTime, task.weather, task.xsrName, task.qrrName]),
      },
      { heading: '二、发现的问题及建议' },
      {
        columns: ['巡视编号', '巡视对象', '处理情况', '小结及建议'],
        widths: [3, 2.5, 3, 5],
        rows: tasks.flatMap(({ taskNo, reportList = [] }) =>
          reportList.map(part => [taskNo, part.devName, part.jlContent, part.xsxjContent]),
        ),
      },
    ],
  };
}

/** A report for each station that was patrolled in a month. */
export default () => {
  const flow = patrols.distribution;

  rest.post(
    'rest-service/QVZ/tour/queryTourTaskReportPdf',
    withStatus(({ c, user, text, paged }) => {
      const month = text('month');
      const isWanted = ({ qrTime, factoryId }: Patrol) => qrTime?.startsWith(month) && deviceUnder(text('subburo'), Number(factoryId));
      const done = flow.list(user).filter(({ record }) => record.status === FINISHED && isWanted(record));
      const byStation = Object.entries(groupBy(done, ({ record }) => record.factoryId ?? ''));
      return paged(byStation).map(([station, own]) => {
        const name = `${own[0]?.record.factoryName}${month.replace('-', '年')}月巡视报告`;
        const fileUrl = publish({ c }, () => reportOf(name, own.map(filed => wholeTask(flow, filed)).reverse()));
        return { uuid: `${station}-${month}`, name, fileUrl };
      });
    }),
  );
};
