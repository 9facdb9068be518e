import { withLayoutContext } from 'expo-router';
import { createNativeStackNavigator } from 'expo-router/native-stack';

const { Navigator } = createNativeStackNavigator();
export const Generations = withLayoutContext(Navigator);
