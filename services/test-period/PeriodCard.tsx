/*
 * Draws one device's test period: its name and the days left on top, then a picture and the name
 * of the test's kind beside the place and the two dates. The card turns `days` into an optional
 * number and hands it to `DayCell`, which picks the colour by urgency. Both take their looks from
 * the same `cardStyles`.
 */
import { Image, Text, View } from 'react-native';

import { readFigure } from '~/core/figure/readFigure';
import { styleFactory, useTheme, useThemedStyles } from '~/core/kit/ThemeProvider';

import type { Period } from './endpoints';
import insulation from './img/ic_insulation.png';
import transformer from './img/ic_transformer.png';

/**
 * Only `byqsy` gets the transformer picture; every other kind, or none, falls back to the
 * insulation one.
 */
export function PeriodCard({ period: { sbmc, days, sylx, sylxmc, facmc, lastdate, nextdate } }: { period: Period }) {
  const styles = useThemedStyles(cardStyles, []);
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <Text style={styles.name}>{sbmc}</Text>
        <DayCell day={readFigure(days)} />
        <Text style={styles.line}>天</Text>
      </View>
      <View style={styles.body}>
        <View style={styles.kind}>
          <View style={styles.frame}>
            <Image source={sylx === 'byqsy' ? transformer : insulation} style={styles.picture} />
          </View>
          <Text style={styles.kindName}>{sylxmc}</Text>
        </View>
        <View style={styles.facts}>
          <Text style={styles.line}>{facmc}</Text>
          <Text style={styles.line}>上次试验时间：{lastdate}</Text>
          <Text style={styles.line}>下次试验时间：{nextdate}</Text>
        </View>
      </View>
    </View>
  );
}

/**
 * In days, and exclusive: 29 is marked as soon, 30 is not.
 */
const SOON = 30;

/** The days that are left, like the leaf of a flip calendar. */
function DayCell({ day }: { day?: number }) {
  const theme = useTheme();
  const styles = useThemedStyles(cardStyles, []);
  // An unknown number counts as endlessly far off, so it gets the normal colour and reads `--`. A
  // 0 is kept as a number.
  const left = day ?? Infinity;
  // Overdue is tested first, as negative numbers are below `SOON` as well: -1 takes the theme's
  // error colour, 0 to 29 the lighter red.
  const color = left < 0 ? theme.brand_error : left < SOON ? '#EA6767' : theme.color_text_base;
  return (
    <View style={styles.leaf}>
      <View style={styles.fold} />
      <Text style={[styles.days, { color }]}>{day ?? '--'}</Text>
    </View>
  );
}

/**
 * `fold` is positioned absolutely at half the leaf's height, so it takes no room, and being drawn
 * before the number it lies behind the digits.
 */
const cardStyles = styleFactory(theme => ({
  card: {
    gap: theme.v_spacing_sm,
    marginHorizontal: theme.h_spacing_sm,
    marginTop: theme.v_spacing_sm,
    padding: theme.h_spacing_md,
    borderRadius: theme.radius_lg,
    backgroundColor: theme.fill_base,
  },
  head: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  name: { flex: 1, fontSize: theme.font_size_caption, fontWeight: 'bold', color: theme.color_text_base },
  leaf: { minWidth: 36, paddingHorizontal: 4, borderWidth: 1, borderColor: theme.border_color_base, borderRadius: theme.radius_sm },
  fold: { position: 'absolute', top: '50%', left: 0, right: 0, height: theme.border_width_sm, backgroundColor: theme.fill_disabled },
  days: { textAlign: 'center', fontSize: 18, lineHeight: 26, fontWeight: 'bold' },
  body: { flexDirection: 'row', gap: theme.h_spacing_md },
  kind: { width: 76, alignItems: 'center', gap: 4 },
  frame: { padding: 8, borderRadius: theme.radius_md, backgroundColor: theme.fill_grey },
  picture: { width: 36, height: 36 },
  kindName: { textAlign: 'center', fontSize: theme.font_size_caption_sm, color: theme.color_text_caption },
  facts: { flex: 1, justifyContent: 'space-between', gap: 4 },
  line: { fontSize: theme.font_size_base, color: theme.color_text_base },
}));
