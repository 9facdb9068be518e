/**
 * Supplies the tab icons, the page header and the two trend arrows of the energy consumption
 * service. The header puts faint circles, a skyline and text below three drawings from placed, all
 * in white, so that opacity alone tells them apart.
 */
const { placed } = require('../draw');

const white = '#FFFFFF';

/**
 * Uses the same colour for the stroke and for `color`, so recolouring cannot change it. The path
 * must keep 0.9, half the stroke, away from the edges of 12 by 14.
 */
const arrow = (color, path) => ({
  width: 12,
  height: 14,
  color,
  svg: `<path d="${path}" fill="none" stroke="${color}" stroke-width="1.8" stroke-linecap="round" stroke-linejoin="round"/>`,
});

// The skyline begins and ends at y 130, the lower edge, and the circles are centred on it, so the
// edge cuts them in half.
module.exports = {
  tabs: {
    'services/energy-consumption/img': {
      endings: ['', '_active'],
      shapes: { ic_home_page: 'home', ic_monitor: 'screen', ic_target: 'gauge', ic_user: 'user' },
    },
  },
  scenes: {
    'services/energy-consumption/img/home_page_header': {
      width: 375,
      height: 130,
      color: white,
      svg: `<g fill="${white}">
        <circle cx="290" cy="130" r="118" fill-opacity=".05"/><circle cx="290" cy="130" r="78" fill-opacity=".05"/>
        <path d="M0 130v-18h30v-12h26v16h34v-8h40v10h36v12z" fill-opacity=".08"/>
        <g font-family="Noto Sans CJK SC, sans-serif"><text x="24" y="54" font-size="22" font-weight="bold">工厂能耗</text>
        <text x="24" y="79" font-size="13" fill-opacity=".8">能源管理，节能降耗</text></g></g>
        ${placed(232, 38, 104, 'factory', 0.9)}${placed(178, 68, 68, 'tower', 0.5)}${placed(332, 94, 40, 'leaf', 0.5)}`,
    },
    'services/energy-consumption/analysis/img/ic_up': arrow('#EE4455', 'M6 12.5V1.5M1.5 6 6 1.5 10.5 6'),
    'services/energy-consumption/analysis/img/ic_down': arrow('#3DB86A', 'M6 1.5v11M1.5 8 6 12.5 10.5 8'),
  },
};
