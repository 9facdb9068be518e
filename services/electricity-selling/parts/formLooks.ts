export const REQUIRED = { required: true } as const;

export const REQUIRED_PHONE = { keyboardType: 'phone-pad', rules: { required: true, type: 'phone' } } as const;

/** For the row of a reason or an opinion. */
export const TALL_TEXT = {
  multiline: true,
  contentStyle: { minHeight: 120, textAlignVertical: 'top' },
  labelStyle: { alignSelf: 'flex-start', marginTop: 8 },
} as const;

/** Six characters fit on one line by taking from the gap, so the row's content stays in line with the others. */
export const LONG_LABEL = { width: 88, marginEnd: 4 };
