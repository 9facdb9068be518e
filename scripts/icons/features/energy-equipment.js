/**
 * Gives the equipment screens of two areas their tabs, and draws a plus sign. The two shapes in
 * `ofBothAreas` are drawn into both folders, so a change there alters both sets of files.
 */
const endings = ['', '_active'];
const ofBothAreas = { ic_record: 'book', ic_energy_consumption_ranking: 'podium' };

module.exports = {
  tabs: {
    'services/architecture/img': { endings, shapes: ofBothAreas },
    'services/energy-consumption/Equipment/img': {
      endings,
      shapes: { ...ofBothAreas, ic_use_ratio: 'gauge', ic_start_stop_exception: 'warning' },
    },
  },
  scenes: {
    'core/energy/equipment/img/ic_add': {
      width: 15,
      height: 15,
      color: '#027BDE',
      svg: '<path d="M7.5 1v13M1 7.5h13" stroke="#027BDE" stroke-width="2" stroke-linecap="round"/>',
    },
  },
};
