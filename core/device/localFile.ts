/** A file to send: the phone reads it from the disk as it goes. */
export const openFile = async (uri: string): Promise<Blob | { uri: string }> => ({ uri });

/** Only a browser holds picked files for as long as they are of use. */
export const releaseFile = (_uri: string): void => {};

/** Image views scale by themselves what they load from the disk. */
export const shrinkPicture = async (uri: string, _width: number): Promise<string> => uri;
