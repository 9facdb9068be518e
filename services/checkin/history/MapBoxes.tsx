import { StyleSheet } from 'react-native';

import { MomentPicker, type MomentPickerProps } from '~/core/form/MomentPicker';
import { Picker, type PickerProps } from '~/core/form/Picker';

import dateIcon from '../img/ic_date.png';
import orgIcon from '../img/ic_org.png';

const styles = StyleSheet.create({
  box: { minHeight: 32, paddingVertical: 0, paddingStart: 10, borderRadius: 16 },
  shrinking: { flexShrink: 1 },
  icon: { width: 18, height: 18, marginEnd: 4 },
  text: { flexGrow: 0, flexShrink: 1, flexBasis: 'auto', marginEnd: 0, fontSize: 13 },
});

const round = { style: styles.box, leftImageStyle: styles.icon, textStyle: styles.text, numberOfLines: 1 };

export const DayBox = (props: MomentPickerProps) => <MomentPicker {...round} leftImage={dateIcon} {...props} />;

export const ScopeBox = (props: PickerProps) => <Picker {...round} leftImage={orgIcon} style={[styles.box, styles.shrinking]} {...props} />;
