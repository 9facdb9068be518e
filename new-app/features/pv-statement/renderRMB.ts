import { formatNumber } from '~/core/ui/formatNumber';

export function renderRMB(value: unknown) {
  const amount = formatNumber(value);
  return amount === null ? '--' : `¥ ${amount}`;
}
