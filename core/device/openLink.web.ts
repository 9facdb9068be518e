const PAGE = /^(https?:|\/)/i;
const PHONE_NUMBER = /^tel:/i;

/** A page can't tell whether another app is there, so it opens only other pages, and leaves phone numbers to the browser. */
export async function openLink(address: string): Promise<void> {
  if (PHONE_NUMBER.test(address)) window.location.assign(address);
  else if (PAGE.test(address)) window.open(address, '_blank', 'noopener');
  else throw new Error(`No page at ${address}`);
}

export const canOpenLink = async (address: string) => PAGE.test(address) || PHONE_NUMBER.test(address);
