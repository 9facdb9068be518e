import { followLogin } from '~/core/login/loginToken';

/** By ticket, whether all that is under way ends well. */
const underWay = new Map<string, Promise<boolean>>();

/** The writes of a ticket's rows would undo each other: they go out one after the other, also those that an earlier visit has left. */
export function inTurn<Result>(ticket: string, write: (assertGoesOn: () => void) => Promise<Result>) {
  const before = underWay.get(ticket) ?? Promise.resolve(true);
  const assertGoesOn = followLogin();
  const turn = before.then(() => {
    assertGoesOn();
    return write(assertGoesOn);
  });
  const all = turn.then(
    () => before,
    () => false,
  );
  underWay.set(ticket, all);
  void all.then(() => underWay.get(ticket) === all && underWay.delete(ticket));
  return turn;
}

/** Waits for them. False if one has failed, which its user has been told. */
export const areRowsWritten = async (ticket: string) => underWay.get(ticket) ?? true;
