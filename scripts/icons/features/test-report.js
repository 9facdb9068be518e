/**
 * Describes the covers and the small line icons of the test reports, with two tiles for the test
 * period. A cover sets white drawings on a coloured ground and so names no `color`; a glyph has
 * one colour and names it. Icons with a circle share `ring`, and the menu's two states share
 * `dots`.
 */
const { placed } = require('../draw');

const blue = '#187CF5';
const grey = '#666666';

/**
 * The clipboard starts at 104,40 with size 76 and is cut off by the right and lower edges. The
 * main drawing lies in the middle: 21 + 60 / 2 = 51, half of 102.
 */
const cover = (fill, composition) => ({
  width: 165,
  height: 102,
  svg: `<path d="M0 0h165v102H0z" fill="${fill}"/>${placed(104, 40, 76, 'clipboard lines', 0.18)}${placed(52, 21, 60, composition, 1)}`,
});

const glyph = (color, d, width = 1.4) => ({
  width: 18,
  height: 18,
  color,
  svg: `<path d="${d}" fill="none" stroke="${color}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`,
});

/**
 * A circle of radius 7.5 about 9,9, written as path data so that a mark starting with M can be
 * joined to it in one path.
 */
const ring = 'M1.5 9a7.5 7.5 0 1 0 15 0a7.5 7.5 0 1 0-15 0';
const dots = 'M3 9h.01M9 9h.01M15 9h.01';

module.exports = {
  tiles: { 'services/test-period/img': { ic_transformer: [blue, 'transformer'], ic_insulation: ['#E8930C', 'shield + bolt'] } },
  scenes: {
    'services/test-report/img/byq': cover('#2F80ED', 'transformer'),
    'services/test-report/img/jyy': cover('#E8930C', 'flask'),
    'services/test-report/img/zkdlq': cover('#1BA39C', 'knife'),
    'services/test-report/img/yhxblq': cover('#7B61D9', 'bolt'),
    'services/test-report/img/jdbh': cover('#3A9D5D', 'shield'),
    'services/test-report-2/img/ic_item_menu': glyph(grey, dots, 3),
    'services/test-report-2/img/ic_item_menu_select': glyph(blue, dots, 3),
    'services/test-report-2/img/ic_item_edit': glyph(grey, 'M3 15l.8-3.4 8.7-8.7 2.6 2.6-8.7 8.7zM10 15.5h5.5'),
    'services/test-report-2/img/ic_item_submit': glyph(grey, 'M16 2 2 7.5l5.8 2.7L10.5 16zM16 2l-8.2 8.2'),
    'services/test-report-2/img/ic_item_delete': glyph(grey, 'M2.5 4.5h13M7 4.5v-2h4v2M4 4.5l.8 11h8.4l.8-11M7.5 8v4.5M10.5 8v4.5'),
    'services/test-report-2/img/ic_item_download': glyph(grey, 'M9 2v9.5M5.5 8 9 11.5 12.5 8M2.5 12v3.5h13V12'),
    'services/test-report-2/img/ic_verify': glyph(grey, `${ring}M5.7 9.2 8 11.5l4.3-4.7`),
    'services/test-report-2/img/add_blue': glyph(blue, `${ring}M9 5.5v7M5.5 9h7`),
    'services/test-report-2/img/ic_section_del': glyph('#EE4455', `${ring}M5.5 9h7`),
  },
};
