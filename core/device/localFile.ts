/** A file to send: the phone reads it from the disk as it goes. */
export const openFile = async (uri: string): Promise<Blob | { uri: string }> => ({ uri });

/** Only a browser holds picked files for as long as they are of use. */
export const releaseFile = (_uri: string): void => {};
