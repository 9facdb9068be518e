import { LinearGradient } from 'expo-linear-gradient';
import type { ReactNode } from 'react';
import { type DimensionValue, Text, View, type ViewProps, type ViewStyle } from 'react-native';

import { StyleSheet } from '~/core/kit/StyleSheet';
import { styleFactory, useTheme, useThemedStyles } from '~/core/kit/ThemeProvider';

import { OneService } from './OneService';
import type { GroupNode } from './registry';
import type { AnyModule } from './serviceModule';
import { SERVICE_DISPLAY_NUM_PER_LINE } from './slice';

/** A module, or the key of a registered service. */
export type ServiceBarItem = string | AnyModule;

export interface ServiceBarSection {
  key?: string;
  name: string;
  services: readonly ServiceBarItem[];
}

interface ServiceBarProps extends Omit<ViewProps, 'children'> {
  numColumns?: number;
  /** Either one list of tiles, or several under headings. */
  services?: readonly ServiceBarItem[];
  sections?: readonly ServiceBarSection[];
  /** Draws a cell's content in place of the standard tile. */
  renderItem?: (cell: { item: ServiceBarItem; section?: ServiceBarSection }) => ReactNode;
}

export const keyOfItem = (item: ServiceBarItem) => (typeof item === 'string' ? item : item.key);

/** The sections of a group, as the bar takes them. */
export const barSections = (group?: GroupNode): ServiceBarSection[] =>
  (group?.sections ?? []).map(section => ({ ...section, services: section.services.map(({ module }) => module) }));

/** Services in columns. */
export function ServiceBar({
  numColumns = SERVICE_DISPLAY_NUM_PER_LINE,
  services,
  sections,
  renderItem,
  style,
  ...props
}: ServiceBarProps) {
  const styles = useThemedStyles(barStyles, []);
  const cell = { width: `${100 / numColumns}%` as DimensionValue };

  const draw = (item: ServiceBarItem, section?: ServiceBarSection) => {
    const key = keyOfItem(item);
    if (!renderItem)
      return <OneService key={key} {...(typeof item === 'string' ? { serviceKey: item } : { service: item })} style={cell} />;
    return (
      <View key={key} style={cell}>
        {renderItem({ item, section })}
      </View>
    );
  };

  return (
    <View {...props} style={StyleSheet.compose<ViewStyle>(styles.bar, style)}>
      {services?.map(item => draw(item))}
      {sections?.map((section, index) => [
        <SectionHeader key={section.key ?? `__sec_${index}`} name={section.name} />,
        section.services.map(item => draw(item, section)),
      ])}
    </View>
  );
}

function SectionHeader({ name }: { name: string }) {
  const { brand_primary } = useTheme();
  const styles = useThemedStyles(barStyles, []);
  return (
    <View style={styles.header}>
      <LinearGradient colors={[`${brand_primary}26`, brand_primary]} style={styles.mark} />
      <Text style={styles.title}>{name}</Text>
    </View>
  );
}

const barStyles = styleFactory(theme => ({
  bar: { flexDirection: 'row', flexWrap: 'wrap', backgroundColor: theme.fill_base },
  header: {
    width: '100%',
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: theme.h_spacing_md,
    paddingTop: theme.v_spacing_md,
    paddingBottom: theme.v_spacing_xs,
  },
  mark: { width: 4, height: theme.font_size_caption_sm, marginEnd: theme.h_spacing_sm, borderRadius: 2 },
  title: { fontSize: theme.font_size_caption_sm, fontWeight: '900', color: theme.color_text_base },
}));
