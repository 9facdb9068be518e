/*
 * Serves the device screens of a solar station: lists of inverters, meters and gateways, the state
 * of a combiner box, the weather, the measured tags and an inverter's plate. Every handler first
 * finds its station or device among those the user may see, then gathers the fields for it. The
 * `rest` routes answer with plain objects under short field names, while the `micro` routes wrap
 * theirs with `entity`, `list` or `page`.
 */
import { range } from 'es-toolkit';

import { refusingBy, type Call, type Handler } from '../../answer';
import { entity, list, micro, page } from '../../micro';
import { rest } from '../../rest';
import { formatTime, MINUTE } from '../../world/clock';
import { wayTo, type ClassName, type Equipment } from '../../world/equipment';
import { isOnline, isRunning, lostLinkAt } from '../../world/plant/links';
import { measuresOf } from '../../world/plant/measuresOf';
import { latestOf } from '../../world/readings';
import { connectionDateOf, inverterStateOf, partsOf, plateOf, wasActivated } from '../../world/solarStations';
import { askedDevice, askedEpower, askedStation, figureText, latestText } from './asked';

/** These lists refuse by a reply without records. */
const recordsOf = (className: ClassName, fieldsOf: (device: Equipment) => object): Handler =>
  refusingBy(
    message => ({ message }),
    call => {
      // Paging comes before the mapping, so the latest values are looked up only for the devices
      // on the asked page.
      const devices = call.paged(partsOf(askedEpower(call), className), 20);
      return { message: '', records: devices.map(device => ({ id: String(device.id), name: device.name, ...fieldsOf(device) })) };
    },
  );

/**
 * Figures are text with two decimals unless a third argument says otherwise. A tag without a
 * reading gives undefined, and its field then drops out of the JSON.
 */
const inverters = recordsOf('Inverter', inverter => ({
  status: inverterStateOf(inverter),
  curfdl: latestText(inverter, 'DAY_SupWh'),
  gl: latestText(inverter, 'GEN_Pt'),
  ljfdl: latestText(inverter, 'GEN_SupWh'),
  pl: latestText(inverter, 'GEN_F'),
  t: latestText(inverter, 'GEN_T', 1),
}));

const meters = recordsOf('COMMMETER', meter => ({
  status: isOnline(meter) ? '在线' : '离线',
  supwh: latestText(meter, 'GEN_SupWh'),
  pt: latestText(meter, 'GEN_Pt'),
  pft: latestText(meter, 'GEN_PFt'),
}));

function boxes(call: Call) {
  const all = partsOf(askedEpower(call), 'CombinerBox');
  // The lists run in parallel: the id at an index belongs to the name at the same index.
  return { hlxids: all.map(({ id }) => String(id)), hlxnames: all.map(({ name }) => name) };
}

function boxDetail(call: Call) {
  // With the class given, the id of some other kind of device is refused as if it did not exist.
  const box = askedDevice(call, 'hlxid', 'CombinerBox');
  // `range` leaves out its end, hence the + 1: a box with 3 strings gives r1_I, r2_I and r3_I from
  // the tags R1_I to R3_I. A box without strings gives none.
  const currents = range(1, (box.strings ?? 0) + 1).map(string => [`r${string}_I`, latestText(box, `R${string}_I`)]);
  // `parseInt` reads just the leading digits, so a box's name has to begin with its number: a name
  // starting with 3 gives 屋顶3区. The link is tested before the running state, so a box that is cut
  // off shows 通讯中断 whether it runs or not.
  const detail = {
    wz: `屋顶${Number.parseInt(box.name, 10)}区`,
    zt: !isOnline(box) ? '通讯中断' : isRunning(box) ? '运行' : '停运',
    bus_U: latestText(box, 'BUS_U', 1),
    gen_T: latestText(box, 'GEN_T', 1),
    ...Object.fromEntries(currents),
  };
  return { detail };
}

/**
 * Clockwise from north in steps of 45 degrees. `weather` finds a name by its index, so the order
 * matters.
 */
const winds = ['北风', '东北风', '东风', '东南风', '南风', '西南风', '西风', '西北风'];

function weather(call: Call) {
  const [mast] = partsOf(askedEpower(call), 'WeatherStation');
  // The first weather station speaks for the whole site, and a site without one gets an empty
  // object.
  if (!mast) return {};
  const degrees = latestOf(mast, 'GEN_WD')?.[1] ?? 0;
  // Each wind covers the 45 degrees around its middle. 100 / 45 rounds to 2, which is 东风. 350 / 45
  // rounds to 8, and the remainder brings that back to 0, which is 北风.
  return {
    fzd: latestText(mast, 'GEN_RAD', 0),
    fs: latestText(mast, 'GEN_WS', 1),
    fx: winds[Math.round(degrees / 45) % winds.length],
    hjwd: latestText(mast, 'GEN_T', 1),
    sd: latestText(mast, 'GEN_HR', 0),
    qy: latestText(mast, 'GEN_AP', 0),
  };
}

/**
 * The status is '0' for a gateway never activated, '1' for one with a link and '2' for one that
 * has lost it.
 */
function gatewayRecord(collector: Equipment) {
  const { id, name } = collector;
  if (!wasActivated(collector)) return { id, name, onlineStatus: '0', lastReadTime: null };
  const lost = lostLinkAt(collector, Date.now());
  // A lost gateway was last read when its outage began. One with a link counts as read in the
  // current minute, so 10:15:42 is given as 10:15:00.
  return { id, name, onlineStatus: lost ? '2' : '1', lastReadTime: formatTime(lost?.from ?? Math.floor(Date.now() / MINUTE) * MINUTE) };
}

/** Signals and controls have no figure to show. */
function tags(call: Call) {
  const figures = Object.entries(measuresOf(askedDevice(call, 'id'))).filter(([, { className }]) => !className.startsWith('Unibit'));
  return list(figures.map(([measuretag, { name, unit }]) => ({ measuretag, measurename: name, unit })));
}

function plate(call: Call) {
  const inverter = askedDevice(call, 'id', 'Inverter');
  const { maker, model, serialNumber } = plateOf(inverter);
  // Takes the last step but one on the way to the inverter, and the inverter itself if the way is
  // shorter. The connection date is that of this device, the rest of the plate is the inverter's
  // own.
  const station = wayTo(inverter.id).at(-2) ?? inverter;
  return entity({ tyrq: connectionDateOf(station), sccj: maker, xh: model, ccbh: serialNumber, zjrl: figureText(inverter.capacity, 0) });
}

export default () => {
  rest.post('rest-service/newenergy/queryEpowerNbqList', inverters);
  rest.post('rest-service/newenergy/queryEpowerEleMeterList', meters);
  rest.post('rest-service/newenergy/queryEpowerHlxInit', boxes);
  rest.post('rest-service/newenergy/queryEpowerHlxDetail', boxDetail);
  rest.post('rest-service/newenergy/queryEpowerWqx', weather);
  // `devId` names a station here, and its gateways are what is listed.
  micro.get('elm-microservice-business/elm/iot/in-device/page', call =>
    page(partsOf(askedStation(call, 'devId'), 'COMMTERM').map(gatewayRecord), call.number('pageNo'), call.number('pageSize')),
  );
  micro.post('tqfcommon-microservice-business/common/queryDevMeasureTags', tags);
  micro.post('externormal-microservice-business/pv/getInverterBasicInfo', plate);
};
