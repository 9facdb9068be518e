import dayjs from 'dayjs';

import { whenConnected } from '~/core/device/connection';
import { tellWhenFree } from '~/core/form/tellWhenFree';
import { withinLogin } from '~/core/login/loginToken';
import { readKnownSession } from '~/core/session/sessionQuery';
import { delay } from '~/core/tools/basics';

import { paymentNotes, type PaymentNote } from './paymentNotes';
import { findResult } from './payThrough';

const LIFETIME = 7 * 24 * 3_600_000;

/** In milliseconds. By then the home is there, and the service has heard from the payment's app. */
const TO_ARRIVE = 2000;

async function show({ openedAt, accountName, amount, orderId }: PaymentNote, assertGoesOn: () => void) {
  await delay(TO_ARRIVE);
  await whenConnected();
  assertGoesOn();
  const { result, title, desc } = await findResult({ orderId, amount });
  assertGoesOn();
  const payment = `${dayjs(openedAt).format('MM-DD HH:mm')} ${accountName} ${amount}元`;
  return tellWhenFree(title, result === 'success' ? payment : `${payment}\n${desc}`);
}

const tell = (note: PaymentNote) =>
  withinLogin(async assertGoesOn => {
    let isRead;
    while (!isRead) isRead = await show(note, assertGoesOn);
    await paymentNotes.drop(note);
  });

async function tellOwn(notes: readonly PaymentNote[]) {
  const userNo = readKnownSession()?.userNo;
  for (const note of notes) {
    if (note.openedAt < Date.now() - LIFETIME) await paymentNotes.drop(note);
    // Those of others wait for whoever has paid.
    else if (note.userNo === userNo) await tell(note);
  }
}

let running: Promise<void> | undefined;

/** Where the login or the app has ended behind the payment's app: whoever has paid hears what became of it. */
export const tellOfPayments = (notes: readonly PaymentNote[]) => (running ??= tellOwn(notes).finally(() => (running = undefined)));
