import { refusingBy, type Handler } from './answer';

/** For the methods that answer `{ status, message, result }`: what the handler gives is the result, and a refusal has another status. */
export const withStatus = (
  handler: Handler,
  { done = 0, refused = 1 }: { done?: string | number; refused?: string | number } = {},
): Handler =>
  refusingBy(
    message => ({ status: refused, message }),
    async call => ({ status: done, message: '', result: await handler(call) }),
  );
