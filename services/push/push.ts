import { createChannels, showWhileActive, type NotificationChannel } from '~/core/device/notifications';
import { pushService } from '~/core/device/pushService';
import { createPersistedStore } from '~/core/store/persistedStore';
import { noop } from '~/core/tools/basics';

type PushStatus = 'unknown' | 'active' | 'deactive';

interface PushState {
  /** How the push service was switched last, in this run of the app. */
  pushStatus: PushStatus;
  initialized: boolean;
  /** Whether the user wants pushes. */
  enabled: boolean;
  /** The stored wish is known. */
  _hasHydrated: boolean;
  /** The user has tapped an alarm and has not been led to the list yet. */
  isAlarmOpened: boolean;
}

export const pushStore = createPersistedStore<PushState>({
  name: 'push',
  initial: { pushStatus: 'unknown', initialized: false, enabled: true, _hasHydrated: false, isAlarmOpened: false },
  keep: ['enabled'],
});
void pushStore.restored.then(_hasHydrated => pushStore.setState({ _hasHydrated }));

const channels: Readonly<Record<string, NotificationChannel>> = {
  default: { name: '一般', description: '应用消息', importance: 'DEFAULT' },
  alarm: { name: '告警', description: '设备报警相关的通知', importance: 'MAX', vibrates: true },
  task: {
    name: '工单',
    description: '巡视，抢修，缺陷，装接等工单流程或内容变化的通知',
    importance: 'HIGH',
    vibrates: true,
  },
};

let isInitializing = false;

/** Does nothing once it has succeeded, and while it runs. */
export async function initialize() {
  if (isInitializing || pushStore.getState().initialized) return;
  isInitializing = true;
  try {
    await createChannels(channels);
    await pushService?.initialize();
    const style = { id: 1, isServerOptionFirst: true, isBuildWhenAppInForeground: false, remindType: 3 };
    await pushService?.setNotificationStyle(style).catch(noop);
    showWhileActive();
    pushStore.setState({ initialized: true });
  } finally {
    isInitializing = false;
  }
}

export const setStatus = (pushStatus: PushStatus) => pushStore.setState({ pushStatus });

export async function enablePush() {
  await pushService?.turnOn?.();
  setStatus('active');
}

export async function disablePush() {
  await pushService?.turnOff?.();
  setStatus('deactive');
}
