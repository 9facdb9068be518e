import { noise, seedOf } from '../noise';

/** Of coal power, in 元 a MWh. */
export const BENCHMARK_PRICE = 391;

/** What is part of every kWh's price, in 元. */
export const TRANSMISSION_PRICE = 0.1612;
export const FUNDS_PRICE = 0.0294;

/** A deviation from the declared quantity is free up to this share of it; each kWh beyond costs so many 元. */
export const FREE_DEVIATION = 0.03;
export const DEVIATION_PRICE = 0.03;

/** How far below the grid's prices a company buys, in 元 a kWh. */
export const discountOf = (companyNo: string) => Math.round(28 + 6 * noise(seedOf(companyNo), 0)) / 1000;

/** What a month's centralised bidding came to, in 元 a MWh. */
export const biddingPriceOf = (month: string) => Math.round(3730 + 35 * noise(seedOf(month), 0)) / 10;
