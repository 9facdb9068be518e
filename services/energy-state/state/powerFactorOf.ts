const isEnergy = (value: unknown): value is number => typeof value === 'number' && Number.isFinite(value) && value >= 0;

/** Of active and reactive energy; nothing where one is missing or below 0. */
export const powerFactorOf = (wh: unknown, varh: unknown) => (isEnergy(wh) && isEnergy(varh) ? wh && wh / Math.hypot(wh, varh) : undefined);
