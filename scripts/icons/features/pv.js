/**
 * Describes the solar service's tiles, tabs and scenes, the last ranging from status icons of 15
 * points to a header 375 wide. Single icons come from draw, and the panels in the header from
 * placed, which keeps their lines equally wide at sizes 84, 54 and 50. One scene is taken over
 * from pv-dashboards.js.
 */
const { draw, placed } = require('../draw');

const blue = '#027BDE';

/**
 * Makes a scene of a composition, so that it can have another size than the folder's tiles. The
 * drawing's 24 units stretch to `size`.
 */
const icon = (size, color, composition) => ({ width: size, height: size, color, svg: draw(color, composition) });
const statusIcon = composition => icon(15, '#FFFFFF', composition);

/**
 * Draws two faint halos and then the disc over them. Radius 14 gives circles of 36.4, 23.8 and 14;
 * a factor above 1 makes a halo of opacity 0.08, and the factor 1 the disc of 0.7.
 */
const sun = (x, y, radius) =>
  [2.6, 1.7, 1]
    .map(times => `<circle cx="${x}" cy="${y}" r="${radius * times}" fill="#FFFFFF" fill-opacity="${times > 1 ? 0.08 : 0.7}"/>`)
    .join('');

// The size of 30 holds for these tiles alone: the tabs of the same folder are 26, and ic_pv,
// listed in pictures.js for this folder, stays at 44. In default_station the panel is centred, as
// 41 + 38 + 41 = 120 and 11 + 38 + 11 = 60. The last scene is the very object from
// pv-dashboards.js, so an edit there changes both files.
module.exports = {
  tiles: {
    'services/pv/img': {
      ic_power_station_quantity: ['#E96E71', 'factory'],
      ic_installed_capacity: ['#70C5C1', 'panel'],
      ic_day_emission_reduction: ['#77CF8D', 'flame'],
      ic_day_plant: ['#A3D445', 'leaf'],
      ic_day_power_generation: ['#709CED', 'bolt'],
      ic_month_power_generation: ['#B293CE', 'calendar days'],
      ic_year_power_generation: ['#5BAECB', 'trend'],
      ic_total_power_generation: ['#E8971B', 'meter'],
    },
  },
  sizes: { 'services/pv/img': 30 },
  tabs: {
    'services/pv/img': {
      endings: ['_blank', '_fill'],
      shapes: {
        ic_tab_gl: 'home',
        ic_tab_lieb: 'doc lines',
        ic_tab_dt: 'pin',
        ic_tab_module: 'grid',
        ic_tab_monitor: 'screen',
        ic_tab_tb: 'pie',
        ic_tab_sb: 'cabinet',
        ic_tab_sy: 'wallet',
      },
    },
  },
  scenes: {
    'services/pv/img/ic_status_capacity': statusIcon('panel'),
    'services/pv/img/ic_status_state': statusIcon('power'),
    'services/pv/img/ic_status_power': statusIcon('bolt'),
    'services/pv/img/ic_status_date': statusIcon('clock'),
    'services/pv/img/ic_status_emission': statusIcon('flame'),
    'services/pv/img/ic_status_plant': statusIcon('leaf'),
    'services/pv/img/jpg': {
      width: 375,
      height: 110,
      color: '#FFFFFF',
      svg: `${sun(330, 28, 14)}<g fill="#FFFFFF" font-family="Noto Sans CJK SC, sans-serif">
        <text x="24" y="46" font-size="22" font-weight="bold">光伏监控</text>
        <text x="24" y="71" font-size="13" fill-opacity=".8">监测分析，高效发电</text></g>
        ${placed(226, 32, 84, 'panel', 0.9)}${placed(172, 60, 54, 'panel', 0.5)}${placed(312, 64, 50, 'panel', 0.5)}`,
    },
    'services/pv/img/default_station': {
      width: 120,
      height: 60,
      color: blue,
      svg: `<rect width="120" height="60" fill="${blue}" fill-opacity=".08"/>
        ${draw(blue, 'panel').replace('<svg ', '<svg x="41" y="11" width="38" height="38" opacity=".7" ')}`,
    },
    'services/pv/img/nbq': {
      width: 68,
      height: 74,
      color: blue,
      svg: `<g fill="none" stroke="${blue}" stroke-width="1.8" stroke-linecap="round" stroke-linejoin="round">
        <rect x="8" y="5" width="52" height="56" rx="6" fill="${blue}" fill-opacity=".12"/>
        <path d="M16 53 52 13M17 19h14m-14 6h14M35 45q4-9 8 0t8 0M20 61v8m14-8v8m14-8v8"/></g>`,
    },
    'services/pv/img/hlx': require('./pv-dashboards').scenes['new-app/features/monitor/img/hlx'],
  },
};
