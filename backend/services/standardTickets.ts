/*
 * Serves each of the standard tickets through the common ticket routes, and the list of lines
 * beside them.
 */
import { micro } from '../micro';
import { standardTickets } from '../world/flows/standardTickets';
import { serveTickets, stationsOf } from './tickets';

export default () => {
  Object.values(standardTickets).forEach(serveTickets);
  micro.post('ptm-microservice-business/ptm/common/getLineList', stationsOf('Line'));
};
