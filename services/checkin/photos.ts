/** Not the registered name of JPEG, but the one that the stored photos have. */
export const PHOTO_TYPE = 'image/jpg';

/** In a browser a photo's address has no ending that would tell its type. */
export const photoSource = (uri: string) => ({ uri, mime: PHOTO_TYPE });
