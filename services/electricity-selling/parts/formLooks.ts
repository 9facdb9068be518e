export const REQUIRED = { required: true } as const;

export const REQUIRED_PHONE = { keyboardType: 'phone-pad', rules: { required: true, type: 'phone' } } as const;

/** For the row of a reason or an opinion. */
export const TALL_TEXT = {
  multiline: true,
  contentStyle: { minHeight: 120, textAlignVertical: 'top' },
  labelStyle: { alignSelf: 'flex-start', marginTop: 8 },
} as const;
