import { keyOf, textOf } from '~/core/ticket/model/names';
import { person } from '~/core/ticket/model/rows';
import type { RowTable } from '~/core/ticket/model/RowTable';
import { periodsBy } from '~/services/safe-production/kinds/tables';

/** Where a table's rows are kept, and how they are spelled there. */
type Service = Omit<RowTable, 'groups'>;

/** The rows of the substation service are deleted by `uuids`, those of the others by `uuid`. */
const idKeyOf = ({ keys }: Service) => (keys === 'camel' ? 'uuid' : undefined);

const LIVE_PARTS = '工作地点保留带电部分或注意事项';

/** The issuer's notes, which can't be changed on the phone, and the permitter's supplements: two views of the same rows. */
export function notesOf(service: Service = { of: 'Zysx' }): Record<'notes' | 'supplements', RowTable> {
  const supplement = keyOf(service, 'bc_zysx');
  const owner = keyOf(service, 'base_uuid');
  const view = { ...service, looks: 'notes', mustBeFresh: true } as const;
  return {
    notes: {
      ...view,
      groups: [{ title: `${LIVE_PARTS}：`, columns: [[LIVE_PARTS, 'zysx', 1]], blank: () => '其他注意事项在这里不能进行编辑' }],
    },
    supplements: {
      ...view,
      groups: [
        {
          title: `补充${LIVE_PARTS}：`,
          columns: [[`补充${LIVE_PARTS}`, supplement, 1]],
          blank: position => `请对上面第${position}条注意事项进行补充`,
          inputs: [
            { label: LIVE_PARTS, field: 'zysx', multiline: true, readOnly: true },
            { label: `补充${LIVE_PARTS}`, field: supplement, multiline: true, placeholder: '请输入' },
          ],
        },
      ],
      dialog: {
        rules: [[supplement, '请输入补充注意事项']],
        body: (row, ticket) => ({ [owner]: ticket, uuid: '', zysx: null, ...row, [owner]: row[owner] || ticket }),
      },
      remove: {
        question: row => ({ title: '删除安全事项', message: `确定删除：${textOf(row[supplement])}`, yes: '确定', style: 'destructive' }),
        key: idKeyOf(service),
        rest: row => (row.zysx ? { ...row, [supplement]: '' } : undefined),
      },
    },
  };
}

/** The days of a ticket's work, which are edited on the screen `route`. */
export function periodsOf({ route, service, wordless }: { route: string; service: Service; wordless?: boolean }): RowTable {
  const { remove, ...periods } = periodsBy({
    route,
    key: snakeKey => keyOf(service, snakeKey),
    personOf: (stem, label) => person(keyOf(service, stem), label, { anyUnit: true, absent: 'omit' }),
  });
  return { ...service, ...periods, hidesAdd: true, remove: { ...remove, key: idKeyOf(service), wordless } };
}
