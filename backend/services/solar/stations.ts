/*
 * Answers two lists of the solar stations under the signed-in user's organisation. Both routes
 * begin with `stationsUnder` and differ only in the function that shapes a station: one gives its
 * fixed data and contact, the other its latest readings and state.
 */
import { list, micro } from '../../micro';
import type { Equipment } from '../../world/equipment';
import { contactOf } from '../../world/places';
import { connectionDateOf, pictureOf, placeOfStation, stateOf, stationsUnder } from '../../world/solarStations';
import { figureText, latestText } from './asked';

/**
 * A station without a known place lacks `address`, `lng` and `lat` altogether, because spreading
 * an undefined value adds no keys. The contact belongs to the station's organisation, so stations
 * of one organisation share it.
 */
function simpleRecord(station: Equipment) {
  const { id, name, orgNo } = station;
  const [place, contact] = [placeOfStation(station), contactOf(orgNo)];
  return {
    id: String(id),
    name,
    subburo: orgNo,
    connecdate: connectionDateOf(station),
    ...(place && { address: place.address, lng: String(place.longitude), lat: String(place.latitude) }),
    contactname: contact?.userName,
    contactphone: contact?.mobile,
  };
}

const statusRecord = (station: Equipment) => ({
  id: String(station.id),
  name: station.name,
  installedCapacity: figureText(station.capacity, 0),
  pt: latestText(station, 'GEN_Pt'),
  curDayEle: latestText(station, 'DAY_SupWh'),
  totalEle: latestText(station, 'GEN_SupWh'),
  onlineStatusName: stateOf(station),
  pic: pictureOf(station),
});

export default () => {
  micro.post('tqfcommon-microservice-business/epower/getSimpleEpowerSystems', ({ user }) =>
    list(stationsUnder(user.orgNo).map(simpleRecord)),
  );
  micro.post('externormal-microservice-business/pv/powerStationStatusList', ({ user }) =>
    list(stationsUnder(user.orgNo).map(statusRecord)),
  );
};
