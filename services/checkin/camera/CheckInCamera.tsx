import dayjs from 'dayjs';
import { StyleSheet, Text, View } from 'react-native';

import { WATERMARK_BRAND } from '~/core/config/config';
import { AuthSelector } from '~/core/login/auth';
import { goBack } from '~/core/navigation/navigation';
import { withHandedParams } from '~/core/navigation/withHandedParams';
import { useAppSelector } from '~/core/store/hooks';

import type { CheckInLocation } from '../records';
import { MarkingCamera, type MarkedPicture } from './MarkingCamera';

export interface CheckInCameraParams {
  location: CheckInLocation;
  /** Of the check-in, not of the photo. */
  time: number;
  onPictureTake: (picture: MarkedPicture) => void;
}

/** Takes a photo that tells when, where and by whom the check-in was made. */
export const CheckInCamera = withHandedParams(function CheckInCamera({ location, time, onPictureTake }: CheckInCameraParams) {
  const userName = useAppSelector(state => AuthSelector.user(state)?.userName);
  return (
    <MarkingCamera
      onCancel={goBack}
      onConfirm={picture => {
        onPictureTake(picture);
        goBack();
      }}
    >
      <MarkingCamera.Mark left top={24} style={styles.when}>
        <View style={styles.bar} />
        <View>
          <Text style={[styles.text, styles.clock]}>{dayjs(time).format('HH:mm')}</Text>
          <Text style={styles.text}>{dayjs(time).format('YYYY.MM.DD dddd')}</Text>
          <Text style={styles.text}>{WATERMARK_BRAND}</Text>
        </View>
      </MarkingCamera.Mark>
      <MarkingCamera.Mark right bottom={24} style={styles.where}>
        <Text style={[styles.text, styles.atEnd]}>{userName}</Text>
        <Text style={[styles.text, styles.atEnd]}>{[location.city, location.title].join(', ')}</Text>
      </MarkingCamera.Mark>
    </MarkingCamera>
  );
});

const styles = StyleSheet.create({
  when: { flexDirection: 'row', gap: 8 },
  bar: { width: 2, backgroundColor: 'white' },
  where: { maxWidth: 300 },
  // The shadow keeps it readable on a white wall.
  text: {
    fontSize: 14,
    lineHeight: 20,
    color: 'white',
    textShadowColor: 'rgba(0,0,0,0.7)',
    textShadowOffset: { width: 0, height: 1 },
    textShadowRadius: 2,
  },
  clock: { fontSize: 36, lineHeight: 42 },
  atEnd: { textAlign: 'right' },
});
