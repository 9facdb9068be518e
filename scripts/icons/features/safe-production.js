/**
 * Draws two opposite arrows and a small tick, both in one blue. The arrows have half a head each
 * and are the same line turned by 180 degrees about 20,12, so moving one means mirroring the
 * change in the other.
 */
const blue = '#027BDE';

module.exports = {
  scenes: {
    'services/safe-production/img/ic_arrow_swap': {
      width: 40,
      height: 24,
      color: blue,
      svg: `<path d="M4 9h32l-7-6M36 15H4l7 6" fill="none" stroke="${blue}" stroke-width="2" stroke-linecap="round" stroke-linejoin="round"/>`,
    },
    'core/ticket/img/checked': {
      width: 10,
      height: 10,
      color: blue,
      svg: `<path d="M1.2 5.2 4 8l4.8-6" fill="none" stroke="${blue}" stroke-width="1.7" stroke-linecap="round" stroke-linejoin="round"/>`,
    },
  },
};
