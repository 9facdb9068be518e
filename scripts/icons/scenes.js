/**
 * Describes pictures as SVG markup, keyed by the path each stands for. The helpers return pieces
 * of markup as strings, and the table joins them inside templates, where later pieces cover
 * earlier ones. Coordinates are in the picture's own width and height. `place` nests a drawn shape
 * and thins its lines as it grows: at size 96 the stroke is 60 / 96 = 0.625, at 40 or less it
 * stays 1.5.
 */
const { draw } = require('./draw');

const white = '#FFFFFF';
/**
 * Serves both as fill inside the markup and as the `color` of a picture, so the two change
 * together.
 */
const brand = '#027BDE';

/** Shapes from the table, put into a larger picture with lines that do not grow as much. */
const place = (x, y, size, color, composition, opacity = 1) =>
  draw(color, composition)
    .replace('<svg ', `<svg x="${x}" y="${y}" width="${size}" height="${size}" opacity="${opacity}" `)
    .replace('stroke-width="1.5"', `stroke-width="${Math.min(1.5, 60 / size)}"`);

/**
 * Takes its colour from the `color` of the group around it. `words` and `looks` go in as raw
 * markup, so a `<` or `&` in the words must be escaped.
 */
const text = (x, y, size, words, looks = '') =>
  `<text x="${x}" y="${y}" font-family="Noto Sans CJK SC, sans-serif" font-size="${size}" fill="currentColor" ${looks}>${words}</text>`;

/**
 * The discs lie on one another, so the middle is the brightest: under three of them the white adds
 * up to 1 - 0.95³, about 0.14.
 */
const rings = (x, y, ...radii) => radii.map(r => `<circle cx="${x}" cy="${y}" r="${r}" fill="white" fill-opacity=".05"/>`).join('');

/**
 * Three parallel curves, 9 apart, that sag because y grows downwards: from [214, 66] to [306, 50]
 * the first has its control point at (260, 88) and passes through y = 73 halfway.
 */
const wires = (from, to) =>
  [0, 9, 18]
    .map(
      y =>
        `<path d="M${from[0]} ${from[1] + y}Q${(from[0] + to[0]) / 2} ${Math.max(from[1], to[1]) + 22 + y} ${to[0]} ${to[1] + y}" fill="none" stroke="white" stroke-opacity=".35"/>`,
    )
    .join('');

/** Larger pictures: {width, height, svg} in points. With a colour they are that colour in different strengths. */
module.exports = {
  'img/header_background': {
    width: 375,
    height: 180,
    color: white,
    svg: rings(330, 20, 60, 100, 150) + rings(20, 190, 50, 90),
  },
  'new-app/img/header_bg': {
    width: 375,
    height: 120,
    color: brand,
    svg: `<linearGradient id="down" x2="0" y2="1"><stop stop-color="${brand}"/><stop offset="1" stop-color="${brand}" stop-opacity="0"/></linearGradient><path d="M0 0h375v120H0z" fill="url(#down)"/>`,
  },
  'img/user': {
    width: 66,
    height: 66,
    svg: `<path d="M0 0h66v66H0z" fill="#DCEBF9"/><circle cx="33" cy="26" r="11.5" fill="#7DB6E8"/><path d="M10 66c1-16 10-24 23-24s22 8 23 24z" fill="#7DB6E8"/>`,
  },
  'img/search': {
    width: 160,
    height: 130,
    color: brand,
    svg: `<ellipse cx="80" cy="118" rx="56" ry="6" fill="${brand}" fill-opacity=".08"/>${place(24, 10, 96, brand, 'doc lines', 0.35)}${place(74, 50, 64, brand, 'glass', 0.8)}`,
  },
  'tabs/preview/img/ad_default': {
    width: 375,
    height: 171,
    color: white,
    svg: `${rings(320, 60, 70, 120, 180)}${wires([214, 66], [306, 50])}${wires([306, 50], [400, 70])}
      ${place(174, 58, 88, white, 'tower', 0.55)}${place(252, 40, 112, white, 'tower', 0.9)}
      <g color="white">${text(24, 76, 25, '安全用电', 'font-weight="700"')}${text(24, 108, 25, '高效运维', 'font-weight="700"')}${text(24, 133, 12, '配电 · 光伏 · 能耗', 'fill-opacity=".8"')}</g>`,
  },
  'tabs/preview/img/mine_services_login_require': {
    width: 375,
    height: 168,
    color: brand,
    svg: `${['route', 'wrench', 'meter', 'panel'].map((shape, at) => place(34 + at * 87, 24, 46, brand, shape, 0.45)).join('')}
      <g color="${brand}">${text(187.5, 104, 14, '登录后使用我的服务', 'text-anchor="middle"')}</g>`,
  },
  'services/img/badge_add': {
    width: 18,
    height: 18,
    svg: `<circle cx="9" cy="9" r="8" fill="${brand}"/><path d="M9 5.5v7M5.5 9h7" stroke="white" stroke-width="1.6" stroke-linecap="round"/>`,
  },
  'services/img/badge_remove': {
    width: 18,
    height: 18,
    svg: `<circle cx="9" cy="9" r="8" fill="#E5533D"/><path d="M5.5 9h7" stroke="white" stroke-width="1.6" stroke-linecap="round"/>`,
  },
};
