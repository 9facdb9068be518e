import type { ImageSourcePropType } from 'react-native';

/** The services send a station's picture as Base64. */
export const stationPicture = (pic: unknown, otherwise: ImageSourcePropType): ImageSourcePropType =>
  typeof pic === 'string' && pic ? { uri: `data:image/jpeg;base64,${pic}` } : otherwise;
