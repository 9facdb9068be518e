/** A figure as users read it: grouped, with at most two decimals; nothing for what is no number. */
export function formatNumber(value: unknown, { maximumFractionDigits = 2, ...options }: Intl.NumberFormatOptions = {}) {
  if (value == null) return null;
  const number = Number(value);
  if (Number.isNaN(number)) return null;
  const text = number.toLocaleString('zh-CN', { maximumFractionDigits, ...options });
  return text === '-0' ? '0' : text;
}
