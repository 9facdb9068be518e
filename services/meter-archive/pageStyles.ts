import { StyleSheet } from '~/core/kit/StyleSheet';

export const pageStyles = StyleSheet.create({
  page: { flex: 1, backgroundColor: 'white' },
  bottomButton: { margin: 12 },
});
