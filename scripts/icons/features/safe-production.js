const blue = '#027BDE';

module.exports = {
  scenes: {
    'services/safe-production/img/checked': {
      width: 10,
      height: 10,
      color: blue,
      svg: `<path d="M1.2 5.2 4 8l4.8-6" fill="none" stroke="${blue}" stroke-width="1.7" stroke-linecap="round" stroke-linejoin="round"/>`,
    },
  },
};
