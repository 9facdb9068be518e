import type { Call, Handler } from '../../answer';
import { rest } from '../../rest';
import { withStatus } from '../../withStatus';

/** Methods of the selling service by their names. What one gives is the `result`; a refusal is told by `status` and `message`. */
export function serveSelling(methods: Record<string, Handler>): void {
  for (const [name, handler] of Object.entries(methods)) rest.post(`rest-service/QVZ/epowerSale/${name}`, withStatus(handler));
}

/** The rows that `start` and `limit` ask for; all of them for a limit of -1. */
export function pageAsked<Row>({ number }: Call, rows: readonly Row[]): Row[] {
  const [start, limit] = [Math.max(number('start', 0), 0), number('limit', -1)];
  return rows.slice(start, limit < 0 ? undefined : start + limit);
}
