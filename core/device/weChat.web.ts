import type { SharedPage } from './weChat';

/** A browser that can't hand a page on lets the user paste its address. */
export async function shareToWeChat({ title, description, link }: SharedPage): Promise<void> {
  if ('share' in navigator) await navigator.share({ title, text: description, url: link });
  else await (navigator as Navigator).clipboard.writeText(link);
}
