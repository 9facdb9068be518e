import type { Dayjs } from 'dayjs';
import { clamp } from 'es-toolkit';
import { useState } from 'react';
import { Pressable, Text, View } from 'react-native';

import { Cell } from '~/core/kit/Cell';
import { Messager } from '~/core/kit/Messager';
import { Row } from '~/core/kit/Row';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';

import type { LeaderWatchDuty } from './endpoints';
import { dayText, weeksOf, type CalendarDay } from './weeks';

const [HEAD, ROW] = [30, 62];
const TIP = { width: 100, height: 40, pointer: 12 };

interface DutyScheduleCellProps {
  day: CalendarDay;
  isOwn: boolean;
  onPress: () => void;
  onLongPress: () => void;
}

function DutyScheduleCell({ day: { date, duty, isOutside }, isOwn, onPress, onLongPress }: DutyScheduleCellProps) {
  const styles = useThemedStyles(tableStyles, []);
  const name = (duty?.uuid && duty.zbldName) || '';
  const hasChanges = Boolean(duty?.uuid) && duty?.isExistChange === '1';
  return (
    <TouchableView
      role="button"
      testID={dayText(date)}
      disabled={isOutside}
      onPress={onPress}
      onLongPress={onLongPress}
      style={[styles.day, isOwn && styles.own]}
    >
      <Text style={[styles.date, isOutside && styles.outside]}>{date.format('DD')}</Text>
      <View aria-label={hasChanges ? '有调班记录' : undefined} style={[styles.dot, !hasChanges && styles.unseen]} />
      <Text numberOfLines={1} ellipsizeMode="middle" allowFontScaling={false} style={[styles.name, name.length > 3 && styles.longName]}>
        {name}
      </Text>
    </TouchableView>
  );
}

interface TipProps {
  row: number;
  column: number;
  /** It stands above a day of the last row, and below all others. */
  isAbove: boolean;
  tableWidth: number;
  onPress: () => void;
}

function Tip({ row, column, isAbove, tableWidth, onPress }: TipProps) {
  const styles = useThemedStyles(tableStyles, []);
  const centre = ((column + 0.5) * tableWidth) / 7;
  const left = clamp(centre - TIP.width / 2, 0, tableWidth - TIP.width);
  const top = HEAD + (isAbove ? row * ROW - TIP.pointer - TIP.height : (row + 1) * ROW);
  return (
    <Pressable role="button" onPress={onPress} style={[styles.tip, { left, top, flexDirection: isAbove ? 'column-reverse' : 'column' }]}>
      <View style={[styles.pointer, { marginStart: centre - left - TIP.pointer / 2 }, isAbove && styles.turned]} />
      <View style={styles.bubble}>
        <Text style={styles.tipText}>我要调班</Text>
      </View>
    </Pressable>
  );
}

interface DutyScheduleTableProps {
  month: Dayjs;
  data: readonly LeaderWatchDuty[];
  userNo: string | undefined;
  /** The user wants to hand over this day of their own. */
  onAdd: (duty: LeaderWatchDuty) => void;
}

export function DutyScheduleTable({ month, data, userNo, onAdd }: DutyScheduleTableProps) {
  const styles = useThemedStyles(tableStyles, []);
  const [width, setWidth] = useState(0);
  const [tip, setTip] = useState<{ row: number; column: number; duty: LeaderWatchDuty }>();
  const weeks = weeksOf(month, data);

  const hold = ({ duty }: CalendarDay, row: number, column: number) => {
    if (!duty?.zbldId) Messager.info('无值班人员可调班');
    else if (duty.zbldId === userNo) setTip({ row, column, duty });
    else Messager.info('只可对自己调班');
  };
  return (
    <View style={styles.table} onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}>
      <View style={styles.frame}>
        <Row>
          {[...'一二三四五六日'].map(weekday => (
            <Cell key={weekday} t data={weekday} style={styles.head} textStyle={styles.headText} />
          ))}
        </Row>
        {weeks.map((week, row) => (
          <Row key={row}>
            {week.map((day, column) => (
              <DutyScheduleCell
                key={column}
                day={day}
                isOwn={Boolean(userNo) && day.duty?.zbldId === userNo}
                onPress={() => setTip(undefined)}
                onLongPress={() => hold(day, row, column)}
              />
            ))}
          </Row>
        ))}
      </View>
      {tip && (
        <Tip
          {...tip}
          isAbove={tip.row === weeks.length - 1}
          tableWidth={width}
          onPress={() => {
            setTip(undefined);
            onAdd(tip.duty);
          }}
        />
      )}
    </View>
  );
}

export function Legend() {
  const styles = useThemedStyles(tableStyles, []);
  return (
    <Row style={styles.legend}>
      <View style={styles.dot} />
      <Text style={styles.legendText}>表示当日有调班记录</Text>
      <View style={[styles.block, styles.own]} />
      <Text style={styles.legendText}>表示当前登录人的值班日</Text>
    </Row>
  );
}

const TIP_COLOR = '#434343';

const tableStyles = styleFactory(theme => ({
  table: { marginHorizontal: theme.h_spacing_lg, marginTop: theme.v_spacing_md },
  frame: { overflow: 'hidden', borderRadius: theme.radius_md, backgroundColor: theme.fill_base },
  head: { height: HEAD, marginTop: 0, backgroundColor: theme.brand_primary },
  headText: { color: theme.color_text_base_inverse },
  day: {
    flex: 1,
    height: ROW,
    alignItems: 'center',
    justifyContent: 'center',
    gap: 3,
    borderEndWidth: 1,
    borderBottomWidth: 1,
    borderColor: theme.fill_separator,
  },
  own: { backgroundColor: `${String(theme.brand_primary)}26` },
  // A long press must not begin to select them in a browser.
  date: { fontSize: theme.font_size_base, color: theme.color_text_base, userSelect: 'none' },
  name: { height: 17, maxWidth: '100%', lineHeight: 17, fontSize: 12, color: theme.color_text_caption, userSelect: 'none' },
  longName: { fontSize: 10 },
  outside: { color: theme.color_text_secondary },
  dot: { width: 5, height: 5, borderRadius: 2.5, backgroundColor: theme.brand_important },
  unseen: { opacity: 0 },
  tip: { position: 'absolute', width: TIP.width },
  pointer: {
    width: 0,
    borderBottomWidth: TIP.pointer,
    borderLeftWidth: TIP.pointer / 2,
    borderRightWidth: TIP.pointer / 2,
    borderColor: 'transparent',
    borderBottomColor: TIP_COLOR,
  },
  turned: { transform: [{ rotate: '180deg' }] },
  bubble: { height: TIP.height, alignItems: 'center', justifyContent: 'center', borderRadius: theme.radius_md, backgroundColor: TIP_COLOR },
  tipText: { fontSize: theme.font_size_base, color: theme.color_text_base_inverse },
  legend: { flexWrap: 'wrap', gap: theme.h_spacing_sm, marginHorizontal: theme.h_spacing_lg, marginVertical: theme.v_spacing_md },
  legendText: { marginEnd: theme.h_spacing_md, fontSize: theme.font_size_caption_sm, color: theme.color_text_caption },
  block: { width: 14, height: 14 },
}));
