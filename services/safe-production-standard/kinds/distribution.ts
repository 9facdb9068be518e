import { textOf } from '~/core/ticket/model/names';
import { kept, result, section, user } from '~/core/ticket/model/rows';
import type { RowTable } from '~/core/ticket/model/RowTable';
import type { CardTexts, TicketKind, TicketRecord, TicketStep } from '~/core/ticket/model/TicketKind';
import { periodsBy } from '~/services/safe-production/kinds/tables';

// What both kinds of distribution ticket have in common.

const pathOf = (word: string) => `/pdm-microservice-business/pdm/${word}`;

export const ofDistributionService = (word: string) =>
  ({
    path: pathOf(word),
    infix: '',
    statusPrefix: `pdm_${word}_`,
    manner: 'tolerant',
    keys: 'camel',
    listedWith: {},
    listsAll: true,
    mayLackList: true,
  }) satisfies Partial<TicketKind>;

/** Of a ticket whose step names nobody, the card has the work leader. */
export const cardWith =
  (start: string, end: string) =>
  (record: TicketRecord, step?: TicketStep): CardTexts => ({
    lines: [step?.named ? `${step.title}人: ${textOf(record[`${step.named}Name`])}` : `工作负责人: ${textOf(record.gzfzrName)}`],
    footer: `工作时间: ${[start, end]
      .map(field => textOf(record[field]))
      .filter(Boolean)
      .join(' - ')}`,
  });

/** The second kind's pictures lie with those of the first. */
export const attachments = kept(`${pathOf('pdyzgzp')}/attachment`, { pick: { mediaType: 'image', multiple: true } });

export const verdict = <Name extends string>(name: Name) => result(name, '审查结果', { yes: '通过', no: '不通过', bare: true });

/** A step wants its verdict, and the person who gets the ticket next; the kinds differ in the keys of two of them. */
export const rulesWith = <Leader extends string, Finisher extends string>(leader: Leader, finisher: Finisher) =>
  ({
    qf: [['qfResult', '签发审查结果必填'], leader],
    qz: [
      ['qzResult', '签字审查结果必填'],
      ['tjxkrName', '提交许可人必填'],
    ],
    xk: [['xkResult', '许可审查结果必填'], finisher],
  }) as const;

export const briefing = section('现场交底，工作班成员确认工作负责人布置的工作任务、人员分工、安全措施和注意事项并签名');

export const SITE_IS_CLEAR = '工作班人员已全部撤离现场，材料工具已清理完毕，杆塔、设备上已无遗留物';

/** `key` spells a field of a period. */
export function distributionPeriods(route: string, key: (snakeKey: string) => string, service: Omit<RowTable, 'groups'>): RowTable {
  const { groups, editor, remove } = periodsBy({ route, key, personOf: (stem, label) => user(key(`${stem}_name`), label), endFirst: true });
  return {
    ...service,
    groups,
    hidesAdd: true,
    retriesEmpty: true,
    editor: { ...editor, blankId: {} },
    remove: { ...remove, key: 'uuid', wordless: true },
    manner: 'envelope',
  };
}
