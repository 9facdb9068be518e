/*
 * Hands each kind in the imported list to `serveTickets` when called.
 */
import kinds from '../world/flows/pvAndDistributionTickets';
import { serveTickets } from './tickets';

export default () => kinds.forEach(serveTickets);
