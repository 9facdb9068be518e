import { formatFigure } from '~/core/figure/formatFigure';

const MOST_KWH = 9999.9999;

/** An energy with its unit: in 万kWh once it has five digits, else as it was sent. */
export function quantityOf(sent: string | number | undefined) {
  const energy = Number.parseFloat(String(sent));
  if (Number.isNaN(energy)) return { value: '', unit: '万kWh' };
  if (energy <= MOST_KWH) return { value: sent, unit: 'kWh' };
  return { value: formatFigure(energy, { divisor: 10000, maxDecimals: 4, rounding: 'cut', missing: '' }), unit: '万kWh' };
}
