import { shareOf } from '~/core/figure/arithmetic';

export { primary as BLUE } from '~/core/kit/colors';
export const RED = '#E54545FF';
export const YELLOW = '#E5BD45FF';
export const GREY = '#636363FF';

/** The share of what is done, rounded up to a whole percent. */
export const completionText = (done: number, open: number) => `${Math.ceil(shareOf(done, done + open) ?? 0)}%`;
