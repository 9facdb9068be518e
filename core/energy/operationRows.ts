import { endpoint, type Take } from '~/core/api/endpoint';

/**
 * The operations of a service whose calls name them in the body, before the arguments:
 * `spaceEnergyRow<{ sbid: string }>('getEnergyFloorsByBuilding').giving(take)`.
 */
const rowsOf =
  (service: string) =>
  <Args extends object>(invokemethod: string) => {
    const giving = <Payload>(take: Take<Payload>) =>
      endpoint({
        name: `${service}/${invokemethod}`,
        via: 'olderService',
        path: `rest-service/newenergy/${service}`,
        send: (args: Args) => ({ json: { invokemethod, ...args } }),
        take,
      });
    /** For an operation that changes something. */
    const writing = <Payload>(take: Take<Payload>) => ({ ...giving(take), writes: true });
    return { giving, writing };
  };

export const facEnergyRow = rowsOf('queryFacEnergy');
export const spaceEnergyRow = rowsOf('querySpaceEnergy');
