import { isRecord } from '~/core/tools/isRecord';

/** The micro-API gateway wraps every reply in one envelope; `type` says what `data` holds beside the message. */
export const MicroApiStandardDataType = {
  entity: 'EntityData',
  list: 'ListData',
  page_list: 'PageListData',
  simple: 'SimpleData',
  error: 'ErrorData',
} as const;

export interface MicroApiStandardData {
  /** 200 is success. */
  code: number;
  type: (typeof MicroApiStandardDataType)[keyof typeof MicroApiStandardDataType];
  data: { message: string; [field: string]: unknown };
}

/** Gateway contexts whose replies the older client unwraps without being asked. */
export const MicroApiStandardContextPath = ['security-microservice-business'];

type Fields = Record<string, unknown>;

const payloads: Record<MicroApiStandardData['type'], (data: Fields) => boolean> = {
  EntityData: data => 'entity' in data,
  ListData: data => Array.isArray(data.list),
  PageListData: data =>
    Array.isArray(data.list) &&
    ['recordCount', 'totalCount', 'pageNo', 'pageSize', 'totalPage'].every(name => typeof data[name] === 'number'),
  SimpleData: () => true,
  ErrorData: () => true,
};

export function isMicroApiStandardData(value: unknown): value is MicroApiStandardData {
  if (!isRecord(value) || typeof value.code !== 'number') return false;
  const { type, data } = value;
  if (!isRecord(data) || typeof data.message !== 'string') return false;
  return typeof type === 'string' && Object.hasOwn(payloads, type) && payloads[type as keyof typeof payloads](data);
}

/** What the gateway says against the request, whether or not the envelope is complete. It may refuse without a word. */
export function refusalIn(body: unknown): { code: number; message: string } | undefined {
  if (!isRecord(body) || typeof body.code !== 'number' || body.code === 200) return undefined;
  const message = isRecord(body.data) ? body.data.message : undefined;
  return { code: body.code, message: typeof message === 'string' ? message : '' };
}
