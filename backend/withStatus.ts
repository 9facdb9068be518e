import { Refusal, type Handler } from './answer';

/** For the methods that answer `{ status, message, result }`: what the handler gives is the result, and a refusal has another status. */
export const withStatus =
  (handler: Handler, { done = 0, refused = 1 }: { done?: string | number; refused?: string | number } = {}): Handler =>
  async call => {
    try {
      return { status: done, message: '', result: await handler(call) };
    } catch (error) {
      if (error instanceof Refusal) return { status: refused, message: error.message };
      throw error;
    }
  };
