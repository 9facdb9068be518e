/** Two letters or digits, the year, the month, and six or eight digits. The platform knows no month "10". */
const METER_CODE = /^[a-z\d]{2}\d{2}(0[1-9]|1[12])(\d{6}|\d{8})$/i;

export const isMeterCode = (code: string) => METER_CODE.test(code);

export const dcuCodeOf = (code: string) =>
  `00001${code.slice(2, 4)}${Number(code.slice(4, 6)).toString(16).toUpperCase()}${code.slice(-4)}`;
