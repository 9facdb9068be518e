import { Share } from 'react-native';

export interface SharedPage {
  title: string;
  description: string;
  link: string;
}

/** WeChat's own library is not part of this app: the phone asks which app takes the page, and offers WeChat. */
export async function shareToWeChat({ title, description, link }: SharedPage): Promise<void> {
  await Share.share({ title, message: [title, description, link].join('\n') });
}
