/** A white sign on a coloured disc, ringed so that it stands out on any block. */
const lamp = (color, sign) => ({
  width: 16,
  height: 16,
  svg: `<circle cx="8" cy="8" r="7.2" fill="${color}" stroke="white" stroke-width="1.2"/>
    <path d="${sign}" fill="none" stroke="white" stroke-width="1.6" stroke-linecap="round" stroke-linejoin="round"/>`,
});

module.exports = {
  scenes: {
    'services/smart-electric/img/status_normal': lamp('#6DCC3D', 'm5 8.2 2.1 2.1L11 6'),
    'services/smart-electric/img/status_warnning': lamp('#E5B217', 'M8 4.5v4M8 11.4v.1'),
    'services/smart-electric/img/status_broken': lamp('#E64545', 'm5.6 5.6 4.8 4.8m0-4.8-4.8 4.8'),
    'services/smart-electric/img/status_outline': lamp('#B1B1B1', 'M5 8h6'),
  },
};
