// A browser doesn't tell them, and guessing from its own name takes a parser that every visit would load.
export const brand: string | null = null;
export const modelName: string | null = null;
export const platformApiLevel: number | null = null;
