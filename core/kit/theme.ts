/*
 * Holds the look of the legacy controls as one flat record of colours, sizes and icon descriptors,
 * with a second, partial record of the application's own values to lay over it. The record's type
 * is taken from the default values, and the partial one is checked against that type. No colour is
 * derived from another: the primary, link and navigation header colours each spell out the same
 * blue, so a change to one leaves the others as they are.
 */
import type { IconDescriptor } from './Icon';
import { LegacyIonicons } from './icons/LegacyIonicons';
import { StyleSheet } from './StyleSheet';

/**
 * Gives a description of the icon and not an element, so the values can live in a plain module and
 * whoever draws the icon picks its size and colour. The name is an ordinary string here, so the
 * compiler does not catch a misspelt one.
 */
const ionicon = (name: string): IconDescriptor => ({ type: LegacyIonicons, name });

/**
 * The theme holds this very array and not a copy, so the read-only type keeps its users from
 * sorting or extending it for all others. The type fixes no length, which lets an override bring
 * more or fewer colours.
 */
const chartColors: readonly string[] = ['#027BDE', '#52C41A', '#F8BC49', '#EE4455'];

/** Every colour, size and stock icon that the legacy controls and screens read, by key. */
export const defaultTheme = {
  brand_primary: '#027BDE',
  brand_warning: '#F8BC49',
  brand_error: '#EE4455',
  brand_success: '#3DB86A',
  brand_important: '#FF4D4F',
  brand_destructive: '#EE4455',

  color_text_base: '#333333',
  color_text_base_inverse: '#FFFFFF',
  color_text_secondary: '#A2A2A2',
  color_text_caption: '#888888',
  color_text_disabled: '#999999',
  color_text_placeholder: '#B3B3B3',
  color_text_paragraph: '#4A4A4A',
  color_link: '#027BDE',
  color_icon_base: '#9B9B9B',
  color_navigation_header: '#027BDE',

  fill_base: '#FFFFFF',
  fill_body: '#F5F5F9',
  fill_grey: '#F4F4F7',
  fill_disabled: '#EBEBEF',
  fill_mask: 'rgba(0,0,0,0.4)',
  fill_separator: '#DDDDDD',

  border_color_base: '#D5D5DB',
  border_width_sm: StyleSheet.hairlineWidth,
  border_width_md: 1,
  border_width_lg: 2,

  radius_xs: 2,
  radius_sm: 4,
  radius_md: 6,
  radius_lg: 8,

  font_size_icontext: 10,
  font_size_caption_sm: 12,
  font_size_base: 14,
  font_size_subhead: 14,
  font_size_caption: 16,
  font_size_heading: 16,

  h_spacing_sm: 8,
  h_spacing_md: 12,
  h_spacing_lg: 16,
  v_spacing_xs: 4,
  v_spacing_sm: 8,
  v_spacing_md: 12,
  v_spacing_lg: 16,
  v_spacing_xl: 24,

  icon_size_xs: 14,
  icon_size_sm: 18,
  icon_size_md: 22,
  icon_size_lg: 26,
  icon_size_xl: 32,

  button_height: 44,
  button_height_sm: 30,
  button_font_size: 16,
  button_font_size_sm: 14,
  list_item_height: 48,
  list_header_height: 40,
  list_footer_height: 32,
  segmented_control_height: 32,
  tree_node_height: 44,
  tree_node_start_offset_per_level: 18,

  tree_node_fill_selected: '#BAE7FF',
  tree_node_text_color_selected: '#333333',

  chart_color_base_array: chartColors,

  message_icon_warn: ionicon('ios-warning'),
  message_icon_error: ionicon('ios-close-circle'),
  message_icon_success: ionicon('ios-checkmark-circle'),
  radio_icon_on: ionicon('ios-radio-button-on'),
  radio_icon_off: ionicon('ios-radio-button-off'),
  search_bar_icon: ionicon('ios-search'),
  search_bar_close_icon: ionicon('ios-close-circle'),
  steps_icon_error: ionicon('ios-close'),
  steps_icon_finish: ionicon('ios-checkmark'),
  steps_icon_wait: ionicon('ios-time'),
  tag_icon_close: ionicon('ios-close'),
  tree_node_arrow_icon_expanded: ionicon('md-arrow-dropdown'),
  tree_node_arrow_icon_collapsed: ionicon('md-arrow-dropright'),
};

/**
 * Follows the default record: a key added there is at once part of the type and open to overrides.
 * Colours widen to string and sizes to number, so an override may hold any value of the same kind.
 * Laid over the defaults, `fill_body` turns from #F5F5F9 to #E9E9EF, while `button_height`, which
 * has no override, stays 44.
 */
export type ThemeRecord = Readonly<typeof defaultTheme>;

/** The application's own values: laid over the default ones at the root, and read as they are by charts and stack headers. */
export const appThemeOverrides = {
  brand_primary: '#027BDE',
  brand_warning: '#F8BC49',
  brand_error: '#EE4455',
  brand_important: '#FF4D4F',
  brand_destructive: '#EE4455',
  color_text_base: '#4A4A4A',
  color_text_secondary: '#A2A2A2',
  fill_body: '#E9E9EF',
  fill_mask: 'rgba(100,100,100,0.7)',
  fill_separator: '#ccc',
  tree_node_fill_selected: '#bae7ff',
  tree_node_text_color_selected: '#4A4A4A',
  chart_color_base_array: ['#46B3F7', '#48F5A9', '#F6E16A', '#84FDFE'] as readonly string[],
  color_navigation_header: '#027BDE',
} satisfies Partial<ThemeRecord>;
