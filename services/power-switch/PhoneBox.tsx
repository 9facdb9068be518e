import { useState } from 'react';
import { ScrollView, Text, View } from 'react-native';

import { useSceneChange } from '~/core/device/secondTap';
import { darkText, lightText, separator } from '~/core/kit/colors';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { Row } from '~/core/kit/Row';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { TouchableView } from '~/core/kit/TouchableView';

interface PhoneBoxProps {
  phones: readonly string[];
  value?: string;
  onChange: (phone: string) => void;
  disabled: boolean;
}

/** The number that gets the code, with the others in a list below it. */
export function PhoneBox({ phones, value, onChange, disabled }: PhoneBoxProps) {
  const [isOpen, setIsOpen] = useState(false);
  useSceneChange(isOpen);
  const choose = (phone: string) => {
    onChange(phone);
    setIsOpen(false);
  };
  return (
    <View style={styles.frame}>
      <Row>
        <Text style={[styles.phone, styles.chosen]}>{value}</Text>
        <TouchableView
          role="button"
          aria-label="选择号码"
          aria-expanded={isOpen}
          disabled={disabled}
          style={styles.arrow}
          onPress={() => setIsOpen(!isOpen)}
        >
          <LegacyIonicons name="ios-arrow-down" size={18} color={lightText} />
        </TouchableView>
      </Row>
      {isOpen && (
        <ScrollView style={styles.list} keyboardShouldPersistTaps="handled">
          {phones.map(phone => (
            <TouchableView key={phone} role="button" disabled={disabled} onPress={() => choose(phone)}>
              <Text style={styles.phone}>{phone}</Text>
            </TouchableView>
          ))}
        </ScrollView>
      )}
    </View>
  );
}

const LINE = 38;

const styles = StyleSheet.create({
  frame: { borderWidth: 1, borderRadius: 4, borderColor: separator },
  phone: { paddingHorizontal: 10, fontSize: 14, lineHeight: LINE, color: darkText },
  chosen: { flex: 1 },
  arrow: {
    width: 44,
    height: LINE,
    alignItems: 'center',
    justifyContent: 'center',
    borderStartWidth: StyleSheet.hairlineWidth,
    borderColor: separator,
  },
  list: { maxHeight: 3 * LINE, borderTopWidth: StyleSheet.hairlineWidth, borderColor: separator },
});
