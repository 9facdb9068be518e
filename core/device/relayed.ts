/** Where a request goes, and with which headers, that a browser would not let a page send. */
export const relayed = (url: string, headers: Record<string, string> = {}) => ({ url, headers });
