/**
 * Describes the tiles and scenes of the solar and monitoring screens in new-app. Small helpers
 * draw the line icons, the sort badge and the fuses, while draw supplies the panel in
 * default_elec_icon. pv.js reads the scene ending in hlx by its full key, so renaming that key
 * means changing it there too.
 */
const { draw } = require('../draw');

const blue = '#027BDE';
const grey = '#8C8C8C';

/**
 * The inner svg scales units of 24 to `size`, and the stroke with them: 1.8 becomes 1.5 at size 20
 * and 1.05 at size 14.
 */
const lines = (size, color, drawing) => ({
  width: size,
  height: size,
  color,
  svg: `<svg viewBox="0 0 24 24" fill="none" stroke="${color}" stroke-width="1.8" stroke-linecap="round" stroke-linejoin="round">${drawing}</svg>`,
});

/**
 * The opacity lies on the whole path, so fill and stroke fade as one; set on each of them, their
 * overlap would show as a darker rim.
 */
const badge = opacity => ({
  width: 22,
  height: 22,
  color: blue,
  svg: `<path d="M11 1.6l8.1 4.7v9.4L11 20.4l-8.1-4.7V6.3z" fill="${blue}" stroke="${blue}" stroke-width="2" stroke-linejoin="round" opacity="${opacity}"/>`,
});

/**
 * A wire from y 20 to 71 with a gap from 27 to 42, where the box sits, 3 to either side of x.
 */
const fuse = x => `<path d="M${x} 20v7m0 15v29"/><rect x="${x - 3}" y="27" width="6" height="15" rx="1.5" fill="${blue}"/>`;

// The panel is centred by numbers: 13 + 41 + 13 = 67. Its place goes into the opening tag that
// draw returns, so the replacement relies on that text starting with '<svg '.
module.exports = {
  tiles: {
    'new-app/features/pv/img': {
      ic_power: [blue, 'bolt'],
      ic_consumption: ['#27B6A8', 'factory'],
      ic_reverse_consumption: ['#FA8C16', 'tower'],
      ic_utilization: [blue, 'clock'],
      ic_efficiency: ['#27B6A8', 'gauge'],
      ic_power_progress: ['#5EB627', 'target'],
      ic_location: [blue, 'pin'],
    },
  },
  sizes: { 'new-app/features/pv/img': 24 },
  scenes: {
    'new-app/features/pv/img/ic_pick': lines(20, blue, '<path d="M4 9h16l-4.5-4.5M20 15H4l4.5 4.5"/>'),
    'new-app/img/sortIcon': lines(14, grey, '<path d="M8 20V4L3.5 8.5M16 4v16l4.5-4.5"/>'),
    'new-app/features/pv/img/ic_sort': badge(1),
    'new-app/features/pv/img/ic_sort_la': badge(0.14),
    'new-app/features/monitor/img/default_elec_icon': {
      width: 67,
      height: 67,
      color: blue,
      svg: `<rect width="67" height="67" fill="${blue}" fill-opacity=".08"/>
        ${draw(blue, 'panel').replace('<svg ', '<svg x="13" y="13" width="41" height="41" opacity=".7" ')}`,
    },
    'new-app/features/monitor/img/hlx': {
      width: 77,
      height: 74,
      color: blue,
      svg: `<g fill="none" stroke="${blue}" stroke-width="1.8" stroke-linecap="round" stroke-linejoin="round">
        <rect x="4" y="9" width="69" height="50" rx="6" fill="${blue}" fill-opacity=".12"/>
        <path d="M17 20h43M38.5 20V2" stroke-width="2.6"/>${[18, 31.7, 45.3, 59].map(fuse).join('')}</g>`,
    },
  },
};
