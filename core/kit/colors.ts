import { appThemeOverrides } from './theme';

// Fixed colours by name, for what is drawn outside a theme.
export const separator = appThemeOverrides.fill_separator;
export const background = appThemeOverrides.fill_body;
export const coverBackground = appThemeOverrides.fill_mask;
export const accent = appThemeOverrides.brand_primary;
export const primary = appThemeOverrides.brand_primary;
export const focus = '#3C5EAE';
export const darkText = appThemeOverrides.color_text_base;
export const lightText = appThemeOverrides.color_text_secondary;
export const radioActive = '#008CE4';
export const radioNormal = '#8BCDFF';
export const chart = appThemeOverrides.chart_color_base_array;
export const level = ['#E45D5A', '#FE6507', '#FDA400', '#7EC6A1', '#4A8EDF'] as const;
export const warn = appThemeOverrides.brand_error;
export const refresh = chart;
export const tag = '#F6E16A';
