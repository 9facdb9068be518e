/**
 * Draws a rating star filled and unfilled from one outline, so that the two cover the same place
 * when swapped.
 */
const outline = 'M14 2.5l3.5 7.4 8 1.1-5.9 5.6 1.5 8L14 20.7l-7.1 3.9 1.5-8L2.5 11l8-1.1z';

/**
 * With the fill 'none' the inside stays transparent and shows what lies behind.
 */
const star = (color, fill) => ({
  width: 28,
  height: 28,
  color,
  svg: `<path d="${outline}" fill="${fill}" stroke="${color}" stroke-width="1.6" stroke-linejoin="round"/>`,
});

module.exports = {
  scenes: {
    'services/one-click-repair/img/star_filled': star('#FFB400', '#FFB400'),
    'services/one-click-repair/img/star_unfilled': star('#BFBFBF', 'none'),
  },
};
