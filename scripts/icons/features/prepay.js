/**
 * Describes the prepay tiles, the water drops, two payment badges and a small picker arrow. Teal
 * stands for water, gold for charging. The drops and the arrow name a `color`; the badges show
 * white and a colour together and must not.
 */
const [blue, teal, gold] = ['#027BDE', '#1FA99B', '#E09A00'];

/**
 * The sign is drawn in units of 48, over the square, and has to come after it to be seen.
 */
const badge = (color, sign) => ({ width: 48, height: 48, svg: `<rect width="48" height="48" rx="11" fill="${color}"/>${sign}` });
const line = (d, color, width) =>
  `<path d="${d}" fill="none" stroke="${color}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`;
/**
 * Ends closed, so that more path data can follow it.
 */
const drop = 'M12 3c4 5 6.5 8 6.5 11.5a6.5 6.5 0 0 1-13 0C5.5 11 8 8 12 3z';
/**
 * `inside` is joined to the drop's path data and must start with its own M. It is stroked but not
 * filled, since the tinted body uses the drop alone.
 */
const water = (inside = '') => ({
  width: 24,
  height: 24,
  color: teal,
  svg: `<path d="${drop}" fill="${teal}" fill-opacity=".16"/>${line(drop + inside, teal, 1.5)}`,
});

// The folder is not in `sizes`, so its tiles are 44 points large. The two charge tiles are the
// same picture under two names.
module.exports = {
  tiles: {
    'services/prepay/img': {
      user_header: [blue, 'user'],
      ic_elec_display: [blue, 'meter'],
      ic_water_display: [teal, 'gauge'],
      ic_elec_title: [blue, 'bolt'],
      ic_elec: [blue, 'plug'],
      ic_elec_charge: [gold, 'coin'],
      ic_water_charge: [gold, 'coin'],
    },
  },
  scenes: {
    'services/prepay/img/ic_water_title': water(),
    'services/prepay/img/ic_water': water('M9 15a3 3 0 0 0 3 3'),
    'services/prepay/img/alipay': badge('#1677FF', line('M12 16h24M24 10v13M15 23h17Q28 34 12 38M17 25q6 10 19 13', 'white', 3)),
    'services/prepay/img/wechat': badge(
      '#09B659',
      `<path d="M24 11c8.3 0 15 5.4 15 12s-6.7 12-15 12q-2.5 0-5-.7L14 37l1-4.4C11.4 30.4 9 27 9 23c0-6.6 6.7-12 15-12z" fill="white"/>${line('M17.5 23l4.5 4.5 9-8.5', '#09B659', 3)}`,
    ),
    'services/meter-archive/img/ic_picker': { width: 12, height: 8, color: '#888888', svg: line('M1 1.5l5 5 5-5', '#888888', 1.5) },
  },
};
