// Gives the four alarm levels tiles of 24 points; levels 1 and 0 share the bell and differ in
// colour alone.
module.exports = {
  tiles: {
    'services/alarm/img': {
      alarm_lvl3: ['#ff2222', 'siren'],
      alarm_lvl2: ['#f57711', 'warning'],
      alarm_lvl1: ['#e7af00', 'bell'],
      alarm_lvl0: ['#10bff5', 'bell'],
    },
  },
  sizes: { 'services/alarm/img': 24 },
};
