import { AMAP_JS_APP_KEY, AMAP_SCRIPT_URL } from '~/core/config/config';

/** Nobody has set a key: the provider would refuse it, so it isn't asked. */
const hasKey = /[^0]/.test(AMAP_JS_APP_KEY);

/**
 * The page of the map screen. It is sent {target, position}, each a coordinate or nothing, and draws both on a plain
 * grid, over which the provider's map appears once it has loaded.
 */
export const navigationPage = `<!doctype html>
<html lang="zh-CN">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1, user-scalable=no">
<style>
  html, body, #grid, #map { position: absolute; inset: 0; width: 100%; height: 100%; margin: 0; overflow: hidden }
  body { background: #EEF2F6; font: 12px system-ui, sans-serif; user-select: none }
  #map { visibility: hidden }
</style>
<svg id="grid"></svg>
<div id="map"></div>
<script>
// The header above and the cards below cover this much of the map.
const TOP = 112, BOTTOM = 170, SIDE = 48;
const METRES_PER_DEGREE = 111195;
const SIZES = [1, 2, 5].flatMap(n => [10, 100, 1000, 10000, 100000].map(m => n * m)).sort((a, b) => a - b);
let shown = {}, map, marks = [];

function drawGrid({ target, position }) {
  const width = innerWidth, height = innerHeight;
  const points = [target, position].filter(Boolean);
  const middle = of => points.length ? (Math.min(...points.map(of)) + Math.max(...points.map(of))) / 2 : 0;
  const centre = { latitude: middle(p => p.latitude), longitude: middle(p => p.longitude) };
  const metres = p => ({
    x: (p.longitude - centre.longitude) * METRES_PER_DEGREE * Math.cos(centre.latitude * Math.PI / 180),
    y: (centre.latitude - p.latitude) * METRES_PER_DEGREE,
  });
  const room = { x: (width - 2 * SIDE) / 2, y: (height - TOP - BOTTOM - 48) / 2 };
  const metresPerPixel = Math.max(1, ...points.map(metres).flatMap(({ x, y }) => [Math.abs(x) / room.x, Math.abs(y) / room.y]));
  const side = SIZES.find(size => size / metresPerPixel >= 56) ?? SIZES.at(-1);
  const step = side / metresPerPixel, x0 = width / 2, y0 = TOP + room.y;
  const place = p => ({ x: x0 + metres(p).x / metresPerPixel, y: y0 + metres(p).y / metresPerPixel });

  let lines = '';
  for (let x = x0 % step; x < width; x += step) lines += 'M' + x + ' 0V' + height;
  for (let y = y0 % step; y < height; y += step) lines += 'M0 ' + y + 'H' + width;
  let drawn = '<path d="' + lines + '" stroke="#D7DEE6" fill="none"/>';
  if (target && position) {
    const a = place(position), b = place(target);
    drawn += '<path d="M' + a.x + ' ' + a.y + 'L' + b.x + ' ' + b.y + '" stroke="#027BDE" stroke-width="2" stroke-dasharray="2 6" stroke-linecap="round"/>';
  }
  if (position) {
    const { x, y } = place(position);
    drawn += '<circle cx="' + x + '" cy="' + y + '" r="16" fill="#027BDE" opacity=".16"/>'
      + '<circle cx="' + x + '" cy="' + y + '" r="7" fill="#027BDE" stroke="#fff" stroke-width="3"/>';
  }
  if (target) {
    const { x, y } = place(target);
    drawn += '<path transform="translate(' + x + ' ' + y + ')" d="M0 0C-4 -9 -13 -15 -13 -25A13 13 0 0 1 13 -25C13 -15 4 -9 0 0Z" fill="#EE4455" stroke="#fff" stroke-width="2"/>'
      + '<circle cx="' + x + '" cy="' + (y - 25) + '" r="5" fill="#fff"/>';
  }
  if (points.length) {
    const y = height - BOTTOM - 4, length = side < 1000 ? side + ' 米' : side / 1000 + ' 公里';
    drawn += '<path d="M16 ' + (y - 5) + 'v5h' + step + 'v-5" stroke="#4A4A4A" stroke-width="1.5" fill="none"/>'
      + '<text x="' + (16 + step / 2) + '" y="' + (y - 6) + '" text-anchor="middle" fill="#4A4A4A">' + length + '</text>';
  }
  document.getElementById('grid').innerHTML = drawn;
}

function drawMap({ target, position }) {
  map.remove(marks);
  const at = p => [p.longitude, p.latitude];
  marks = [
    target && new AMap.Marker({ position: at(target) }),
    position && new AMap.CircleMarker({ center: at(position), radius: 7, fillColor: '#027BDE', fillOpacity: 1, strokeColor: '#fff' }),
  ].filter(Boolean);
  map.add(marks);
  map.setFitView(marks, true, [TOP, BOTTOM, SIDE, SIDE], 17);
}

function draw() {
  drawGrid(shown);
  if (map) drawMap(shown);
}

function take({ data }) {
  try {
    shown = JSON.parse(data);
  } catch {
    return; // another sender's message
  }
  draw();
}
// The phone tells the document, a browser the window.
addEventListener('message', take);
document.addEventListener('message', take);
addEventListener('resize', draw);
draw();

function showMap() {
  const opened = new AMap.Map('map', { zoom: 15 });
  opened.on('complete', () => {
    map = opened;
    document.getElementById('map').style.visibility = 'visible';
    draw();
  });
}
</script>
${hasKey ? `<script async onload="showMap()" src="${AMAP_SCRIPT_URL}?v=2.0&key=${AMAP_JS_APP_KEY}"></script>` : ''}
`;
