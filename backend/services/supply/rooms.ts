/*
 * Reports the energy that each metered bay of a switch room used in a day or a month, split by
 * tariff period, and lists the rooms to choose from. Both reports first look up the room within
 * the caller's organisation, then turn the request into a span of time, and share `reportOf` for
 * the rows.
 */
import { round, sum } from 'es-toolkit';

import { refuse, type Call } from '../../answer';
import { rest } from '../../rest';
import { behind, usageOf } from '../../world/energy';
import { POWER } from '../../world/energyKinds';
import { childrenOf, deviceUnder, equipmentOf, type Equipment } from '../../world/equipment';
import { orgs } from '../../world/organisations';
import type { Span } from '../../world/periods';
import { asFarAsRead, settleDayOf } from '../../world/supply';
import { askedDay, askedMonth } from './asked';

/**
 * With this `type` a month starts on the settlement day of the room's organisation; with another
 * it starts on the 1st.
 */
const BILLING_MONTH = '2';

const isRoom = ({ className }: Equipment) => className === 'SwitchRoom';

/**
 * A device that exists but isn't a switch room gets the same refusal as an unknown one.
 */
function askedRoom({ user, number }: Call) {
  const room = deviceUnder(user.orgNo, number('pdfid'));
  return room && isRoom(room) ? room : refuse('配电房不存在或无权查看');
}

/** No rows for a time of which no meter knows. */
function reportOf(room: Equipment, asked: Span) {
  // The span is cut to what has been read, so one that lies wholly beyond the readings ends up
  // empty and gives no rows.
  const span = asFarAsRead(asked);
  // Meters name the device they watch; a bay without a meter is left out, and `xh` numbers the
  // remaining ones from 1 without gaps.
  const metered = new Set(equipmentOf(room.orgNo, 'COMMMETER').map(({ watches }) => watches));
  const bays = span.from < span.to ? childrenOf(room.id).filter(({ id }) => metered.has(id)) : [];
  const deviceeleinfos = bays.map((bay, at) => {
    // Rounding comes before the sum so that the total agrees with the figures shown: 1.004 and
    // 1.004 give 1 + 1 = 2, not 2.01. The second rounding clears the remains of floating-point
    // addition.
    const energies = usageOf(behind(bay), POWER, span).byTariff.map(energy => round(energy, 2));
    const [ele1, ele2, ele3, ele4] = energies;
    return { devid: bay.id, xh: at + 1, devname: bay.name, ele1, ele2, ele3, ele4, eletotal: round(sum(energies), 2) };
  });
  return { deviceeleinfos };
}

export default () =>
  rest.on('rest-service/newenergy/energyexfunction', {
    listFactoryStationAndSwitchRoomTree: ({ user }) => ({
      devices: equipmentOf(user.orgNo, 'FactoryStation').map(station => ({
        id: station.id,
        name: orgs.get(station.orgNo)?.orgName,
        children: childrenOf(station.id)
          .filter(isRoom)
          .map(({ id, name }) => ({ id, name })),
      })),
    }),
    eledayanalysis: call => reportOf(askedRoom(call), askedDay(call, 'day')),
    elemonthanalysis(call) {
      // The room is needed before the month, as its organisation decides the settlement day.
      const room = askedRoom(call);
      return reportOf(room, askedMonth(call, 'month', call.args.type === BILLING_MONTH ? settleDayOf(room.orgNo) : 1));
    },
  });
