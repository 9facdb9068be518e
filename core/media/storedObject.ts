import { getAccess } from './getAccess';
import { objectKeyOf, parseOSSObjectURL } from './objectAddress';
import { OSS } from './OSS';

/** The object that an address names, in whichever bucket it lies; nothing for any other address. */
export function storedObject(address: string) {
  const found = parseOSSObjectURL(address);
  if (!found) return undefined;
  const { endpoint, bucket, object, query } = found;
  return { client: new OSS({ endpoint, bucket, getAccess }), key: objectKeyOf(object), query };
}
