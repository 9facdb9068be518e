import { type ComponentType, useSyncExternalStore } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import type { Persistor } from './persistence';

const styles = StyleSheet.create({ centred: { flex: 1, alignItems: 'center', justifyContent: 'center' } });

/** The component, from the moment when the stored slices are back. */
export const withPersistGate = <Props extends object>(Component: ComponentType<Props>, persistor: Persistor) =>
  function PersistGate(props: Props) {
    const isRestored = useSyncExternalStore(persistor.subscribe, () => persistor.getState().bootstrapped);
    if (isRestored) return <Component {...props} />;
    return (
      <View style={styles.centred}>
        <ActivityIndicator />
      </View>
    );
  };
