import type { Handler } from '../../answer';
import { rest } from '../../rest';
import { withStatus } from '../../withStatus';

/** Methods of the selling service by their names. What one gives is the `result`; a refusal is told by `status` and `message`. */
export function serveSelling(methods: Record<string, Handler>): void {
  for (const [name, handler] of Object.entries(methods)) rest.post(`rest-service/QVZ/epowerSale/${name}`, withStatus(handler));
}
