/**
 * Describes the preview tiles of electricity selling, 36 points large, and the picture of a
 * building site for an empty screen. The site mixes several colours and therefore names no
 * `color`, so its pixels are kept as the browser painted them.
 */
const [blue, pale, paper, gold] = ['#027BDE', '#BCD9F3', '#F1F7FD', '#F5C451'];
const folder = 'services/electricity-selling';

/**
 * Fills a grid row by row with squares of 8, one every 14. With x 33, y 65 and 3 columns, number 4
 * falls in column 1 of row 1, at 47,79.
 */
const windows = (x, y, columns, rows) =>
  Array.from(
    { length: columns * rows },
    (_, at) => `<rect x="${x + (at % columns) * 14}" y="${y + Math.floor(at / columns) * 14}" width="8" height="8" rx="1" fill="${pale}"/>`,
  ).join('');

// The windows sit 9 from both walls: 33 to 69 in the building from 24 to 78, and 87 to 109 in the
// one from 78 to 118.
module.exports = {
  tiles: {
    [`${folder}/preview/img`]: {
      ic_data_signed_company: ['#7B61D9', 'building + check'],
      ic_data_0: [blue, 'clipboard flash'],
      ic_data_1: ['#1BA793', 'meter'],
      ic_data_2: ['#E5533D', 'scales'],
      ic_data_3: ['#E09A00', 'tag + yuan'],
    },
  },
  sizes: { [`${folder}/preview/img`]: 36 },
  scenes: {
    [`${folder}/img/blank_building`]: {
      width: 180,
      height: 130,
      svg: `<ellipse cx="90" cy="120" rx="84" ry="7" fill="${paper}"/>
        <path d="M24 120V56h54v64M78 120V84h40v36" fill="white" stroke="${pale}" stroke-width="2"/>${windows(33, 65, 3, 3)}${windows(87, 93, 2, 1)}
        <path d="M142 120V12M68 26h98M142 12L82 26M142 12l22 14M98 26v26" fill="none" stroke="${blue}" stroke-width="2.5" stroke-linecap="round"/>
        <rect x="87" y="52" width="22" height="13" rx="2" fill="${gold}"/><rect x="153" y="26" width="13" height="10" rx="2" fill="${pale}"/>`,
    },
  },
};
