jest.mock('react-native-keyboard-controller', () => require('react-native-keyboard-controller/jest'));
jest.mock('@gorhom/bottom-sheet', () => ({ __esModule: true, ...require('@gorhom/bottom-sheet/mock') }));
jest.mock('@react-native-async-storage/async-storage', () => require('@react-native-async-storage/async-storage/jest/async-storage-mock'));
jest.mock('@expo/ui/jetpack-compose', () => ({})); // the router's toolbar, which no screen has: loading it takes seconds
jest.mock('expo-network', () => ({
  addNetworkStateListener: () => ({ remove() {} }),
  getNetworkStateAsync: jest.fn(async () => ({ isConnected: true })),
}));
// Animations run on a thread that only a phone has: here a row that can be swiped just shows its button.
jest.mock('react-native-reanimated/mock', () => ({ __esModule: true, default: require('react-native'), useAnimatedStyle: () => ({}) }));
jest.mock('react-native-reanimated', () => require('react-native-reanimated/mock')); // as the router's test library does once more
jest.mock('react-native-gesture-handler/ReanimatedSwipeable', () => ({
  __esModule: true,
  default: ({ children, renderRightActions }) => require('react').createElement('Swipeable', null, children, renderRightActions()),
  SwipeDirection: { LEFT: 'left', RIGHT: 'right' },
}));
const { DeviceInfo } = require('react-native/Libraries/BatchedBridge/NativeModules').default;
const size = { width: 750, height: 1334, scale: 2, fontScale: 1 }; // the preset's phone enlarges all texts
DeviceInfo.getConstants = () => ({ Dimensions: { window: size, screen: size } });
globalThis.navigator ??= { userAgent: 'jest', product: 'ReactNative' }; // echarts asks at import
process.env.EXPO_PUBLIC_ORIGIN ??= 'http://localhost'; // a phone's build names its back end
globalThis.fetch = globalThis.originalfetch ?? fetch; // Expo's own needs a phone, so tests keep Node's
