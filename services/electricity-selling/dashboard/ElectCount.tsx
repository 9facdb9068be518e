import { Fragment } from 'react';
import { Text, useWindowDimensions, View } from 'react-native';

import { AnalysisEmpty } from '~/core/analysis/AnalysisView';
import { useAnalysis } from '~/core/analysis/useAnalysis';
import { sumOf } from '~/core/figure/arithmetic';
import { figureSize } from '~/core/figure/figureSize';
import { formatFigure } from '~/core/figure/formatFigure';
import { Divider } from '~/core/kit/Divider';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';

import { TEN_THOUSAND } from '../figures/units';
import { listRowsToTotal, type BoardArgs } from './endpoints';
import { QUANTITIES, UNIT } from './quantities';

const FONT = 18;
const TOTAL = { divisor: TEN_THOUSAND, decimals: 2, grouping: true };

/** The three quantities, added up over the period. */
export function ElectCount(args: BoardArgs) {
  const styles = useThemedStyles(totalStyles, []);
  const width = useWindowDimensions().width / QUANTITIES.length - 8;
  const analysis = useAnalysis(listRowsToTotal, args);
  const { data: rows, failed } = analysis;
  if (failed) return <AnalysisEmpty analysis={analysis} style={styles.failed} />;
  const totals = QUANTITIES.map(({ field }) => (rows ? formatFigure(sumOf(rows.map(row => row[field])) ?? 0, TOTAL) : ''));
  const fontSize = figureSize(totals, width, FONT);
  return (
    <View style={styles.totals}>
      {QUANTITIES.map(({ field, name, color }, at) => (
        <Fragment key={field}>
          {at > 0 && <Divider vertical />}
          <View style={styles.total}>
            <Text style={styles.name}>{name}</Text>
            <Text style={styles.unit}>{UNIT}</Text>
            <Text style={[styles.sum, { color, fontSize }]}>{totals[at]}</Text>
          </View>
        </Fragment>
      ))}
    </View>
  );
}

const totalStyles = styleFactory(theme => ({
  totals: { flexDirection: 'row', paddingVertical: theme.v_spacing_md },
  failed: { minHeight: 88 },
  total: { flex: 1, alignItems: 'center' },
  name: { fontSize: theme.font_size_base, color: theme.color_text_base },
  unit: { fontSize: theme.font_size_icontext, color: theme.color_text_secondary },
  sum: { minHeight: 26, marginTop: theme.v_spacing_xs, fontWeight: 'bold' },
}));
