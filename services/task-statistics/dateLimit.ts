/** The period of a statistic. The server decides which days each covers. */
export const StatisticsDateLimit = { WEEK: 0, MONTH: 1, YEAR: 2 } as const;
export type StatisticsDateLimit = (typeof StatisticsDateLimit)[keyof typeof StatisticsDateLimit];

/** By the periods' numbers. */
export const dateLimitNames = ['本周', '本月', '本年'];
