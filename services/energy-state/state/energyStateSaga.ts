import { takeEvery } from 'typed-redux-saga';

import { currentLogin } from '~/core/login/loginToken';
import type { AppDispatch } from '~/core/store/AppStore';
import { putThunk } from '~/core/store/tasks';

import { loadOrgEnergyState, rangeRequested, stored } from './actions';
import { legacyOrgPowerUse } from './energySlice';
import { loadLatestLoad, loadPeriod, loadSettleDays } from './loads';
import { isRange, needsSettleDay, type EnergyStateRange } from './periodDates';
import type { SettleDays } from './records';

/** The loads of one sign-in. Whoever asks for what is being loaded joins that load. */
function createSchedule(dispatch: AppDispatch) {
  const login = currentLogin();
  const isCurrent = () => login === currentLogin();
  const running = new Map<string, Promise<void>>();
  let settleDays: SettleDays | undefined;

  function once(key: string, work: () => Promise<void>) {
    const load = running.get(key) ?? work().finally(() => running.delete(key));
    running.set(key, load);
    return load;
  }

  /** The 1st while the days can't be had; the next period asks for them again. */
  async function getMonthInitial(orgNo: string) {
    const load = async () => void (settleDays = await dispatch(loadSettleDays()));
    if (!settleDays) await once('settleDays', load).catch(() => {});
    return settleDays?.[orgNo] ?? 1;
  }

  const period = (orgNo: string, range: EnergyStateRange) =>
    once(`${orgNo}_${range}`, async () => {
      if (!isRange(range)) return;
      const settleDay = needsSettleDay(range) ? await getMonthInitial(orgNo) : 1;
      if (isCurrent()) await dispatch(loadPeriod(orgNo, range, settleDay));
    });

  /** Keeps why a period has failed, where no notice has told of the older service. The latest load's failure ends the wait; the rest goes on. */
  const overview = (orgNo: string) =>
    once(`overview ${orgNo}`, async () => {
      dispatch(stored.pending(orgNo, true));
      const error = await Promise.all([
        dispatch(legacyOrgPowerUse(orgNo)),
        Promise.allSettled([period(orgNo, 'today'), period(orgNo, 'thisMonth')]),
        dispatch(loadLatestLoad(orgNo)),
      ]).then(
        ([older, periods]) => (older.success ? periods.find(end => end.status === 'rejected')?.reason : undefined) as unknown,
        () => undefined,
      );
      if (!isCurrent()) return;
      dispatch(stored.error(orgNo, error));
      dispatch(stored.pending(orgNo, false));
    });

  return { isCurrent, period, overview };
}

export function* energyStateSaga() {
  const dispatch = yield* putThunk((own: AppDispatch) => own);
  let schedule = createSchedule(dispatch);
  const current = () => (schedule = schedule.isCurrent() ? schedule : createSchedule(dispatch));

  yield* takeEvery(loadOrgEnergyState, ({ meta }) => void current().overview(meta.orgNo));
  yield* takeEvery(rangeRequested, async ({ meta: { orgNo, range, cb } }) => {
    const [outcome] = await Promise.allSettled([current().period(orgNo, range)]);
    cb?.(outcome);
  });
}
