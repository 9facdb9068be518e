import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { mountCentre, type Notices, removeNotice } from './notices';
import { Notification } from './Notification';

/** Lies over the whole app; what it leaves free stays open to touches. */
export function NotificationCenter() {
  const [notices, setNotices] = useState<Notices>({});
  useEffect(() => mountCentre(setNotices), []);
  return (
    <View style={styles.list}>
      {Object.values(notices).map(notice => (
        <Notification key={notice.id} notice={notice} onClose={() => removeNotice(notice.id)} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  list: { position: 'absolute', top: 25, left: 12, right: 12, gap: 8, pointerEvents: 'box-none' },
});
