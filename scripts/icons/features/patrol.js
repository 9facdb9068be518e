/**
 * Wraps white line drawings in a group that gives them their stroke, so the paths passed in need
 * no colour or width of their own. They are drawn in units of 16, one to a point.
 */
const glyph = svg => ({
  width: 16,
  height: 16,
  color: '#FFFFFF',
  svg: `<g fill="none" stroke="#FFFFFF" stroke-width="1.5" stroke-linecap="round" stroke-linejoin="round">${svg}</g>`,
});

module.exports = {
  scenes: {
    'services/safe-production/img/ic_nfc': glyph(
      '<path d="M2.5 6.3a3.5 3.5 0 0 1 0 3.4M5.7 4.7a7 7 0 0 1 0 6.6M8.9 3.1a10.5 10.5 0 0 1 0 9.8M12.1 1.5a14 14 0 0 1 0 13"/>',
    ),
    'services/safe-production/img/ic_scan': glyph('<path d="M2 5V2h3M11 2h3v3M14 11v3h-3M5 14H2v-3M1.5 8h13"/>'),
  },
};
