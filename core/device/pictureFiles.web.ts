export { releaseFile as discardPicture } from './localFile.web';

/** Never needed: in a browser the page stands upright, and so do its pictures. */
export const turnPicture = (): Promise<string> => Promise.reject(new Error('A browser turns no pictures'));
