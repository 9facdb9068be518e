/** The parts of a day that have a price of their own, from the dearest on. */
export const TIME_SLOTS = [
  { key: 'jf', label: '尖', color: '#DE3202' },
  { key: 'gf', label: '峰', color: '#FA8C16' },
  { key: 'ps', label: '平', color: '#027BDE' },
  { key: 'dg', label: '谷', color: '#27B6A8' },
  { key: 'sg', label: '深谷', color: '#5EB627' },
] as const;
