import dayjs from 'dayjs';
import { memo, type ReactNode } from 'react';
import { Text, View } from 'react-native';

import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { ImageWall } from '~/core/media/ImageWall';
import { Avatar } from '~/core/people/Avatar';

import { photoSource } from '../photos';
import type { CheckInRecord } from '../records';

function Row({ label, children }: { label: string; children: ReactNode }) {
  const styles = useThemedStyles(cardStyles);
  if (!children) return null;
  return (
    <View style={styles.row}>
      <Text style={styles.label}>{label}</Text>
      <View style={styles.content}>{typeof children === 'string' ? <Text style={styles.value}>{children}</Text> : children}</View>
    </View>
  );
}

export const CheckInRecordItem = memo(function CheckInRecordItem({ record }: { record: CheckInRecord }) {
  const { userNo, userName, time, count, workDesc, location, remark, attachments } = record;
  const styles = useThemedStyles(cardStyles);
  return (
    <View style={styles.card}>
      <View style={styles.header}>
        <Avatar userNo={userNo} size={48} />
        <View style={styles.content}>
          <Text style={styles.name}>{userName}</Text>
          <Text style={styles.time}>{`${dayjs(time).format('HH:mm')} 今日已签到${count ?? ''}次`}</Text>
        </View>
      </View>
      <Row label="签到类型">{workDesc}</Row>
      <Row label="签到地址">{location.address}</Row>
      <Row label="备注">{remark}</Row>
      <Row label="签到图片">{attachments?.length ? <ImageWall readOnly data={attachments} getItemSource={photoSource} /> : null}</Row>
    </View>
  );
});

const cardStyles = styleFactory(theme => ({
  card: { gap: 6, padding: theme.h_spacing_lg, borderBottomWidth: theme.border_width_sm, borderColor: theme.border_color_base },
  header: { flexDirection: 'row', alignItems: 'center', gap: theme.h_spacing_md, marginBottom: theme.v_spacing_xs },
  name: { fontSize: theme.font_size_heading, lineHeight: 24, fontWeight: 'bold', color: theme.color_text_base },
  time: { fontSize: theme.font_size_caption_sm, color: theme.color_text_caption },
  row: { flexDirection: 'row' },
  label: { minWidth: 72, fontSize: theme.font_size_base, lineHeight: 20, color: theme.color_text_caption },
  content: { flex: 1 },
  value: { fontSize: theme.font_size_base, lineHeight: 20, color: theme.color_text_base },
}));
