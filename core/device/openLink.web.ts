/** A page can't tell whether another app is there, so it opens only other pages. */
export async function openLink(address: string): Promise<void> {
  if (!/^(https?:|\/)/i.test(address)) throw new Error(`No page at ${address}`);
  window.open(address, '_blank', 'noopener');
}
