import type { ReactNode } from 'react';
import { Text, View } from 'react-native';

import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';

import { ACCENT } from '../looks';
import { reportTitleOf } from '../titles';

export function ReportTitle({ typeName }: { typeName: string }) {
  const styles = useThemedStyles(headingStyles, []);
  return <Text style={styles.title}>{reportTitleOf(typeName)}</Text>;
}

/** On the grey of the screen, or on the white of a document. Its child stands at the far end. */
export function SectionHeading({ name, onWhite, children }: { name: string; onWhite?: boolean; children?: ReactNode }) {
  const styles = useThemedStyles(headingStyles, []);
  return (
    <View style={[styles.section, onWhite && styles.white]}>
      <Text style={styles.sectionName}>{name}</Text>
      {children}
    </View>
  );
}

export function GroupHeading({ name }: { name: string }) {
  const styles = useThemedStyles(headingStyles, []);
  return (
    <View style={[styles.group, styles.white]}>
      <View style={styles.mark} />
      <Text style={styles.groupName}>{name}</Text>
    </View>
  );
}

const headingStyles = styleFactory(theme => ({
  white: { backgroundColor: theme.fill_base },
  title: {
    padding: theme.v_spacing_lg,
    textAlign: 'center',
    fontSize: 18,
    fontWeight: 'bold',
    color: theme.color_text_base,
    backgroundColor: theme.fill_base,
  },
  section: { flexDirection: 'row', alignItems: 'center', minHeight: 44, paddingHorizontal: theme.h_spacing_lg },
  sectionName: { flex: 1, fontSize: theme.font_size_base, color: theme.color_text_base },
  group: { flexDirection: 'row', alignItems: 'center', gap: 6, minHeight: 44, paddingHorizontal: theme.h_spacing_lg },
  mark: { width: 3, height: 14, borderRadius: 2, backgroundColor: ACCENT },
  groupName: { flex: 1, fontSize: theme.font_size_caption, fontWeight: 'bold', color: theme.color_text_base },
}));
