/** The filling under a line, from one colour at the top to another at the bottom. */
export const fade = (top: string, bottom = 'rgba(255, 255, 255, 0)') => ({
  type: 'linear',
  x: 0,
  y: 0,
  x2: 0,
  y2: 1,
  colorStops: [
    { offset: 0, color: top },
    { offset: 1, color: bottom },
  ],
});
