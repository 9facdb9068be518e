/**
 * Supplies index.js with the tab icons and two scenes of the architecture service. A tab shape is
 * drawn twice, so ic_home gives ic_home.png and ic_home_active.png. Both scenes hold one colour
 * and name it as `color`, which lets recolour reset the tint of faint pixels while their differing
 * opacities live on in alpha.
 */
const { placed } = require('../draw');

const white = '#FFFFFF';
const blue = '#027BDE';

// In home_header the circles are centred on the lower edge, y 170, so just their upper halves
// show. placed sets the stroke to 45 / 136 for the large building and 45 / 38 for the leaf, which
// is 1.875 points for both once scaled.
module.exports = {
  tabs: {
    'services/architecture/img': {
      endings: ['', '_active'],
      shapes: { ic_home: 'home', ic_monitor: 'screen', ic_energy_conservation: 'leaf', ic_analysis: 'pie', ic_mine: 'user' },
    },
  },
  scenes: {
    'services/architecture/img/home_header': {
      width: 374,
      height: 170,
      color: white,
      svg: `<g fill="${white}">
        <circle cx="284" cy="170" r="146" fill-opacity=".05"/><circle cx="284" cy="170" r="98" fill-opacity=".05"/>
        <path d="M0 170v-24h22v-18h24v28h18v-14h30v10h20v-26h26v30h32v14z" fill-opacity=".08"/>
        <g font-family="Noto Sans CJK SC, sans-serif"><text x="24" y="66" font-size="22" font-weight="bold">建筑能耗</text>
        <text x="24" y="91" font-size="13" fill-opacity=".8">分项计量，绿色节能</text></g></g>
        ${placed(216, 50, 136, 'building', 0.9)}${placed(166, 112, 66, 'building', 0.5)}${placed(334, 136, 38, 'leaf', 0.5)}`,
    },
    'services/architecture/img/ic_wiring': {
      width: 53,
      height: 45,
      color: blue,
      svg: `<g fill="none" stroke="${blue}" stroke-width="1.6" stroke-linecap="round" stroke-linejoin="round">
        <path d="M26.5 1v4M26.5 20v4M8 24v6m0 6v8M26.5 24v6m0 6v8M45 24v6m0 6v8"/><path d="M3 24h47" stroke-width="2.4"/>
        <g fill="${blue}" fill-opacity=".16"><circle cx="26.5" cy="9.5" r="4.5"/><circle cx="26.5" cy="15.5" r="4.5"/>
        <path d="M5 30h6v6H5zM23.5 30h6v6h-6zM42 30h6v6h-6z"/></g></g>`,
    },
  },
};
