/**
 * Passes NFC readings and their errors from whoever reads to whoever listens, with the user-facing
 * failure texts alongside. `createEvent` pairs a subscribing function with a telling one over a
 * private set, so a listener added twice is called once.
 */
export interface NDEFRecord {
  type: Uint8Array;
  payload: Uint8Array;
}

function createEvent<Payload>() {
  const listeners = new Set<(payload: Payload) => void>();
  const subscribe = (listener: (payload: Payload) => void) => {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  };
  return [subscribe, (payload: Payload) => listeners.forEach(listener => listener(payload))] as const;
}

// Each subscription gives the function that ends it.
export const [onReadSuccess, tellRead] = createEvent<{ records: readonly NDEFRecord[] }>();
export const [onReadError, tellReadError] = createEvent<{ message: string }>();

export const nfcFailures = {
  missing: '此设备不支持 NFC',
  off: 'NFC 未开启，请在系统设置中开启',
  refused: '未授予 NFC 权限',
  unstarted: 'NFC 启动失败，请重试',
  unread: '读取 NFC 标签失败，请重试',
};
