import { mapValues } from 'es-toolkit';

import { refusingBy, type Call, type Handler } from '../../answer';
import { rest } from '../../rest';

/** Gives the reply's own fields. A `status` among them replaces that of success. */
export type Operation = (call: Call) => object;

/** Both families answer with HTTP 200, and tell a refusal in `status` and `message`. */
const withOwnStatus =
  (done: string | number, refused: string | number) =>
  (operation: Operation): Handler =>
    refusingBy(
      message => ({ status: refused, message }),
      call => ({ status: done, message: '', ...operation(call) }),
    );

const byInvokeMethod = (path: string) => (operations: Record<string, Operation>) =>
  rest.on(`rest-service/newenergy/${path}`, mapValues(operations, withOwnStatus(1, -1)));

const byMethod = (service: string) => (method: string, operations: Operation | Record<string, Operation>) => {
  const [path, answering] = [`rest-service/QVZ/${service}/${method}`, withOwnStatus('1', '0')];
  if (typeof operations === 'function') rest.post(path, answering(operations));
  else rest.on(path, mapValues(operations, answering));
};

/** Operations by their `invokemethod`. */
export const facEnergy = byInvokeMethod('queryFacEnergy');
export const spaceEnergy = byInvokeMethod('querySpaceEnergy');

/** A method with its one operation, or with several by their `type`. */
export const enFactory = byMethod('ENFactoryNew');
export const enBuild = byMethod('ENBuild');
