/** Yes and no in the selling service's words. */
export const CommonBooleanValue = { true: '1', false: '0' } as const;

/** The radios of such a field. */
export const yesOrNo = (yes: string, no: string) => [
  { value: CommonBooleanValue.true, label: yes },
  { value: CommonBooleanValue.false, label: no },
];
