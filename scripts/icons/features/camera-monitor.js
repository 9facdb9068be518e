// Describes one tile of 32 points and one scene, a grey camera struck through from 8,6 to 52,56.
// The grey stands in the strokes, the fill and `color`; change them together, or recolour paints
// the old one back.
module.exports = {
  tiles: { 'new-app/features/camera-monitor/img': { camera: ['#027BDE', 'video'] } },
  sizes: { 'new-app/features/camera-monitor/img': 32 },
  scenes: {
    'new-app/features/camera-monitor/img/camera_broken': {
      width: 66,
      height: 62,
      color: '#9AA7B6',
      svg: `<g fill="none" stroke="#9AA7B6" stroke-width="2.4" stroke-linecap="round" stroke-linejoin="round">
        <path d="M10 15h30a5 5 0 0 1 5 5v22a5 5 0 0 1-5 5H10a5 5 0 0 1-5-5V20a5 5 0 0 1 5-5zM45 27l16-9v26l-16-9" fill="#9AA7B6" fill-opacity=".2"/>
        <path d="m8 6 44 50"/></g>`,
    },
  },
};
