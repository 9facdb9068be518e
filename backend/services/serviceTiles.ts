import { rest } from '../rest';
import { equipment } from '../world/equipment';

/** What the tiles of the services show and open. */
export default () => {
  rest.post('rest-service/QVZ/ScanAndFile/queryMeterByIdentifier', ({ text }) => ({
    ids: [...equipment().values()].filter(({ identifier }) => identifier === text('identifier')),
  }));
};
