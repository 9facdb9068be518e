import { AMAP_JS_APP_KEY, AMAP_SCRIPT_URL } from '~/core/config/config';

/** Nobody has set a key: the provider would refuse it, so it isn't asked. */
const hasKey = /[^0]/.test(AMAP_JS_APP_KEY);

/**
 * The page behind `MapView`. It is sent a `MapScene` and draws it on a plain grid, over which the provider's map appears once it
 * has loaded. Names and addresses come from servers: they are set as text and as properties, never written into markup.
 */
export const mapPage = `<!doctype html>
<html lang="zh-CN">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1, user-scalable=no">
<style>
  html, body, #grid, #marks, #map { position: absolute; inset: 0; width: 100%; height: 100%; margin: 0; overflow: hidden }
  body { background: #EEF2F6; font: 12px system-ui, sans-serif; user-select: none }
  #map { visibility: hidden }
  .mark, .mark > * { position: absolute }
  .mark span { top: 3px; transform: translateX(-50%); max-width: 180px; z-index: 1; padding: 1px 6px; border-radius: 9px; background: #FFFFFFE6;
    color: #333; white-space: nowrap; overflow: hidden; text-overflow: ellipsis }
  .mark img { left: -16px; top: -42px; width: 32px; height: 32px; max-width: none; border-radius: 50%; object-fit: cover }
  #marks .user { transform: rotate(var(--lean)) }
  #marks .user img { transform: rotate(calc(-1 * var(--lean))) }
</style>
<svg id="grid"></svg>
<div id="marks"></div>
<div id="map"></div>
<script>
const METRES_PER_DEGREE = 111195, METRES_PER_PIXEL_AT_ZOOM_0 = 156543, CLOSEST_ZOOM = 17;
// What a mark needs around the point on which it stands.
const ROOM = { above: 48, below: 24, beside: 48 };
// The most that a name takes up.
const NAME = { width: 192, height: 20 };
const SIZES = [1, 2, 5].flatMap(n => [10, 100, 1000, 10000, 100000].map(m => n * m)).sort((a, b) => a - b);
const pin = colour => '<path d="M0 0C-4 -9 -13 -15 -13 -25A13 13 0 0 1 13 -25C13 -15 4 -9 0 0Z" fill="' + colour + '" stroke="#fff" stroke-width="2"/>'
  + '<circle cy="-25" r="5" fill="#fff"/>';
const SHAPES = {
  position: '<circle r="16" fill="#027BDE" opacity=".16"/><circle r="7" fill="#027BDE" stroke="#fff" stroke-width="3"/>',
  location: pin('#EE4455'),
  place: pin('#027BDE'),
  user: '<path d="M0 0L-6 -9H6Z" fill="#027BDE"/><circle cy="-26" r="17.5" fill="#DCE6F0" stroke="#027BDE" stroke-width="3"/>'
    + '<circle cy="-30" r="5.5" fill="#9FB3C8"/><path d="M-10 -15a10 8 0 0 1 20 0Z" fill="#9FB3C8"/>',
};
let scene = { marks: [], covered: { top: 0, bottom: 0 } }, map, overlays = [];

function elementOf({ kind, name, picture }) {
  const mark = document.createElement('div');
  mark.className = 'mark ' + kind;
  mark.innerHTML = '<svg viewBox="-24 -48 48 72" width="48" height="72" style="left: -24px; top: -48px">' + SHAPES[kind] + '</svg>';
  const add = (tag, properties) => mark.append(Object.assign(document.createElement(tag), properties));
  if (picture) add('img', { alt: '', onerror() { this.remove(); }, src: picture });
  if (name) add('span', { textContent: name });
  return mark;
}

/** Where points lie on the page, so that all marks are seen unless a zoom is given. */
function frameOf({ marks, center, zoom, covered }) {
  const middle = key => marks.length ? (Math.min(...marks.map(p => p[key])) + Math.max(...marks.map(p => p[key]))) / 2 : 0;
  const centre = center || { latitude: middle('latitude'), longitude: middle('longitude') };
  const narrowing = Math.cos(centre.latitude * Math.PI / 180);
  const metres = p => ({
    x: (p.longitude - centre.longitude) * METRES_PER_DEGREE * narrowing,
    y: (centre.latitude - p.latitude) * METRES_PER_DEGREE,
  });
  const top = covered.top + ROOM.above, bottom = innerHeight - covered.bottom - ROOM.below;
  const room = { x: Math.max(1, innerWidth / 2 - ROOM.beside), y: Math.max(1, (bottom - top) / 2) };
  const needed = zoom ? [] : marks.map(metres).flatMap(({ x, y }) => [Math.abs(x) / room.x, Math.abs(y) / room.y]);
  const metresPerPixel = Math.max(METRES_PER_PIXEL_AT_ZOOM_0 * narrowing / 2 ** (zoom || CLOSEST_ZOOM), ...needed);
  const x0 = innerWidth / 2, y0 = (top + bottom) / 2;
  return { metresPerPixel, x0, y0, place: p => ({ x: x0 + metres(p).x / metresPerPixel, y: y0 + metres(p).y / metresPerPixel }) };
}

/** The grid can't be zoomed into: of names that would cover each other the first stands for all, and none leaves the page. */
function arrangeNames() {
  const groups = [];
  for (const label of document.querySelectorAll('#marks span')) {
    const { offsetLeft: foot, offsetTop: y } = label.parentElement;
    const x = Math.min(Math.max(foot, NAME.width / 2), innerWidth - NAME.width / 2);
    const group = groups.find(other => Math.abs(other.x - x) < NAME.width && Math.abs(other.y - y) < NAME.height);
    if (group) group.count += 1;
    else groups.push({ label, foot, x, y, count: 1 });
    label.hidden = Boolean(group);
  }
  for (const { label, foot, count } of groups) {
    if (count > 1) label.append('等' + count + '处');
    const half = label.offsetWidth / 2;
    label.style.left = Math.min(Math.max(0, half - foot), innerWidth - half - foot) + 'px';
  }
}

function drawGrid() {
  const { marks, center, covered } = scene, { metresPerPixel, x0, y0, place } = frameOf(scene);
  const side = SIZES.find(size => size / metresPerPixel >= 56) || SIZES[SIZES.length - 1];
  const step = Math.max(8, side / metresPerPixel);

  let lines = '';
  for (let x = x0 % step; x < innerWidth; x += step) lines += 'M' + x + ' 0V' + innerHeight;
  for (let y = y0 % step; y < innerHeight; y += step) lines += 'M0 ' + y + 'H' + innerWidth;
  let drawn = '<path d="' + lines + '" stroke="#D7DEE6" fill="none"/>';
  const way = marks.filter(({ kind }) => kind === 'position' || kind === 'location').map(place);
  if (way.length === 2) {
    const [a, b] = way;
    drawn += '<path d="M' + a.x + ' ' + a.y + 'L' + b.x + ' ' + b.y + '" stroke="#027BDE" stroke-width="2" stroke-dasharray="2 6" stroke-linecap="round"/>';
  }
  if (marks.length || center) {
    const y = innerHeight - covered.bottom - 12, length = side < 1000 ? side + ' 米' : side / 1000 + ' 公里';
    drawn += '<path d="M16 ' + (y - 5) + 'v5h' + step + 'v-5" stroke="#4A4A4A" stroke-width="1.5" fill="none"/>'
      + '<text x="' + (16 + step / 2) + '" y="' + (y - 6) + '" text-anchor="middle" fill="#4A4A4A">' + length + '</text>';
  }
  document.getElementById('grid').innerHTML = drawn;
  document.getElementById('marks').replaceChildren(...marks.map((mark, at) => {
    const element = elementOf(mark), { x, y } = place(mark);
    // The grid can't be zoomed into: people at one site lean apart, so that none is hidden.
    const beneath = marks.slice(0, mark.kind === 'user' ? at : 0).map(place).filter(other => Math.hypot(other.x - x, other.y - y) < 8).length;
    element.style.setProperty('--lean', (beneath % 2 ? 1 : -1) * Math.ceil(beneath / 2) * 50 + 'deg');
    Object.assign(element.style, { left: x + 'px', top: y + 'px' });
    return element;
  }));
  arrangeNames();
}

function drawMap() {
  const { marks, center, zoom, covered } = scene;
  const at = p => [p.longitude, p.latitude];
  map.remove(overlays);
  overlays = marks.map(mark => new AMap.Marker({ position: at(mark), content: elementOf(mark), offset: new AMap.Pixel(0, 0) }));
  map.add(overlays);
  if (center) {
    const fitting = Math.log2(METRES_PER_PIXEL_AT_ZOOM_0 * Math.cos(center.latitude * Math.PI / 180) / frameOf(scene).metresPerPixel);
    map.setZoomAndCenter(fitting, at(center), true);
  } else if (marks.length) {
    map.setFitView(overlays, true, [covered.top + ROOM.above, covered.bottom + ROOM.below, ROOM.beside, ROOM.beside], zoom || CLOSEST_ZOOM);
  }
}

const draw = () => map ? drawMap() : drawGrid();

function take({ data, source }) {
  if (source && source !== parent) return; // the provider's script has frames of its own
  try {
    const sent = JSON.parse(data);
    if (sent.marks) scene = sent;
  } catch {
    return;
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
