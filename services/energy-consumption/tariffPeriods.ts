/** The tariff's times of day, in the order in which the replies number them. */
export const TARIFF_PERIODS = [
  { name: '尖', color: '#FF6666' },
  { name: '峰', color: '#3090FF' },
  { name: '平', color: '#58DBC5' },
  { name: '谷', color: '#FFBE4C' },
];
