/** The password as the security service takes it. */
export async function encrypt(password: string): Promise<string> {
  if (!globalThis.crypto?.getRandomValues) {
    // The encryption draws random numbers as it loads, and would make do with guessable ones.
    const { getRandomValues } = require('expo-crypto') as typeof import('expo-crypto');
    globalThis.crypto = { getRandomValues } as Crypto;
  }
  const { rsa } = require('./rsa') as typeof import('./rsa');
  return rsa(password);
}
