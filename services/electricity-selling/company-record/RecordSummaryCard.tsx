import type { ReactNode } from 'react';
import { Text, View } from 'react-native';

import { Flag } from '~/core/kit/Flag';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';

import { statusTagOf } from './ComRecordStatus';
import type { RecordBaseInfo } from './endpoints';

const facts = [
  { caption: '客户名称', field: 'companyName', width: '100%' },
  { caption: '地址', field: 'address', width: '100%' },
  { caption: '联系人', field: 'contactName', width: '50%' },
  { caption: '联系电话', field: 'contactPhone', width: '50%' },
  { caption: '备案人', field: 'sqrName', width: '50%' },
  { caption: '逾期日期', field: 'recordEndDate', width: '50%' },
] as const;

/** Who the customer is and how its record stands. Children stand beside the status. */
export function RecordSummaryCard({ record, children }: { record: RecordBaseInfo; children?: ReactNode }) {
  const styles = useThemedStyles(cardStyles, []);
  const tag = statusTagOf(record);
  return (
    <View style={styles.card}>
      {facts.map(({ caption, field, width }) => (
        <View key={field} style={{ width }}>
          <Text style={styles.caption}>{caption}</Text>
          <Text style={styles.value}>{record[field] || '-'}</Text>
        </View>
      ))}
      <View style={styles.corner}>
        {children}
        {tag && <Flag color={tag.color}>{tag.text}</Flag>}
      </View>
    </View>
  );
}

const cardStyles = styleFactory(theme => ({
  card: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    rowGap: theme.v_spacing_md,
    marginBottom: theme.v_spacing_sm,
    padding: theme.h_spacing_lg,
    backgroundColor: theme.fill_base,
  },
  caption: { marginBottom: theme.v_spacing_xs, fontSize: theme.font_size_caption_sm, color: theme.color_text_caption },
  value: { lineHeight: 20, fontSize: theme.font_size_base, color: theme.color_text_base },
  corner: { position: 'absolute', top: theme.v_spacing_xs, right: 0, minHeight: 32, flexDirection: 'row', alignItems: 'center' },
}));
