/*
 * Draws a titled card with one or more rows of figures, the value above its name, and a divider
 * between rows. Figures in a row share its width equally. Without rows, or while data is
 * undefined, the card says that there is nothing to show.
 */
import { Fragment } from 'react';
import { Text, View } from 'react-native';

import { Divider } from '~/core/kit/Divider';
import { Empty } from '~/core/kit/Empty';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';

import { Card } from '../Card';

export interface Figure {
  /**
   * Also the key within its row, so names in one row must differ.
   */
  name: string;
  value: string;
  valueColor: string;
  /**
   * When left out, the figure is plain text to assistive technology: the button role is given
   * along with the handler.
   */
  onPress?: () => void;
}

/** A card with rows of figures. */
export function FlowStatusBlock({ title, data }: { title: string; data?: readonly (readonly Figure[])[] }) {
  const styles = useThemedStyles(blockStyles, []);
  return (
    <Card title={title}>
      {!data?.length && <Empty text="暂无数据" />}
      {data?.map((figures, at) => (
        <Fragment key={at}>
          {at > 0 && <Divider />}
          <View style={styles.row}>
            {figures.map(({ name, value, valueColor, onPress }) => (
              <TouchableView key={name} role={onPress && 'button'} onPress={onPress} style={styles.figure}>
                <Text style={[styles.value, { color: valueColor }]}>{value}</Text>
                <Text style={styles.name}>{name}</Text>
              </TouchableView>
            ))}
          </View>
        </Fragment>
      ))}
    </Card>
  );
}

const blockStyles = styleFactory(theme => ({
  row: { flexDirection: 'row' },
  figure: { flex: 1, alignItems: 'center', gap: theme.v_spacing_xs, paddingVertical: theme.v_spacing_lg },
  value: { fontSize: 22, fontWeight: 'bold' },
  name: { fontSize: theme.font_size_base, color: theme.color_text_base },
}));
