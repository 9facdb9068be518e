import { endpoint, type Take } from '~/core/api/endpoint';

/**
 * An operation of the factory-energy service, whose name travels in the body before the arguments:
 * `facEnergyRow<{ facid: string }>('getcps').giving(take)`.
 */
export const facEnergyRow = <Args extends object>(invokemethod: string) => ({
  giving: <Payload>(take: Take<Payload>) =>
    endpoint({
      name: `queryFacEnergy/${invokemethod}`,
      via: 'olderService',
      path: 'rest-service/newenergy/queryFacEnergy',
      send: (args: Args) => ({ json: { invokemethod, ...args } }),
      take,
    }),
});
