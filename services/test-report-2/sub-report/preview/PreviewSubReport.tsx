import { get } from 'react-hook-form';
import { Text, View, type StyleProp, type TextStyle } from 'react-native';

import { useFieldValue, useFormValue } from '~/core/form/useFormValue';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { Grid } from '~/services/test-report/grid/Grid';

import type { SectionScheme } from '../../records';
import { GroupHeading, SectionHeading } from '../headings';
import { getSegment } from '../segments';
import { SubReportSection } from '../SubReportSection';
import type { Block, Reading } from './blocks';
import { blocksOf } from './layouts';

/** The sections of the sub-report in the form around as a document: test data in the tables of their type, all else as rows. */
export function PreviewSubReport({ scheme }: { scheme: readonly SectionScheme[] }) {
  const styles = useThemedStyles(previewStyles, []);
  const units = useFieldValue<number | undefined>('segments.sysj') ?? 0;
  return scheme.map((section, at) => {
    const blocks = blocksOf(section, { scheme, units });
    if (!blocks) return <SubReportSection key={at} scheme={section} editable={false} />;
    return (
      <View key={at} style={blocks.length > 0 && styles.sheet}>
        {blocks.map((block, nth) => (
          <BlockView key={nth} block={block} />
        ))}
      </View>
    );
  });
}

function BlockView({ block }: { block: Block }) {
  const styles = useThemedStyles(previewStyles, []);
  if ('section' in block) return <SectionHeading name={block.section} onWhite />;
  if ('group' in block) return <GroupHeading name={block.group} />;
  if ('table' in block) {
    return (
      <Grid
        rows={block.table}
        looks="document"
        style={styles.table}
        drawValue={(reading, style) => <ReadingText {...reading} style={style} />}
      />
    );
  }
  return (
    <View style={styles.facts}>
      {Object.entries(block.facts).map(([label, { value }]) => (
        <Text key={label} style={styles.label}>
          {label} <ReadingText {...value} style={styles.fact} />
        </Text>
      ))}
    </View>
  );
}

function ReadingText({ field, segment, before = '', after = '', style }: Reading & { style: StyleProp<TextStyle> }) {
  const text = useFormValue(values => (field ? getSegment(get(values, field), segment) : undefined));
  return <Text style={style}>{before + (text ?? '--') + after}</Text>;
}

const previewStyles = styleFactory(theme => ({
  sheet: { marginTop: theme.v_spacing_sm, paddingBottom: theme.v_spacing_xs, backgroundColor: theme.fill_base },
  table: { marginHorizontal: theme.h_spacing_lg, marginBottom: theme.v_spacing_md },
  facts: { flexDirection: 'row', gap: theme.h_spacing_sm, marginHorizontal: theme.h_spacing_lg, marginBottom: theme.v_spacing_sm },
  label: { flex: 1, fontSize: theme.font_size_caption_sm, color: theme.color_text_caption },
  fact: { color: theme.color_text_base },
}));
