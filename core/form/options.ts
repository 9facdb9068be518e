/** One of a few values to choose from; a text stands for itself. */
export type Option = string | { value: unknown; label: string };

export const toOption = (option: Option) => (typeof option === 'string' ? { value: option, label: option } : option);
