import { TextInput, View } from 'react-native';

import { Button } from '~/core/kit/Button';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { styleFactory, useTheme, useThemedStyles } from '~/core/kit/ThemeProvider';

interface StationSearchRowProps {
  onChangeText: (text: string) => void;
  onSearch: () => void;
  button: string;
  onButtonPress: () => void;
}

export function StationSearchRow({ onChangeText, onSearch, button, onButtonPress }: StationSearchRowProps) {
  const theme = useTheme();
  const styles = useThemedStyles(rowStyles, []);
  return (
    <View style={styles.row}>
      <View style={styles.box}>
        <LegacyIonicons name="md-search" size={20} color={theme.color_text_secondary} />
        <TextInput
          placeholder="输入电站名称"
          placeholderTextColor={theme.color_text_secondary}
          returnKeyType="search"
          onChangeText={onChangeText}
          onSubmitEditing={onSearch}
          style={styles.field}
        />
      </View>
      <Button size="small" title={button} onPress={onButtonPress} />
    </View>
  );
}

const rowStyles = styleFactory(theme => ({
  row: { flexDirection: 'row', alignItems: 'center', gap: 10, height: 50, paddingHorizontal: 12, backgroundColor: theme.fill_base },
  box: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    paddingHorizontal: 12,
    borderRadius: 17,
    backgroundColor: theme.fill_body,
  },
  field: {
    flex: 1,
    minWidth: 0,
    height: 34,
    paddingVertical: 0,
    fontSize: theme.font_size_base,
    color: theme.color_text_base,
    outlineWidth: 0,
    outlineStyle: 'solid',
  },
}));
