/**
 * Describes the check-in screen's small tiles, its two tabs, the round button and the stamp. The
 * button and stamp are kept apart as constants and enter the export as scenes.
 */
const blue = '#027BDE';
const red = '#E5533D';

/**
 * Has no `color`, because recolour would turn the gradient's two blues into one.
 */
const button = {
  width: 140,
  height: 140,
  svg: `<linearGradient id="down" x2="0" y2="1"><stop stop-color="#36A3FA"/><stop offset="1" stop-color="${blue}"/></linearGradient>
    <circle cx="70" cy="70" r="70" fill="${blue}" fill-opacity=".12"/><circle cx="70" cy="70" r="60" fill="url(#down)"/>`,
};

/**
 * Turned 18 degrees anticlockwise about its centre. The outer ring reaches 52 + 3.5 / 2 = 53.75
 * from there, just inside the half width of 55.
 */
const stamp = {
  width: 110,
  height: 110,
  color: red,
  svg: `<g transform="rotate(-18 55 55)" fill="none" stroke="${red}">
    <circle cx="55" cy="55" r="52" stroke-width="3.5"/><circle cx="55" cy="55" r="45"/><path d="M16 38h78M16 72h78" stroke-width="1.5"/>
    <g fill="${red}" stroke="none" font-family="Noto Sans CJK SC, sans-serif" text-anchor="middle">
      <text x="55" y="63.5" font-size="23" font-weight="700">已签到</text>
      <text x="55" y="31" font-size="11">★ ★ ★</text><text x="55" y="88" font-size="11">★ ★ ★</text></g></g>`,
};

// The size of 18 holds for the tiles; the tabs of the same folder are drawn at 26.
module.exports = {
  tiles: { 'services/checkin/img': { ic_org: [blue, 'team'], ic_date: [blue, 'calendar days'] } },
  sizes: { 'services/checkin/img': 18 },
  tabs: { 'services/checkin/img': { endings: ['_blank', '_fill'], shapes: { check_in: 'pin + check', history: 'clock' } } },
  scenes: { 'services/checkin/img/checkin_bg': button, 'services/checkin/img/checkin_mark': stamp },
};
