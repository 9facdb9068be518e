import { z } from 'zod';

import { Id } from '~/core/api/replyParts';
import { createNotes } from '~/core/device/createNotes';

const PaymentNote = z.object({
  openedAt: z.number(),
  userNo: z.string().optional(),
  orderId: Id,
  accountName: z.string(),
  amount: z.number(),
});
/** A payment that was handed to its app, and of which its user has yet to be told. */
export type PaymentNote = z.infer<typeof PaymentNote>;

export const paymentNotes = createNotes('payment-out', PaymentNote);
