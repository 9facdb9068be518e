import { useEffect } from 'react';

import { logPromise } from '~/core/tools/basics';

import { paymentNotes } from './recharge/paymentNotes';

async function look() {
  const notes = await paymentNotes.read();
  if (notes.length > 0) await (await import('./recharge/tellOfPayments')).tellOfPayments(notes);
}

/** Looks, at a start and at a sign-in, for payments whose result has not been shown. */
export function PaymentKeeper() {
  useEffect(() => void logPromise(look()), []);
  return null;
}
