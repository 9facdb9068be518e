import JSEncrypt from 'jsencrypt';

import { pub_key } from '~/core/config/config';

/** RSAES-PKCS1-v1_5 under the configured key, in Base64. Load it through `encrypt`. */
export function rsa(text: string): string {
  const key = new JSEncrypt();
  key.setPublicKey(pub_key.pom);
  const encrypted = key.encrypt(text);
  if (!encrypted) throw new Error('The password does not fit the key');
  return encrypted;
}
