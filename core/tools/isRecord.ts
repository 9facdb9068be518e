/** Whatever has fields to read: lists and instances too, unlike `isPlainObject`. */
export const isRecord = (value: unknown): value is Record<string, unknown> => typeof value === 'object' && value !== null;
