import { LinearGradient } from 'expo-linear-gradient';
import { useRef, useState } from 'react';
import { ActivityIndicator, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { useLayer } from '~/core/device/back';
import { useMeantPress } from '~/core/device/secondTap';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { Messager } from '~/core/kit/Messager';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { TouchableView } from '~/core/kit/TouchableView';
import { Overlay } from '~/core/state/Overlay';
import { useSagaTask } from '~/core/store/tasks';
import { useFunc } from '~/core/tools/reactHooks';

import { operationsOf, type Operation } from './operations';
import { runOperation, type Stage } from './runOperation';

function StageOverlay({ stage: { status, title }, onClose }: { stage: Stage; onClose: () => void }) {
  const { top } = useSafeAreaInsets();
  useLayer(true, onClose);
  return (
    <Overlay>
      <View aria-modal style={styles.veil}>
        {status === 'pending' ? (
          <ActivityIndicator size="large" color="white" />
        ) : (
          <LegacyIonicons name={status === 'success' ? 'ios-cloud-done' : 'ios-warning'} size={36} color="white" />
        )}
        <Text role="alert" style={styles.title}>
          {title}
        </Text>
        <TouchableView role="button" aria-label="关闭" hitSlop={12} onPress={onClose} style={[styles.close, { top: top + 20 }]}>
          <LegacyIonicons name="ios-close" size={42} color="white" />
        </TouchableView>
      </View>
    </Overlay>
  );
}

interface AssetOperationProps {
  className?: string;
  devType?: string;
  devId?: string;
  sourceAddr?: string;
  reload?: () => void;
}

/** The remote commands of one asset. A new one supersedes the one that runs; closing the overlay does not. */
export function AssetOperation({ className, devType, devId, sourceAddr, reload }: AssetOperationProps) {
  const task = useSagaTask();
  const [stage, setStage] = useState<Stage>();
  const [isClosed, setClosed] = useState(false);
  /** How often the overlay has left by itself. */
  const [exits, setExits] = useState(0);
  const unanswered = useRef<Operation>(undefined);

  const show = useFunc((next?: Stage) => {
    setStage(next);
    if (isClosed && next?.status === 'error') Messager.error(next.title);
    if (!isClosed && !next) setExits(exits + 1);
  });
  // A tap on the overlay that has just gone would reach the device.
  const start = useMeantPress(exits, (operation: Operation) => {
    setClosed(false);
    if (unanswered.current === operation) return;
    unanswered.current = operation;
    const onCommandAnswered = () => (unanswered.current = undefined);
    task.run(runOperation, { operation, devId, sourceAddr, show, reload, onCommandAnswered });
  });

  return (
    <View style={styles.panel}>
      {operationsOf(className, devType).map(operation => (
        <TouchableView key={operation.type} role="button" onPress={() => start(operation)}>
          <LinearGradient colors={['#80C3FF', '#3096F2']} start={{ x: 0, y: 0 }} end={{ x: 1, y: 1 }} style={styles.button}>
            <Text style={styles.label}>{operation.label}</Text>
          </LinearGradient>
        </TouchableView>
      ))}
      {stage && !isClosed && <StageOverlay stage={stage} onClose={() => setClosed(true)} />}
    </View>
  );
}

const styles = StyleSheet.create({
  panel: { flex: 1, alignItems: 'center', justifyContent: 'space-evenly' },
  button: { width: 80, height: 32, alignItems: 'center', justifyContent: 'center', borderRadius: 5 },
  label: { fontSize: 14, color: 'white' },
  veil: { ...StyleSheet.absoluteFillObject, alignItems: 'center', justifyContent: 'center', gap: 12, backgroundColor: '#000000BF' },
  title: { fontSize: 16, color: 'white' },
  close: { position: 'absolute', right: 20 },
});
