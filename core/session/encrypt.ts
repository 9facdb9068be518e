import { pub_key } from '~/core/config/config';

/** The password as the security service takes it: RSAES-PKCS1-v1_5, in Base64. */
export async function encrypt(password: string): Promise<string> {
  if (!globalThis.crypto?.getRandomValues) {
    // The padding is random; the library draws from here as it loads, and would make do with guessable numbers.
    const { getRandomValues } = await import('expo-crypto');
    globalThis.crypto = { getRandomValues } as Crypto;
  }
  const { JSEncrypt } = await import('jsencrypt');
  const key = new JSEncrypt();
  key.setPublicKey(pub_key.pom);
  const encrypted = key.encrypt(password);
  if (!encrypted) throw new Error('The password does not fit the key');
  return encrypted;
}
