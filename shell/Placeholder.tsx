import { useRoute } from 'expo-router/react-navigation';
import { Text, View } from 'react-native';

/** Stands in for every screen that is still to come. */
export function Placeholder() {
  const route = useRoute();
  return (
    <View style={{ flex: 1, alignItems: 'center', justifyContent: 'center' }}>
      <Text>{route.name}</Text>
    </View>
  );
}
