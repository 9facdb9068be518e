export { brand, modelName, platformApiLevel } from 'expo-device';
