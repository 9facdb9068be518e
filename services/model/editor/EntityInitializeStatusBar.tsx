import { ActivityIndicator, Text, View } from 'react-native';

import { Button } from '~/core/kit/Button';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import type { LoadState } from '~/core/store/thunkAction';

interface Props extends LoadState {
  hasValues: boolean;
  onReload: () => void;
}

/** Tells why the form below may not show the entity as it is. */
export function EntityInitializeStatusBar({ loading, error, hasValues, onReload }: Props) {
  const styles = useThemedStyles(barStyles, []);
  if (!loading && !error && hasValues) return null;
  return (
    <View style={styles.bar}>
      <Text style={styles.text}>{loading ? '数据加载中...' : error ? '数据加载失败' : '数据未加载'}</Text>
      {loading ? (
        <ActivityIndicator size="small" color="white" />
      ) : (
        <Button type="clear" size="small" color="white" title="重新加载" onPress={onReload} />
      )}
    </View>
  );
}

const barStyles = styleFactory(theme => ({
  bar: {
    height: 32,
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: theme.h_spacing_lg,
    backgroundColor: theme.brand_warning,
  },
  text: { flex: 1, fontSize: theme.font_size_base, color: 'white' },
}));
