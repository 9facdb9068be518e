/**
 * Describes monitoring tiles for three folders and a concentrator in two states. State is told by
 * colour: green for online, red for alarm, grey for offline, where the antenna also gets a cross.
 */
const blue = '#027BDE';
const green = '#3DB86A';
const red = '#E5533D';
const grey = '#A2A2A2';

/** A concentrator with its three lamps. */
const concentrator = color => ({
  width: 18,
  height: 21,
  color,
  svg: `<g fill="none" stroke="${color}" stroke-width="1.4" stroke-linecap="round">
    <rect x="1" y="7" width="16" height="13" rx="2" fill="${color}" fill-opacity=".16"/>
    <path d="M5 7V1.5M13 7V1.5M5 11.5h8"/><path d="M5 16h.01M9 16h.01M13 16h.01" stroke-width="2"/></g>`,
});

// The switch-room folder has no entry in `sizes`, so its tiles are 44 points large. The
// concentrator is a scene because it is not square, and its lamps are lines of almost no length,
// made round by their caps.
module.exports = {
  tiles: {
    'core/equipment/img': { ic_picker: [blue, 'diagram'] },
    'services/monitor/switch-room/img': { bay: [blue, 'knife'], screen: [blue, 'cabinet'], power_transformer: [blue, 'transformer'] },
    'services/monitor/run-data/img': { ic_online: [green, 'antenna'], ic_offline: [grey, 'antenna + cross'], ic_alarm: [red, 'siren'] },
  },
  sizes: { 'core/equipment/img': 20, 'services/monitor/run-data/img': 18 },
  scenes: {
    'core/measure/img/ic_measure_state_block': concentrator(blue),
    'core/measure/img/ic_measure_state_block_offline': concentrator(grey),
  },
};
