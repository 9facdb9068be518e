// Draws a grey arrow to the upper left, its shaft from 14.5,14.5 to the corner at 4,4.
module.exports = {
  scenes: {
    'core/equipment/legacy/search/img/search_link': {
      width: 18,
      height: 18,
      color: '#A2A2A2',
      svg: '<path d="M14.5 14.5 4 4m0 8V4h8" fill="none" stroke="#A2A2A2" stroke-width="1.5" stroke-linecap="round" stroke-linejoin="round"/>',
    },
  },
};
