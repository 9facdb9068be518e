const { shapes, signs } = require('./shapes');

const path = (d, looks = '') => (d ? `<path d="${d}" ${looks}/>` : '');
const tinted = ({ body, line, apart }, color) => path(body, `fill="${color}" fill-opacity=".16"`) + path(line) + path(apart);

// What is drawn inside a filled body is cut out of it.
const filled = (parts, color) =>
  `<mask id="cut"><path d="M0 0h24v24H0z" fill="white" stroke="none"/><g stroke="black">${parts.map(part => path(part.line)).join('')}</g></mask>
  <g mask="url(#cut)">${parts.map(part => path(part.body, `fill="${color}"`)).join('')}</g>${parts.map(part => path(part.apart)).join('')}`;

/** "shape shape + sign" as SVG on 24 by 24. */
function draw(color, composition, selected = false) {
  const [names, sign] = composition.split(' + ');
  const parts = names.split(' ').map(name => shapes[name]);
  const main = selected ? filled(parts, color) : parts.map(part => tinted(part, color)).join('');
  const whole = sign
    ? `<mask id="corner"><path d="M0 0h24v24H0z" fill="white" stroke="none"/><circle cx="18" cy="18" r="6.4" fill="black" stroke="none"/></mask>
      <g mask="url(#corner)">${main}</g>${tinted(signs[sign], color)}`
    : main;
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 24 24" fill="none" stroke="${color}" stroke-width="1.5" stroke-linecap="round" stroke-linejoin="round">${whole}</svg>`;
}

/** A drawing in white at its place in a scene, with lines of the same width at any size. */
const placed = (x, y, size, composition, opacity) =>
  draw('#FFFFFF', composition)
    .replace('<svg ', `<svg x="${x}" y="${y}" width="${size}" height="${size}" opacity="${opacity}" `)
    .replace('stroke-width="1.5"', `stroke-width="${45 / size}"`);

module.exports = { draw, placed };
