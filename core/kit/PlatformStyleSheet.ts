/*
 * Adds a ready-made `fill` style to StyleSheet and re-exports the result.
 */
import { StyleSheet } from './StyleSheet';

const { fill } = StyleSheet.create({ fill: { flex: 1, alignSelf: 'stretch' } });

export const PlatformStyleSheet = { ...StyleSheet, fill };

export const { create, hairlineWidth } = PlatformStyleSheet;
