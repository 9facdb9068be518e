/**
 * Describes icons whose sizes differ within one folder. A tile takes its size from its folder, so
 * these are scenes instead, each with a size of its own. Most come from draw through `icon`; the
 * white picker is drawn by hand and written into two folders.
 */
const { draw } = require('../draw');

const blue = '#027BDE';

const picker = {
  width: 20,
  height: 20,
  color: '#FFFFFF',
  svg: `<g fill="none" stroke="#FFFFFF" stroke-width="1.5" stroke-linecap="round" stroke-linejoin="round">
    <circle cx="10" cy="10" r="8"/><path d="m6.5 8.5 3.5 3.5 3.5-3.5"/></g>`,
};

/**
 * draw returns a whole svg with a viewBox of 24 but no width or height, so it fills the scene
 * around it. Its lines scale along: 1.5 becomes 1.125 at size 18 and 4.5 at size 72.
 */
const icon = (size, color, composition) => ({ width: size, height: size, color, svg: draw(color, composition) });

module.exports = {
  scenes: {
    'services/energy-state/img/ic_picker': picker,
    'services/energy-state/img/ic_capacity': icon(28, blue, 'bolt'),
    'services/energy-state/img/ic_switch_board': icon(28, '#3DB86A', 'cabinet'),
    'services/energy-state/img/ic_transformer': icon(28, '#E8971B', 'transformer'),
    'services/energy-state/img/ic_electric_load': icon(18, blue, 'gauge'),
    'services/energy-state/img/ic_pf': icon(18, blue, 'pulse'),
    'services/energy-state/img/ic_energy_analyze': icon(18, blue, 'meter'),
    'services/energy-state/img/ic_electirc_charge': icon(18, blue, 'wallet'),
    'services/energy-state/img/ic_date': icon(24, '#6D6D6D', 'calendar days'),
    'services/distribution-ops/img/ic_picker': picker,
    'services/distribution-ops/img/ic_transformer_big': icon(72, blue, 'transformer'),
    'services/analysis-report/img/ic_file': icon(20, blue, 'doc lines'),
  },
};
