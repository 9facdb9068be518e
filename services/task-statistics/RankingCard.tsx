/*
 * Draws one entry of a ranking as a card: the title and a round badge with the place on top, the
 * total on the left, and the parts it is made of on the right. The sum is shown as the entry gives
 * it and is not added up from the parts here. The caller's index counts from 0 and sets both the
 * number in the badge and its colour, so entries must arrive already in order.
 */
import { Fragment } from 'react';
import { Text, View } from 'react-native';

import { Divider } from '~/core/kit/Divider';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';

import { Card } from './Card';
import { colorOfPlace } from './colorOfPlace';
import type { RankingEntry } from './rankings';

/**
 * Ordered from first place down. Index 7 shows the number 8 but takes the colour at 4, the last
 * one, because colorOfPlace caps the index.
 */
const PLACE_COLORS = ['#E45D5A', '#FE6507', '#FDA400', '#7EC6A1', '#4A8EDF'];
/**
 * Height and minimum width of the badge; the radius is half of it, so a short number sits in a
 * circle and a longer one stretches it sideways.
 */
const BADGE = 26;

/** A unit or a person with its place, its total, and what that is made of. */
export function RankingCard({ entry: { title, sum, list }, index }: { entry: RankingEntry; index: number }) {
  const styles = useThemedStyles(cardStyles, []);
  const badge = (
    <View style={[styles.badge, { backgroundColor: colorOfPlace(PLACE_COLORS, index) }]}>
      <Text style={styles.place}>{index + 1}</Text>
    </View>
  );
  return (
    <Card title={title} extra={badge}>
      <View style={styles.columns}>
        <View style={styles.total}>
          <Text style={styles.text}>总计：</Text>
          <Text style={styles.sum}>{sum}</Text>
        </View>
        <Divider vertical />
        <View style={styles.parts}>
          {list.map((part, at) => (
            <Fragment key={part.title}>
              {at > 0 && <Divider />}
              <View style={styles.line}>
                <Text style={styles.text}>{part.title}</Text>
                <Text style={styles.text}>{part.count}</Text>
              </View>
            </Fragment>
          ))}
        </View>
      </View>
    </Card>
  );
}

const cardStyles = styleFactory(theme => ({
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: theme.h_spacing_sm,
    paddingHorizontal: theme.h_spacing_md,
    paddingVertical: theme.v_spacing_sm,
  },
  badge: { minWidth: BADGE, height: BADGE, borderRadius: BADGE / 2, alignItems: 'center', justifyContent: 'center' },
  place: { fontSize: theme.font_size_base, color: 'white' },
  columns: { flexDirection: 'row' },
  total: { flex: 2, flexDirection: 'row', alignItems: 'center', justifyContent: 'center' },
  sum: { fontSize: 22, fontWeight: 'bold', color: theme.brand_primary },
  parts: { flex: 3 },
  text: { fontSize: theme.font_size_base, color: theme.color_text_base },
}));
