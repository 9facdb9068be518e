/** For a label that lines may run through: they pale behind it. */
export const overLines = { backgroundColor: 'rgba(255, 255, 255, 0.8)' };
