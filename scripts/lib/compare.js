const { median } = require('es-toolkit');

/** Takes two figures in turns, so that a busy machine slows both alike: the median of ours over that of the bare one. */
module.exports = async function compare(rounds, ours, bare) {
  const figures = { ours: [], bare: [] };
  for (let round = 0; round < rounds; round++) {
    figures.ours.push(await ours());
    figures.bare.push(await bare());
  }
  return median(figures.ours) / median(figures.bare);
};
