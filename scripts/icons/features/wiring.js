/**
 * Draws a wiring scheme in one blue: two overlapping circles feed a bar at y 44, from which four
 * feeders hang.
 */
const blue = '#027BDE';

/**
 * The second path ends in an arrowhead at y 74: it draws one barb, moves back to the tip and draws
 * the other.
 */
const feeder = x => `<path d="M${x} 44v9M${x} 63v11l-3.5-5m3.5 5 3.5-5"/><rect x="${x - 3}" y="53" width="6" height="10" fill="${blue}"/>`;

// The feeders stand 22 apart, with 11 left at both ends of the bar from 16 to 104.
module.exports = {
  scenes: {
    'services/wiring/img/wiring_item': {
      width: 120,
      height: 84,
      color: blue,
      svg: `<rect width="120" height="84" rx="4" fill="${blue}" fill-opacity=".07"/>
        <g fill="none" stroke="${blue}" stroke-width="1.4" stroke-linecap="round" stroke-linejoin="round">
        <path d="M60 7v7M60 37v7"/><circle cx="60" cy="21" r="7"/><circle cx="60" cy="30" r="7"/>
        <path d="M16 44h88" stroke-width="2.6"/>${[27, 49, 71, 93].map(feeder).join('')}</g>`,
    },
  },
};
