/**
 * Describes the pictures that ask for papers in electricity selling, with two white tiles for the
 * company record. The scenes are put together from bars for lines of writing, centred words and a
 * red seal; holder frames three of them and adds the caption. They mix colours, so none names a
 * `color`.
 */
const [blue, pale, paper, red] = ['#027BDE', '#BCD9F3', '#F1F7FD', '#E98B7F'];
const folder = 'services/electricity-selling';

/**
 * Starts each bar `step` below the one before: y 26 and step 12 give 26, 38 and 50. A single bar
 * can take step 0.
 */
const bars = (x, y, step, ...widths) =>
  widths.map((width, at) => `<rect x="${x}" y="${y + at * step}" width="${width}" height="5" rx="2.5" fill="${pale}"/>`).join('');
/**
 * x is the middle of the text and y its baseline, not its top. The font must be installed where
 * the pictures are drawn, or the browser falls back to another sans-serif.
 */
const words = (x, y, size, text, color = blue) =>
  `<text x="${x}" y="${y}" font-family="Noto Sans CJK SC, sans-serif" font-size="${size}" fill="${color}" text-anchor="middle">${text}</text>`;
/**
 * The star is as large as the radius, and its baseline lies 0.36 r below the centre so that it
 * looks centred: for y 35 and r 12, at 39.32.
 */
const seal = (x, y, r) =>
  `<circle cx="${x}" cy="${y}" r="${r}" fill="none" stroke="${red}" stroke-width="1.5"/>${words(x, y + r * 0.36, r, '★', red)}`;

/** What is to be photographed, above the words that ask for it. */
const holder = (caption, drawing) => ({
  width: 180,
  height: 120,
  svg: `<rect x="1" y="1" width="178" height="118" rx="8" fill="${paper}" stroke="${pale}" stroke-dasharray="5 4"/>
    <rect x="32" y="13" width="116" height="72" rx="6" fill="white" stroke="${pale}"/>${drawing}${words(90, 107, 12, caption)}`,
});

// Drawings given to holder use the coordinates of the whole scene, so they must stay within its
// white card, from 32 to 148 across and 13 to 85 down.
module.exports = {
  tiles: { [`${folder}/company-record/img`]: { ic_com_record: ['#FFFFFF', 'doc lines + search'], ic_message: ['#FFFFFF', 'message'] } },
  sizes: { [`${folder}/company-record/img`]: 24 },
  scenes: {
    [`${folder}/authorize/img/identity_card_front`]: holder(
      '上传身份证正面',
      `${bars(42, 26, 12, 30, 46, 40)}${bars(42, 69, 0, 96)}<circle cx="120" cy="35" r="9" fill="${pale}"/><path d="M104 61q1-15 16-15t16 15z" fill="${pale}"/>`,
    ),
    [`${folder}/authorize/img/identity_card_reverse`]: holder(
      '上传身份证背面',
      seal(54, 35, 12) + bars(76, 27, 12, 60, 46) + bars(56, 59, 11, 68, 68),
    ),
    [`${folder}/img/business_license_holder`]: holder(
      '上传营业执照',
      words(90, 33, 11, '营业执照', '#7DB6E8') + bars(44, 43, 12, 60, 48, 54) + seal(126, 64, 11),
    ),
    [`${folder}/company-contract/img/contract_placeholder`]: {
      width: 240,
      height: 150,
      svg: `<rect x="76" y="6" width="104" height="132" rx="6" fill="${paper}" stroke="${pale}"/><rect x="62" y="12" width="104" height="132" rx="6" fill="white" stroke="${pale}"/>
        ${words(114, 38, 13, '售电合同')}${bars(76, 52, 12, 76, 76, 60, 76)}${bars(76, 122, 0, 32)}${seal(138, 118, 14)}`,
    },
  },
};
